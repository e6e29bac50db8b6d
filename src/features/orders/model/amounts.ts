import { PaymentOption } from '@/commerce/cards';
import { formatCurrencyValue, roundToCents } from '@/core/money';
import { isVka } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import type { Amount } from '@/ui/purchase';
import type { ConditionalList } from '../parts/conditionalList';
import { getPriceMinusRefund, getRefundAmount, parseAmount } from './money';
import type { Details } from './records';

const { Bag, OrderConfirmation: texts } = trKeys;
const testIds = automation.id.OrderHistoryDetailsOnline;

function getGiftCardPayment(details: Details) {
  const { billingInfo = [], transactionGroup } = details;
  const at = billingInfo.findIndex(({ paymentOption }) => paymentOption === PaymentOption.GIFT_CARD);
  const number = billingInfo[at]?.cardAccountNumber;
  if (!number) return undefined;
  // The charges have the same sequence as the payments in `billingInfo`, so the charge for the gift card has the same
  // position as its payment. Refunds can stand anywhere between the charges, so they are removed first.
  const charges = transactionGroup?.transactionDetailData?.filter(
    ({ transactionType }) => transactionType !== 'Refund',
  );
  const charge = parseAmount(charges?.[at]?.transactionAmountValue);
  const rest = getPriceMinusRefund(details);
  // A part of the refund may have gone back to the gift card. The card has then paid no more than `rest`, the price
  // without refunds.
  return { number, amount: getRefundAmount(details) > 0 && rest > 0 ? Math.min(charge, rest) : charge };
}

/**
 * Returns the total that is shown below the other amounts: the price without refunds and without the part that the gift
 * card paid. Returns undefined if the price is negative.
 */
export function getOrderTotal(details: Details): number | undefined {
  const price = parseAmount(details.orderGrandTotalPriceValue);
  if (price < 0) return undefined;
  const rest = getPriceMinusRefund(details);
  // If everything was refunded, the total shows the refunded amount.
  if (rest <= 0) return price;
  return Math.max(0, roundToCents(rest - (getGiftCardPayment(details)?.amount ?? 0)));
}

/** The amounts of an online order and its refunds, in the currency of the order. */
export function getOrderAmounts(tr: Texts, details: Details): ConditionalList<Amount> {
  const money = (amount: number) => formatCurrencyValue(amount, details.currencyIso);
  const line = (label: keyof typeof texts, value: string, note?: string): Amount => ({
    label: tr.string(texts[label]),
    value,
    note,
    automationId: testIds.PriceLineItem,
    labelId: format(testIds.PriceLabel, { index: tr.string(texts[label]) }),
    valueId: format(testIds.ItemPrice, { index: tr.string(texts[label]) }),
  });
  const lineUnlessZero = (label: keyof typeof texts, value: number | undefined, sign = '') =>
    parseAmount(value) !== 0 && line(label, `${sign}${money(parseAmount(value))}`);

  const giftCard = getGiftCardPayment(details);
  const refund = getRefundAmount(details);
  const isRefunded = refund > 0 && refund === parseAmount(details.orderGrandTotalPriceValue);
  const total = getOrderTotal(details);
  return [
    line('SUBTOTAL', money(parseAmount(details.orderSubTotalValue))),
    giftCard && line('GIFT_CARD', `- ${money(giftCard.amount)}`, giftCard.number),
    line('SHIPPING_SUMMARY', money(parseAmount(details.orderShippingTotalPriceValue))),
    refund > 0 && !isRefunded && lineUnlessZero('REFUND', refund, '-'),
    lineUnlessZero('GIFTWRAP', details.giftWrapAmountValue),
    lineUnlessZero('DONATION', details.donationAmountValue),
    lineUnlessZero('DISCOUNT', details.orderDiscountTotalPriceValue, '-'),
    isVka && line('ESTIMATED_TAX', money(parseAmount(details.orderTaxTotalValue))),
    {
      label: tr.string(isRefunded ? texts.REFUND_TOTAL : texts.TOTAL),
      note: isVka ? undefined : tr.string(Bag.INCLUDES_VAT),
      value: total === undefined ? '' : money(total),
      isTotal: true,
      automationId: testIds.totalPriceContainer,
      labelId: testIds.TotalLabel,
      noteId: testIds.IncludesVat,
      valueId: testIds.TotalPrice,
    },
  ];
}
