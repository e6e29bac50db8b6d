import uniqBy from 'lodash/uniqBy';
import { amountsToPay } from '@/features/bag';
import { type Texts, trKeys } from '@/i18n';
import type { AvailableCoupons } from '@/records/loyalty';
import type { Amount } from '@/ui/purchase';
import type { Checkout } from './checkout';

const { Checkout: texts } = trKeys;

type SummaryLine = Amount & { line: ReturnType<typeof amountsToPay>[number]['line'] | 'giftWrap' };

/** The lines of the bag, with what the checkout has added to them. */
export function summaryAmounts(checkout: Checkout, tr: Texts, coupons?: AvailableCoupons): SummaryLine[] {
  const { cart, entries } = checkout;
  const wrap = cart.hasGiftWrapEntry && entries.at(-1);
  const wrapped: SummaryLine[] = wrap
    ? [{ line: 'giftWrap', label: tr.string(texts.GIFT_WRAP), value: wrap.product.price?.formattedValue }]
    : [];
  return amountsToPay(checkout, tr, coupons).flatMap((amount) =>
    amount.line === 'shipping' ? [...wrapped, amount] : [amount],
  );
}

/** Those that the shopper has typed in. */
export const promoCodes = ({ cart: { appliedVouchers = [] } }: Checkout) =>
  uniqBy(
    appliedVouchers.filter(({ voucherType }) => voucherType !== 'LOYALTY'),
    ({ coupon_item_id, voucherCode }) => coupon_item_id || voucherCode,
  ).map(({ code }) => code);
