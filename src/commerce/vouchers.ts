import { formatCurrencyValue } from '@/core/money';
import { edition, isVka } from '@/env';
import type { AppliedPromotion, AppliedVoucher, Promotion } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';
import type { Money } from '@/records/money';

const createTypeFilter =
  (type: AppliedVoucher['voucherType']) =>
  <T extends Pick<AppliedVoucher, 'voucherType'>>(vouchers: T[] = []) =>
    vouchers.filter(({ voucherType }) => voucherType === type);

export const getLoyaltyVouchers = createTypeFilter('LOYALTY');
export const getPromoCodes = createTypeFilter('PROMOTION');

/**
 * Returns the promotions that the back end applies automatically. Leaves out promotions with a code, those in the
 * promotion carousel, and those that only reduce the delivery cost.
 */
export const getAutoAppliedPromotions = (
  orderPromotions: Partial<AppliedPromotion>[] = [],
  productPromotions: Partial<AppliedPromotion>[] = [],
): Promotion[] =>
  [...productPromotions, ...orderPromotions].flatMap(({ promotion, voucherCodes }) => {
    if (!promotion || voucherCodes?.[0]) return [];
    const { showInCartPromoCarousel, promoCouponCode, shippingOnly } = promotion;
    return showInCartPromoCarousel || promoCouponCode || shippingOnly ? [] : [promotion];
  });

type Voucher = Pick<AppliedVoucher, 'voucherType' | 'voucherCode'>;

export function getAppliedCoupon(appliedVouchers?: Voucher[], availableCoupons?: Partial<AvailableCoupons>) {
  const [voucher] = getLoyaltyVouchers(appliedVouchers);
  return voucher && availableCoupons?.loyaltyCoupons?.find(({ couponId }) => couponId === voucher.voucherCode);
}

type VoucherCodes = Partial<Pick<AppliedVoucher, 'code' | 'voucherCode'>>;

export const containPromoCode = (typed: string, cart?: { appliedVouchers?: VoucherCodes[] }) =>
  cart?.appliedVouchers?.some((voucher) =>
    [voucher.code, voucher.voucherCode].some((code) => code?.toLowerCase() === typed.toLowerCase()),
  ) ?? false;

/**
 * Returns the codes from `previousVouchers` that another code has replaced. There are none in India, where several
 * codes can be applied at once.
 */
export const getReplacedCodes = (currentVouchers: VoucherCodes[] = [], previousVouchers: VoucherCodes[] = []) =>
  previousVouchers.flatMap(({ voucherCode }) => {
    const isOn =
      edition().displayPromoUtilities || currentVouchers.some((voucher) => voucher.voucherCode === voucherCode);
    return voucherCode && !isOn ? [voucherCode] : [];
  });

/**
 * Returns the discount for the bag's summary, or `undefined` if there is none. Outside the Americas, the summary shows
 * a loyalty coupon separately, so it is subtracted here.
 */
export function getTotalDiscountMinusVouchers(
  totalDiscounts?: Pick<Money, 'value' | 'currencyIso'>,
  appliedVouchers?: Voucher[],
  availableCoupons?: Partial<AvailableCoupons>,
) {
  if (!totalDiscounts?.currencyIso) return undefined;
  const coupon = isVka ? undefined : getAppliedCoupon(appliedVouchers, availableCoupons);
  const discount = totalDiscounts.value - (coupon?.value ?? 0);
  return discount > 0 ? formatCurrencyValue(discount, totalDiscounts.currencyIso) : undefined;
}

/**
 * Returns the loyalty coupon's discount for the bag's summary. The coupon may be worth more than the purchase, so the
 * total discount is the limit.
 */
export function getCouponDiscount(
  totalDiscounts?: Pick<Money, 'value' | 'currencyIso'>,
  appliedVouchers?: Voucher[],
  availableCoupons?: Partial<AvailableCoupons>,
) {
  const value = getAppliedCoupon(appliedVouchers, availableCoupons)?.value;
  if (!value || !totalDiscounts?.value) return undefined;
  return formatCurrencyValue(Math.min(value, totalDiscounts.value), totalDiscounts.currencyIso);
}

/**
 * Returns the id that the back end needs to remove a voucher. Throws if there is none, so that no request is sent
 * without an id.
 */
export function filterVoucherID(
  { voucherCode, promoCouponCode }: { voucherCode?: string; promoCouponCode?: string },
  appliedVouchers: Pick<AppliedVoucher, 'code' | 'coupon_item_id'>[] = [],
) {
  const code = voucherCode || promoCouponCode;
  const id = edition().displayPromoUtilities
    ? appliedVouchers.find((voucher) => voucher.code?.toLowerCase() === code?.toLowerCase())?.coupon_item_id
    : code;
  if (!id) throw new Error('The voucher is not applied');
  return id;
}
