import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { createFieldSchema, type Field } from '@/features/addresses';
import type { Texts } from '@/i18n';
import type { Schema } from '@/platform/forms';
import type { Address, Region } from '@/records/address';
import type { Checkout } from '../../model/checkout';

export type BillingValues = {
  billingSameAsShipping: boolean;
  firstName: string;
  lastName: string;
  line1: string;
  line2: string;
  postalCode: string;
  town: string;
  region?: Region;
  phone: string;
  email: string;
};

/** The order is shipped to an address that could also be the billing address, and not to a store or a pickup point. */
export const isShippedToAddress = ({ cart, cartType, entries }: Checkout) =>
  cartType !== CART_TYPE.BOPIS_ONLY && !isCartContainsEGiftCard(entries) && !cart.deliveryAddress?.cnC;

/** Whether the shopper can use the delivery address as the billing address. */
export const canBillToDeliveryAddress = (checkout: Checkout) =>
  isShippedToAddress(checkout) && Boolean(checkout.cart.deliveryAddress?.firstName);

/**
 * The billing address of an entered card. If it is the delivery address, returns the latest version, which may have
 * been corrected.
 */
export function getCardBillingAddress({
  cart: { deliveryAddress },
  newCCInfo,
}: Checkout): Partial<Address> | undefined {
  const billingAddress = newCCInfo?.billingAddress;
  // If the next order is an e-gift card, the delivery address only has contact details and no street, so it cannot be
  // the billing address.
  return deliveryAddress?.line1 && deliveryAddress.id === billingAddress?.id ? deliveryAddress : billingAddress;
}

/**
 * `knownAddress`: an address that was entered before, so that the shopper need not enter it again after a refused
 * payment.
 */
export function getInitialBillingValues(checkout: Checkout, knownAddress: Partial<Address> = {}): BillingValues {
  const { cart, user } = checkout;
  // Only the ID tells whether this is the delivery address, because another person may live in the same house.
  const isOther = Boolean(knownAddress.line1) && (!knownAddress.id || knownAddress.id !== cart.deliveryAddress?.id);
  return {
    billingSameAsShipping: canBillToDeliveryAddress(checkout) && !isOther,
    firstName: knownAddress.firstName || user.firstName || '',
    lastName: knownAddress.lastName || user.lastName || '',
    line1: knownAddress.line1 ?? '',
    line2: knownAddress.line2 ?? '',
    postalCode: knownAddress.postalCode ?? '',
    town: knownAddress.town ?? '',
    region: knownAddress.region,
    phone: knownAddress.phone ?? '',
    email: knownAddress.email || user.uid || '',
  };
}

export function toBillingAddress(values: BillingValues, { cart, shop }: Checkout): Partial<Address> {
  if (values.billingSameAsShipping && cart.deliveryAddress) return cart.deliveryAddress;
  const { firstName, lastName, line1, line2, postalCode, town, region } = values;
  const country = shop.country ?? { isocode: 'US', name: 'United States' };
  return { firstName, lastName, line1, line2, postalCode, town, region, country };
}

/** Checks the billing address only if it is not the same as the delivery address. */
export function createBillingSchema(
  tr: Texts,
  billingFields: readonly Field[],
  otherFields: readonly Field[] = [],
): Schema {
  const sharedSchema = createFieldSchema(otherFields, tr);
  const fullSchema = createFieldSchema([...otherFields, ...billingFields], tr);
  return {
    fields: fullSchema.fields,
    validate: (values) => (values.billingSameAsShipping ? sharedSchema : fullSchema).validate(values),
  };
}
