import { enterEnvironment } from '@/env/testing';
import type { Promotion } from '@/records/cart';
import { containPromoCode, filterVoucherID, getAutoAppliedPromotions, getTotalDiscountMinusVouchers } from './vouchers';

beforeEach(() => enterEnvironment('vka_local'));

test('a code only counts as applied if the bag contains it', () => {
  const appliedVouchers = [{}, { code: 'SAVE10' }];
  expect(containPromoCode('save10', { appliedVouchers })).toBe(true);
  expect(containPromoCode('save1', { appliedVouchers })).toBe(false);
  expect(containPromoCode('save10', {})).toBe(false);
  expect(containPromoCode('save10')).toBe(false);
});

test('returns promotions that the shop applies by itself, product promotions first', () => {
  const promotion = (code: string, more: Partial<Promotion> = {}): Promotion => ({
    code,
    title: '',
    description: '',
    showInCartPromoCarousel: false,
    shippingOnly: false,
    ...more,
  });
  const order = [
    { promotion: promotion('order'), voucherCodes: [] },
    { promotion: promotion('by code'), voucherCodes: ['SAVE10'] },
    { promotion: promotion('carousel', { showInCartPromoCarousel: true }) },
    { promotion: promotion('coupon', { promoCouponCode: 'X' }) },
    { promotion: promotion('shipping', { shippingOnly: true }) },
    {},
  ];
  const product = [{ promotion: promotion('product') }];
  expect(getAutoAppliedPromotions(order, product).map(({ code }) => code)).toEqual(['product', 'order']);
});

const coupon = { voucherType: 'LOYALTY' as const, voucherCode: 'C1' };
const coupons = { loyaltyCoupons: [{ couponId: 'C1', value: 20, pointsRequired: 100 }] };

test.each([
  ['vka_local', 20, '$20.00'],
  ['vke_local', 20, undefined],
  ['vke_local', 25, '$5.00'],
  ['vke_local', 0, undefined],
])('in %s, a discount of %d that includes a coupon worth 20 is shown as %s', (edition, value, expected) => {
  enterEnvironment(edition);
  const discounts = { value, currencyIso: 'USD' };
  expect(getTotalDiscountMinusVouchers(discounts, [coupon], coupons)?.replace('US$', '$')).toBe(expected);
});

test('returns the code of a voucher, or in India its id, and throws if the voucher is unknown', () => {
  const applied = [{ code: 'SAVE10', coupon_item_id: '77' }];
  expect(filterVoucherID({ voucherCode: 'A', promoCouponCode: 'B' }, applied)).toBe('A');
  expect(filterVoucherID({ promoCouponCode: 'B' }, applied)).toBe('B');
  expect(() => filterVoucherID({}, applied)).toThrow();
  enterEnvironment('merak_local');
  expect(filterVoucherID({ promoCouponCode: 'SAVE10' }, applied)).toBe('77');
  // The shopper may type the code in lower case.
  expect(filterVoucherID({ promoCouponCode: 'save10' }, applied)).toBe('77');
  expect(() => filterVoucherID({ promoCouponCode: 'SAVE20' }, applied)).toThrow();
});
