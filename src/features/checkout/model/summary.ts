import uniqBy from 'lodash/uniqBy';
import type { Checkout } from './checkout';

/** Those that the shopper has typed in. */
export const promoCodes = ({ cart: { appliedVouchers = [] } }: Checkout) =>
  uniqBy(
    appliedVouchers.filter(({ voucherType }) => voucherType !== 'LOYALTY'),
    ({ coupon_item_id, voucherCode }) => coupon_item_id || voucherCode,
  ).map(({ code }) => code);
