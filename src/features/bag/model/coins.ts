import { getLoyaltyVouchers, getPromoCodes } from '@/commerce/vouchers';
import type { Cart } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';

type Coupon = AvailableCoupons['loyaltyCoupons'][number];

type CoinData = {
  coupons: AvailableCoupons;
  /** The minimum subtotal for a voucher, in the currency of the bag. */
  threshold: number;
  cart: Partial<Pick<Cart, 'subTotal' | 'totalPriceWithTax' | 'appliedVouchers'>>;
};

/** How many coins the member has, and which vouchers they can buy now. */
export function getCoinOffers({ coupons: { totalPoints, loyaltyCoupons }, threshold, cart }: CoinData) {
  const { appliedVouchers, subTotal, totalPriceWithTax } = cart;
  const [voucher] = getLoyaltyVouchers(appliedVouchers);
  const selected = loyaltyCoupons.find(({ couponId }) => couponId === voucher?.code);
  const cost = selected?.pointsRequired ?? 0;
  // A voucher without a price cannot be bought, so it counts as infinitely expensive.
  const priceOf = ({ pointsRequired = Number.POSITIVE_INFINITY }: Pick<Coupon, 'pointsRequired'>) => pointsRequired;
  const amountToSpend = Math.ceil(Math.max(0, threshold - (subTotal?.value ?? 0)));
  const isBelowWithCode = getPromoCodes(appliedVouchers).length > 0 && (totalPriceWithTax?.value ?? 0) < threshold;
  return {
    selected,
    amountToSpend,
    /** How many coins the member still needs for the cheapest voucher. Infinity if there are no vouchers. */
    coinsNeeded: Math.max(0, Math.min(...loyaltyCoupons.map(priceOf)) - totalPoints),
    balance: totalPoints > cost ? totalPoints - cost : totalPoints,
    /** Whether the member can tap the voucher. The applied voucher can always be tapped, in order to remove it. */
    isOffered: (coupon: Pick<Coupon, 'couponId' | 'pointsRequired'>) =>
      coupon.couponId === selected?.couponId ||
      (priceOf(coupon) <= totalPoints && amountToSpend === 0 && !isBelowWithCode),
  };
}
