import { getLoyaltyVouchers, getPromoCodes } from '@/commerce/vouchers';
import type { Cart } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';

type Coupon = AvailableCoupons['loyaltyCoupons'][number];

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
  // One without a price can't be had.
  const priceOf = ({ pointsRequired = Number.POSITIVE_INFINITY }: Pick<Coupon, 'pointsRequired'>) => pointsRequired;
  const amountToSpend = Math.ceil(Math.max(0, threshold - (subTotal?.value ?? 0)));
  const isBelowWithCode = getPromoCodes(appliedVouchers).length > 0 && (totalPriceWithTax?.value ?? 0) < threshold;
  return {
    selected,
    amountToSpend,
    /** Infinite where nothing is offered. */
    coinsNeeded: Math.max(0, Math.min(...loyaltyCoupons.map(priceOf)) - totalPoints),
    balance: totalPoints > cost ? totalPoints - cost : totalPoints,
    /** What is applied can always be taken off again: it costs coins. */
    isOffered: (coupon: Pick<Coupon, 'couponId' | 'pointsRequired'>) =>
      coupon.couponId === selected?.couponId ||
      (priceOf(coupon) <= totalPoints && amountToSpend === 0 && !isBelowWithCode),
  };
}
