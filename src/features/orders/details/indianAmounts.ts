import sumBy from 'lodash/sumBy';
import { formatCurrencyValue } from '@/core/money';
import { type Texts, trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import type { Amount } from '@/ui/purchase';
import { getRefundTotal, parseAmount } from '../model/money';
import type { Details } from '../model/records';

const { Bag, OrderConfirmation: texts } = trKeys;
const testIds = automation.id.OrderHistoryDetailsOnline;

/**
 * Returns the amounts of an order in India. `orderHeaderTotalPriceValue` is the sum of all charges and discounts. The
 * price of the products is the grand total minus this sum.
 */
export function getIndianAmounts(tr: Texts, details: Details, total: number): Amount[] {
  const money = (amount: number) => formatCurrencyValue(amount, details.currencyIso);
  const discounts = (details.HeaderCharges ?? []).filter(({ ChargeCategory }) => ChargeCategory === 'OrderDiscount');
  const reasons = discounts.map(({ ExtnCouponID, ExtnPromotionMessage }) => ExtnCouponID || ExtnPromotionMessage);
  const goods = parseAmount(details.orderGrandTotalPriceValue) - parseAmount(details.orderHeaderTotalPriceValue);
  return [
    { label: tr.string(texts.SUBTOTAL), value: money(goods) },
    { label: tr.string(texts.SHIPPING_SUMMARY), value: money(parseAmount(details.orderShippingTotalPriceValue)) },
    {
      label: tr.string(texts.DISCOUNT),
      note: reasons.filter(Boolean).join('\n'),
      value: `-${money(sumBy(discounts, ({ ChargeAmount }) => parseAmount(ChargeAmount)))}`,
    },
    { label: tr.string(texts.REFUND), value: `-${money(getRefundTotal(details))}` },
    {
      label: tr.string(texts.TOTAL),
      note: tr.string(Bag.INCLUDES_GST),
      value: money(total),
      isTotal: true,
      automationId: testIds.totalPriceContainer,
      labelId: testIds.TotalLabel,
      valueId: testIds.TotalPrice,
    },
  ];
}
