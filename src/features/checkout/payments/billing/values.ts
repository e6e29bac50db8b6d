import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { type Field, schemaOf } from '@/features/addresses';
import type { Texts } from '@/i18n';
import type { Schema } from '@/platform/forms';
import type { Address, Region } from '@/records/address';
import type { Checkout } from '../../model/checkout';

export type BillingValues = {
  /** The bills go where the parcel goes. */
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

/** Whether there is a parcel at all, whose address the bills could share. */
export const isParcel = ({ cart, cartType, entries }: Checkout) =>
  cartType !== CART_TYPE.BOPIS_ONLY && !isCartContainsEGiftCard(entries) && !cart.deliveryAddress?.cnC;

/** A pickup point or a store is nobody's home. */
export const canShare = (checkout: Checkout) => isParcel(checkout) && Boolean(checkout.cart.deliveryAddress?.firstName);

/** Where the bills of an entered card go. If that was the parcel's address, it may have been corrected since. */
export function billedTo({ cart: { deliveryAddress }, newCCInfo }: Checkout): Partial<Address> | undefined {
  const billingAddress = newCCInfo?.billingAddress;
  // Whoever buys an e-gift card next has told the bag no street.
  return deliveryAddress?.line1 && deliveryAddress.id === billingAddress?.id ? deliveryAddress : billingAddress;
}

/** `known` was entered before: nobody types it again because a payment was refused. */
export function firstBilling(checkout: Checkout, known: Partial<Address> = {}): BillingValues {
  const { cart, user } = checkout;
  // Somebody else may live in the same house: only the parcel's own address has its id.
  const isOther = Boolean(known.line1) && (!known.id || known.id !== cart.deliveryAddress?.id);
  return {
    billingSameAsShipping: canShare(checkout) && !isOther,
    firstName: known.firstName || user.firstName || '',
    lastName: known.lastName || user.lastName || '',
    line1: known.line1 ?? '',
    line2: known.line2 ?? '',
    postalCode: known.postalCode ?? '',
    town: known.town ?? '',
    region: known.region,
    phone: known.phone ?? '',
    email: known.email || user.uid || '',
  };
}

export function billingAddressOf(values: BillingValues, { cart, shop }: Checkout): Partial<Address> {
  if (values.billingSameAsShipping && cart.deliveryAddress) return cart.deliveryAddress;
  const { firstName, lastName, line1, line2, postalCode, town, region } = values;
  const country = shop.country ?? { isocode: 'US', name: 'United States' };
  return { firstName, lastName, line1, line2, postalCode, town, region, country };
}

/** The rules of the address hold only as long as it is asked for. */
export function billingSchema(tr: Texts, billing: readonly Field[], others: readonly Field[] = []): Schema {
  const shared = schemaOf(others, tr);
  const own = schemaOf([...others, ...billing], tr);
  return {
    fields: own.fields,
    validate: (values) => (values.billingSameAsShipping ? shared : own).validate(values),
  };
}
