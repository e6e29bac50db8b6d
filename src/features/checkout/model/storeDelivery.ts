import { isRejectedPostalCode } from '@/commerce/addressRules';
import { includesInStoreItem } from '@/commerce/availability';
import type { Checkout } from './checkout';

type ShippingData = Pick<Checkout, 'availabilities' | 'shop' | 'cart'>;

/**
 * If only stores have a product, they ship it, but only to verified addresses, and in some countries not to all postal
 * codes. Returns the reason if they cannot ship to the delivery address, or undefined if there is no address yet.
 */
export function findStoreShippingProblem(
  { availabilities, shop, cart }: ShippingData,
  isAddressSure: boolean,
  refusesPostalCodes = false,
) {
  if (!shop.isSfsEligible || !cart.deliveryAddress?.line1 || !includesInStoreItem(availabilities)) return undefined;
  if (!isAddressSure) return 'UnverifiedAddress';
  const isRejected =
    refusesPostalCodes && isRejectedPostalCode(shop.rejectedSfsPostcodes?.postcode, cart.deliveryAddress?.postalCode);
  return isRejected ? 'RejectedPostalCode' : undefined;
}
