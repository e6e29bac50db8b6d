import { formatPriceWithCurrencyIcon } from '@/commerce/currency';
import { standardDeliveryMode } from '@/commerce/deliveryModes';
import {
  CART_TYPE,
  getCartType,
  isCartContainsEGiftCard,
  isCartContainsOnlyGiftCard,
  isGiftWrap,
} from '@/commerce/entries';
import { getCartTotalPrice } from '@/commerce/totals';
import { getCouponDiscount, getTotalDiscountMinusVouchers } from '@/commerce/vouchers';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { edition } from '@/env';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import type { DeliveryMode } from '@/records/cart';
import type { AvailableCoupons } from '@/records/loyalty';
import type { Money } from '@/records/money';
import type { Amount } from '@/ui/purchase';
import { bagEdition } from '../editions';
import type { BagEdition } from '../editions/types';
import type { Bag } from './bag';

const { Bag: texts, Checkout, OrderConfirmation } = trKeys;

/** India's back end does not format amounts, so the app does. */
const usesAppAmountFormat = () => edition().formatPriceIcon;

const formatAmount = (amount?: Partial<Money>) =>
  amount && usesAppAmountFormat() ? formatPriceWithCurrencyIcon(amount.value ?? 0) : (amount?.formattedValue ?? '');

/** The total. India's back end may send it only in the delivery group. */
function formatTotal({ totalPriceWithTax, deliveryOrderGroups: [group] = [], totalDiscounts }: Bag['cart']) {
  if (!usesAppAmountFormat() || !totalPriceWithTax) return formatAmount(totalPriceWithTax);
  return formatPriceWithCurrencyIcon(getCartTotalPrice(totalPriceWithTax, group?.totalPriceWithTax, totalDiscounts));
}

/** The amount that remains after a gift card. */
export const formatAmountToPay = (cart: Bag['cart']) =>
  cart.totalPriceWithTaxMinusGiftCard?.formattedValue || formatTotal(cart);

/** A bag, or the order made from it. */
type BagOrOrder = Pick<Bag, 'cart' | 'entries' | 'user'>;

/**
 * Standard delivery is free for members, unless they only buy gift cards or the shop has already set a price for it.
 */
export const isFreeForMembers = ({ code }: Pick<DeliveryMode, 'code'>, { cart, user }: Pick<Bag, 'cart' | 'user'>) =>
  user.loyaltyCustomer === true &&
  code === standardDeliveryMode &&
  !isCartContainsOnlyGiftCard(cart.entries) &&
  !(cart.deliveryMode?.code === code && cart.deliveryCost?.value);

/**
 * The delivery cost in the bag. Free delivery is shown as a word, not as an amount. The cost depends on the address, so
 * it is unknown until the bag has one. Undefined if nothing is shipped.
 */
function formatBagShipping(bag: BagOrOrder, tr: Texts) {
  const { cart, entries } = bag;
  const { deliveryMode } = cart;
  if (isCartContainsEGiftCard(entries)) return tr.string(Checkout.GIFT_CARD_SHIPPING);
  // Free gifts come with the products that the shopper picks up.
  if (getCartType(entries.filter(({ freeGift }) => !freeGift)) === CART_TYPE.BOPIS_ONLY) return undefined;
  if (!deliveryMode) return tr.string(texts.SHIPPING_AT_CHECKOUT);
  const cost = cart.deliveryCost ?? deliveryMode.deliveryCost;
  if (isFreeForMembers(deliveryMode, bag) && !usesAppAmountFormat())
    return tr.string(Checkout.FREE_FOR_GOLD_LOOP_MEMBERS);
  return cost && !cost.value ? tr.string(Checkout.FREE) : formatAmount(cost);
}

/** The delivery cost in the order summary. Free delivery is shown as an amount. Undefined if nothing is shipped. */
function formatOrderShipping({ cart, entries }: BagOrOrder, tr: Texts) {
  if (isCartContainsEGiftCard(entries)) return tr.string(Checkout.GIFT_CARD_SHIPPING);
  return getCartType(entries) === CART_TYPE.BOPIS_ONLY ? undefined : formatAmount(cart.deliveryCost) || undefined;
}

