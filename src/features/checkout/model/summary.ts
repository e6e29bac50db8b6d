import uniqBy from 'lodash/uniqBy';
import type { Checkout } from './checkout';

export const listPromoCodes = ({ cart: { appliedVouchers } }: Checkout) =>
  uniqBy(appliedVouchers, ({ coupon_item_id, voucherCode }) => coupon_item_id || voucherCode).map(({ code }) => code);
