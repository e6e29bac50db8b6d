import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { usualMode } from '@/commerce/deliveryModes';
import {
  CART_TYPE,
  getCartType,
  isCartContainsEGiftCard,
  isCartContainsOnlyGiftCard,
  isGiftWrap,
} from '@/commerce/entries';
import { getCartTotalPrice } from '@/commerce/totals';
import { getAppliedCoupon, getTotalDiscountMinusVouchers } from '@/commerce/vouchers';
import { formatCurrencyValue } from '@/core/money';
import { edition } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import type { DeliveryMode } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';
import type { Money } from '@/records/money';
import { bagEdition } from '../editions';
import type { BagEdition } from '../editions/types';
import type { Bag } from './bag';

const { Bag: texts, Checkout, OrderConfirmation } = trKeys;

/** India's shop leaves it to the app to write amounts. */
const writesAmounts = () => edition().formatPriceIcon;

const amountText = (amount?: Partial<Money>) =>
  amount && writesAmounts() ? formatPriceWithCurrencyIcon(amount.value ?? 0) : (amount?.formattedValue ?? '');

/** What the order costs, whichever way the shop tells it. */
export function totalText({ totalPriceWithTax, deliveryOrderGroups }: Bag['cart']) {
  if (!writesAmounts() || !totalPriceWithTax) return amountText(totalPriceWithTax);
  return formatPriceWithCurrencyIcon(getCartTotalPrice(totalPriceWithTax, deliveryOrderGroups?.[0]?.totalPriceWithTax));
}

/** A bag, or the order that it has become. */
type Priced = Pick<Bag, 'cart' | 'entries' | 'user'>;

/** Unless the bag says what it costs: members pay for the delivery of gift cards, also before they choose the way. */
export const isFreeForMembers = ({ code }: Pick<DeliveryMode, 'code'>, { cart, user }: Pick<Bag, 'cart' | 'user'>) =>
  user.loyaltyCustomer === true &&
  code === usualMode &&
  !isCartContainsOnlyGiftCard(cart.entries) &&
  !(cart.deliveryMode?.code === code && cart.deliveryCost?.value);

/** Nothing where nothing is sent. */
function shippingText(bag: Priced, tr: Texts) {
  const { cart, entries } = bag;
  const { deliveryMode } = cart;
  if (isCartContainsEGiftCard(entries)) return tr.string(Checkout.GIFT_CARD_SHIPPING);
  if (getCartType(entries) === CART_TYPE.BOPIS_ONLY) return undefined;
  if (!deliveryMode) return '';
  const cost = cart.deliveryCost ?? deliveryMode.deliveryCost;
  if (isFreeForMembers(deliveryMode, bag) && !writesAmounts()) return tr.string(Checkout.FREE_FOR_GOLD_LOOP_MEMBERS);
  return cost?.value === 0 ? tr.string(Checkout.FREE) : amountText(cost);
}

const minus = (tr: Texts, amount?: string) => (amount ? tr.string(texts.MINUS) + amount : undefined);

function discountText({ totalDiscounts, appliedVouchers }: Bag['cart'], coupons?: AvailableCoupons) {
  if (writesAmounts()) return totalDiscounts?.value ? amountText(totalDiscounts) : undefined;
  return getTotalDiscountMinusVouchers(totalDiscounts, appliedVouchers, coupons);
}

function voucherText({ appliedVouchers, totalDiscounts }: Bag['cart'], coupons?: AvailableCoupons) {
  const value = getAppliedCoupon(appliedVouchers, coupons)?.value;
  if (!value || !totalDiscounts?.value) return undefined;
  // A voucher can be worth more than the bag.
  return formatCurrencyValue(Math.min(value, totalDiscounts.value), totalDiscounts.currencyIso);
}

type Line = BagEdition['totals'][number];
export type BagAmount = { line: Line; label: string; value: string; note?: string };

/** The lines of the summary. Nothing that is taken off has a line when there is nothing. */
export function amountsOf(bag: Priced, tr: Texts, coupons?: AvailableCoupons): BagAmount[] {
  const { cart, entries } = bag;
  const { taxNote, totals } = bagEdition();
  const lines: Record<Line, () => [label: string, value?: string]> = {
    subtotal: () => [tr.string(texts.SUBTOTAL), amountText(cart.subTotal)],
    discount: () => [tr.string(texts.DISCOUNT), minus(tr, discountText(cart, coupons))],
    loyaltyVoucher: () => [tr.string(texts.LOYALTY_VOUCHER).toUpperCase(), minus(tr, voucherText(cart, coupons))],
    giftWrap: () => [tr.string(Checkout.GIFT_WRAP), entries.find(isGiftWrap)?.product.price?.formattedValue],
    shipping: () => [tr.string(texts.SHIPPING), shippingText(bag, tr)],
    tax: () => [tr.string(texts.ESTIMATED_TAX), amountText(cart.totalTax)],
    total: () => [tr.string(texts.TOTAL), totalText(cart)],
  };
  return totals.flatMap((line) => {
    const [label, value] = lines[line]();
    const note = line === 'total' && taxNote ? tr.string(taxNote) : undefined;
    return value === undefined ? [] : [{ line, label, value, note }];
  });
}

type AmountToPay = Omit<BagAmount, 'line'> & { line: Line | 'giftCard'; isTotal?: boolean };

/** The same with what a gift card pays of it: the total is what is left. */
export function amountsToPay(bag: Priced, tr: Texts, coupons?: AvailableCoupons): AmountToPay[] {
  const { additionalPaymentInfos: [card] = [], totalPriceWithTaxMinusGiftCard: left } = bag.cart;
  return amountsOf(bag, tr, coupons).flatMap((amount): AmountToPay[] => {
    if (amount.line !== 'total') return [amount];
    if (!card?.appliedAmount || !left) return [{ ...amount, isTotal: true }];
    const value = tr.string(texts.MINUS) + card.appliedAmount.formattedValue;
    return [
      { line: 'giftCard', label: tr.string(OrderConfirmation.GIFT_CARD), note: card.maskedNumber, value },
      { ...amount, value: left.formattedValue, isTotal: true },
    ];
  });
}