const addMinusSign = (tr: Texts, amount?: string) => (amount ? tr.string(texts.MINUS) + amount : undefined);

function formatDiscount({ totalDiscounts, appliedVouchers }: Bag['cart'], coupons?: AvailableCoupons) {
  if (usesAppAmountFormat()) return totalDiscounts?.value ? formatAmount(totalDiscounts) : undefined;
  return getTotalDiscountMinusVouchers(totalDiscounts, appliedVouchers, coupons);
}

type SummaryLine = BagEdition['totals'][number] | 'giftCard' | 'giftWrap';
type SummaryTexts = { discount?: string; shipping?: string; total: string };

/** Creates the lines of a summary. Lines without a value are left out, for example the discount if there is none. */
function createSummaryLines<Name extends SummaryLine>(
  lines: readonly Name[],
  { discount, shipping, total }: SummaryTexts,
  { cart, entries }: BagOrOrder,
  tr: Texts,
  coupons?: AvailableCoupons,
) {
  const { taxNoteBesideLabel, taxNote } = bagEdition();
  const text = (key?: TextKey) => key && tr.string(key);
  const { additionalPaymentInfos: [card] = [], appliedVouchers, totalDiscounts } = cart;
  const contents: Record<
    SummaryLine,
    () => [label: string, value?: string, more?: Pick<Amount, 'textInBrackets' | 'note'>]
  > = {
    subtotal: () => [tr.string(texts.SUBTOTAL), formatAmount(cart.subTotal)],
    discount: () => [tr.string(texts.DISCOUNT), discount],
    loyaltyVoucher: () => [
      tr.string(texts.LOYALTY_VOUCHER).toUpperCase(),
      addMinusSign(tr, getCouponDiscount(totalDiscounts, appliedVouchers, coupons)),
    ],
    giftCard: () => [
      tr.string(OrderConfirmation.GIFT_CARD),
      addMinusSign(tr, card?.appliedAmount?.formattedValue),
      { note: card?.maskedNumber },
    ],
    shipping: () => [tr.string(texts.SHIPPING), shipping],
    giftWrap: () => [tr.string(Checkout.GIFT_WRAP), entries.find(isGiftWrap)?.product.price?.formattedValue],
    tax: () => [tr.string(texts.ESTIMATED_TAX), formatAmount(cart.totalTax)],
    total: () => [tr.string(texts.TOTAL), total, { textInBrackets: text(taxNoteBesideLabel), note: text(taxNote) }],
  };
  return lines.flatMap((line) => {
    const [label, value, more] = contents[line]();
    return value === undefined ? [] : [{ line, label, value, ...more, isTotal: line === 'total' }];
  });
}

/** The lines of the summary in the bag. */
export function getBagAmounts(bag: BagOrOrder, tr: Texts, coupons?: AvailableCoupons) {
  const discount = addMinusSign(tr, formatDiscount(bag.cart, coupons));
  const differing = { discount, shipping: formatBagShipping(bag, tr), total: formatTotal(bag.cart) };
  return createSummaryLines(bagEdition().totals, differing, bag, tr, coupons);
}

/** The lines of the summary in the checkout. The total is the amount that remains after a gift card. */
export function getOrderAmounts(bag: BagOrOrder & Pick<Bag, 'shop'>, tr: Texts, coupons?: AvailableCoupons) {
  const { hasDiscountWithoutMinus, totals } = bagEdition();
  const lines = totals.flatMap((line): SummaryLine[] =>
    line === 'shipping' ? ['giftCard', line, 'giftWrap'] : [line],
  );
  const saved = formatDiscount(bag.cart, coupons);
  const discount = hasDiscountWithoutMinus && !isPromoV2Enabled(bag.shop.features) ? saved : addMinusSign(tr, saved);
  const differing = { discount, shipping: formatOrderShipping(bag, tr), total: formatAmountToPay(bag.cart) };
  return createSummaryLines(lines, differing, bag, tr, coupons);
}
