import dayjs from 'dayjs';
import groupBy from 'lodash/groupBy';
import sortBy from 'lodash/sortBy';
import type { CoinTransaction, PointsTransaction } from '@/records/europe';

/** Returns "05.03.27" in the phone's time zone, or an empty text if the date is not valid. */
export function formatShortDay(date?: string | null): string {
  const day = dayjs(date || Number.NaN);
  return day.isValid() ? day.format('DD.MM.YY') : '';
}

export const formatTransactionDate = (date: unknown) => (typeof date === 'string' ? formatShortDay(date) : null);

/** Coins can still be used on the day on which they expire. @public For a list that marks expired coins. */
export const isExpired = ({ ExpirationDate }: Pick<CoinTransaction, 'ExpirationDate'>) =>
  Boolean(ExpirationDate) && dayjs(ExpirationDate).isBefore(dayjs(), 'day');

/** Groups transactions by day. The days keep the sequence of the transactions. */
export const groupByDay = (transactions: CoinTransaction[]) =>
  Object.entries(groupBy(transactions, ({ TransactionDate }) => formatTransactionDate(TransactionDate) ?? ''));

const getTransactionTime = ({ date }: Pick<PointsTransaction, 'date'>) => {
  const time = dayjs(date || Number.NaN).valueOf();
  return Number.isNaN(time) ? Number.POSITIVE_INFINITY : time;
};

/** Groups transactions by day, the oldest day first. Transactions without a valid date come last. */
export const sortAndGroupByDay = (transactions: PointsTransaction[]) =>
  Object.entries(groupBy(sortBy(transactions, getTransactionTime), ({ date }) => formatShortDay(date)));

/** Returns what a transaction was for, in the member's language. */
export const getTransactionTitle = ({ benefit }: PointsTransaction, languageCode: string) =>
  benefit?.description?.[languageCode] ?? 'Refund Points';

export const formatPoints = (points?: number) =>
  points !== undefined && points > 0 ? `+${points}` : String(points ?? '');
