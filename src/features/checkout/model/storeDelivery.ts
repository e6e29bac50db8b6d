import { isRejectedPostalCode } from '@/commerce/addressRules';
import { includesInStoreItem } from '@/commerce/availability';
import type { Checkout } from './checkout';

type Judged = Pick<Checkout, 'availabilities' | 'shop' | 'cart'>;

/**
 * Where only a store has something, it sends to addresses that are known to exist, and in some countries not everywhere.
 * One that is still to be entered is not refused.
 */
export function whyNoStoreSends(
  { availabilities, shop, cart }: Judged,
  isAddressSure: boolean,
  refusesPostalCodes = false,
) {
  if (!shop.isSfsEligible || !cart.deliveryAddress?.line1 || !includesInStoreItem(availabilities)) return undefined;
  if (!isAddressSure) return 'UnverifiedAddress';
  const isRejected =
    refusesPostalCodes && isRejectedPostalCode(shop.rejectedSfsPostcodes?.postcode, cart.deliveryAddress?.postalCode);
  return isRejected ? 'RejectedPostalCode' : undefined;
}
