import { isValidAddress, toIndianAddressLine } from '@/commerce/addressRules';
import { findRegion } from '@/commerce/regions';
import { normaliseTypography } from '@/commerce/text';
import { isValidForCOD } from '@/commerce/totals';
import { trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import type { OverviewRow } from '../editions/types';
import type { Checkout } from './checkout';
import { isFullyReserved } from './reservation';

const isDeliverable = ({ deliveryAddress }: Checkout['cart']) =>
  isValidAddress(deliveryAddress) && Boolean(deliveryAddress?.full_name);

export const isComplete = (checkout: Checkout) =>
  isFullyReserved(checkout) && isDeliverable(checkout.cart) && Boolean(checkout.cart.deliveryMode?.code);

/** Despite its name, `isValidForCOD` returns true if the total is too high for cash on delivery. */
export const isTooMuchCash = ({ cart, shop }: Pick<Checkout, 'cart' | 'shop'>) =>
  isValidForCOD(cart.totalPriceWithTax, cart.deliveryOrderGroups, shop.sitePreferencesforAMAmarket);

const { PROVIDE_SHIPPING, PROVIDE_PAYMENT, SELECT_DELIVERY } = trKeys.Checkout;

export const getRows = (checkout: Checkout, isPaymentReady: boolean): OverviewRow[] => [
  { name: 'shipping', missing: isDeliverable(checkout.cart) ? undefined : PROVIDE_SHIPPING },
  {
    name: 'delivery',
    // Without an address, the shop offers no delivery modes.
    disabled: !checkout.cart.deliveryAddress || checkout.isOutOfReach,
    missing: checkout.cart.deliveryMode?.code ? undefined : SELECT_DELIVERY,
  },
  { name: 'payment', missing: isPaymentReady ? undefined : PROVIDE_PAYMENT },
  { name: 'summary' },
  { name: 'privacy' },
];

/** Adds the fields that the shop requires. The bag uses this address for delivery and for billing. */
export function toBagAddress(address: Address, { user }: Pick<Checkout, 'user'>): Address {
  const { addressName, c_addressName, firstName, id, lastName, line1, line2, region, town } = address;
  const normaliseLine = (text = '') => toIndianAddressLine(normaliseTypography(text)).trim();
  return {
    ...address,
    // Saved addresses have the name of the state, but the reservation needs its code.
    region: region && { ...region, isocodeShort: findRegion('IN', region.isocode)?.isocodeShort },
    firstName: firstName || user.firstName,
    lastName: lastName || user.lastName,
    line1: normaliseLine(line1),
    line2: normaliseLine(line2) || ' ',
    town: normaliseLine(town),
    c_addressName: addressName || c_addressName || id,
  };
}
