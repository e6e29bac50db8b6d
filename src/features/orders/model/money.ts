import sum from 'lodash/sum';
import sumBy from 'lodash/sumBy';
import { roundToCents } from '@/core/money';
import { readDate } from './dates';
import { groupsIn } from './history';
import { type Details, type IndianRow, type OrderRow, OrderStatus } from './records';

/** Amounts come as numbers or as decimal texts. What is neither counts as nothing. */
export const amountIn = (value: unknown): number => Number(value) || 0;

/** What has come back. Refunds stand in the order of the returns, and an exchange gives no money back. */
export function getRefundAmount(details: Details = {}): number {
  const returns = groupsIn(details, 'returnGroup');
  const refunds = (details.transactionGroup?.transactionDetailData ?? [])
    .filter(({ transactionType }) => transactionType === 'Refund')
    .map(({ transactionAmountValue }, at) =>
      returns[at]?.orderReturnType === 'Exchange' ? 0 : amountIn(transactionAmountValue),
    );
  return roundToCents(sum(refunds));
}

export const getPriceMinusRefund = (details: Details = {}): number =>
  roundToCents(amountIn(details.orderGrandTotalPriceValue) - getRefundAmount(details));

/** The same in India, whose returns name their refunds themselves. */
export const getRefundTotal = (details: Details | undefined): number =>
  roundToCents(sumBy(groupsIn(details, 'returnGroup'), ({ refundTotal }) => amountIn(refundTotal)));

const cancellationPeriod = 3_600_000;

export function showOrderCancel({ orderDetails, orderHistory }: OrderRow, isOffered: boolean, now = Date.now()) {
  const placed = readDate(orderHistory.purchaseDate);
  if (!isOffered || !placed || !orderDetails?.enableCancellation) return false;
  if (orderDetails.eGiftCardOrder || orderDetails.cancelledGroup) return false;
  return now - placed.valueOf() <= cancellationPeriod;
}

/** For a month from the day when the parcel came, or else was sent. */
export const isReturnAvailable = (date: string | undefined, now = Date.now()): boolean =>
  (readDate(date)?.add(1, 'month').valueOf() ?? 0) > now;

export const canSendBack = ({ orderDetails, orderHistory, status }: IndianRow): boolean =>
  status !== OrderStatus.CANCELLED &&
  status !== OrderStatus.RETURNED &&
  isReturnAvailable(orderDetails?.ExtnDeliveredDate || orderHistory.ExtnShippedDate);
