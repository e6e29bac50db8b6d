import sum from 'lodash/sum';
import sumBy from 'lodash/sumBy';
import { roundToCents } from '@/core/money';
import { parseOrderDate } from './dates';
import { getLineGroups } from './history';
import { type Details, type IndianRow, type OrderRow, OrderStatus } from './records';

/** The back end sends amounts as numbers or as text. Anything else counts as 0. */
export const parseAmount = (value: unknown): number => Number(value) || 0;

/**
 * Returns the sum of all refunds. Exchanges count as 0, because the shopper gets no money back for them. The back end
 * lists refunds and returns in the same sequence, so the first refund belongs to the first return.
 */
export function getRefundAmount(details: Details = {}): number {
  const returns = getLineGroups(details, 'returnGroup');
  const refunds = (details.transactionGroup?.transactionDetailData ?? [])
    .filter(({ transactionType }) => transactionType === 'Refund')
    .map(({ transactionAmountValue }, at) =>
      returns[at]?.orderReturnType === 'Exchange' ? 0 : parseAmount(transactionAmountValue),
    );
  return roundToCents(sum(refunds));
}

export const getPriceMinusRefund = (details: Details = {}): number =>
  roundToCents(parseAmount(details.orderGrandTotalPriceValue) - getRefundAmount(details));

/** Returns the sum of all refunds in India, where each return contains its own refund. */
export const getRefundTotal = (details: Details | undefined): number =>
  roundToCents(sumBy(getLineGroups(details, 'returnGroup'), ({ refundTotal }) => parseAmount(refundTotal)));

const cancellationPeriod = 3_600_000;

export function showOrderCancel({ orderDetails, orderHistory }: OrderRow, isOffered: boolean, now = Date.now()) {
  const placed = parseOrderDate(orderHistory.purchaseDate);
  if (!isOffered || !placed || !orderDetails?.enableCancellation) return false;
  if (orderDetails.eGiftCardOrder || orderDetails.cancelledGroup) return false;
  return now - placed.valueOf() <= cancellationPeriod;
}

/** Returns are possible for one month after the delivery or, if its date is unknown, after the shipping. */
export const isReturnAvailable = (date: string | undefined, now = Date.now()): boolean =>
  (parseOrderDate(date)?.add(1, 'month').valueOf() ?? 0) > now;

export const isOrderReturnable = ({ orderDetails, orderHistory, status }: IndianRow): boolean =>
  status !== OrderStatus.CANCELLED &&
  status !== OrderStatus.RETURNED &&
  isReturnAvailable(orderDetails?.ExtnDeliveredDate || orderHistory.ExtnShippedDate);
