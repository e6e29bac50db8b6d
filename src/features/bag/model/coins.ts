import { getLoyaltyVouchers, getPromoCodes } from '@/commerce/vouchers';
import type { Cart } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';

type Known = {
  coupons: AvailableCoupons;
  /** What has to be in the bag, in its currency. */
  threshold: number;
  cart: Partial<Pick<Cart, 'subTotal' | 'totalPriceWithTax' | 'appliedVouchers'>>;
};

/** What members see of their coins, and what they can get for them now. */
export function coinsOf({ coupons: { totalPoints, loyaltyCoupons }, threshold, cart }: Known) {
  const { appliedVouchers, subTotal, totalPriceWithTax } = cart;
  const [voucher] = getLoyaltyVouchers(appliedVouchers);
  const selected = loyaltyCoupons.find(({ couponId }) => couponId === voucher?.code);
  const cost = selected?.pointsRequired ?? 0;
  const amountToSpend = Math.ceil(Math.max(0, threshold - (subTotal?.value ?? 0)));
  // One without a price can't be had.
  const prices = loyaltyCoupons.flatMap(({ pointsRequired }) => pointsRequired ?? []);
  const isBelowWithCode = getPromoCodes(appliedVouchers).length > 0 && (totalPriceWithTax?.value ?? 0) < threshold;
  return {
    selected,
    amountToSpend,
    /** None where nothing is offered. */
    coinsNeeded: prices.length > 0 ? Math.max(0, Math.min(...prices) - totalPoints) : 0,
    balance: totalPoints > cost ? totalPoints - cost : totalPoints,
    /** What is applied can always be taken off again: it costs coins. */
    isOffered: (coupon: Pick<AvailableCoupons['loyaltyCoupons'][number], 'couponId' | 'pointsRequired'>) =>
      coupon.couponId === selected?.couponId ||
      ((coupon.pointsRequired ?? Number.POSITIVE_INFINITY) <= totalPoints && amountToSpend === 0 && !isBelowWithCode),
  };
}
