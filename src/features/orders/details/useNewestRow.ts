import { useAppSelector } from '@/store';
import { rowOf } from '../model/history';
import type { Details, OrderRow } from '../model/records';

/** An order as it is known by now: much may happen to it, and the lists be read anew, while its page stands open. */
export function useNewestRow<Summary extends object>(
  row: OrderRow<Summary>,
  number: string | number | undefined,
): OrderRow<Summary> {
  const listed = useAppSelector(({ orderHistory: { data } }) =>
    [...(data.orderDetails ?? []), ...(data.purchaseDetails ?? [])].find(({ code }) => String(code) === String(number)),
  );
  return listed ? rowOf(row.orderHistory, listed as Details) : row;
}
