import { type Dispatch, vkaFlows } from '@/store';
import { toOrderRow } from './model/history';
import type { Details, OrderRow } from './model/records';

/** Loads an order by its number, if the purchase history does not contain its details. */
export async function loadOrder(dispatch: Dispatch, email: string, orderHistory: OrderRow['orderHistory']) {
  const order = { email, orderNumber: orderHistory.orderId ?? '' };
  const details: Details = await vkaFlows.orderHistory.fetchOrderHistoryDetails(dispatch, order);
  if (!details.code) throw new Error('The member has no such order');
  return toOrderRow(orderHistory, details);
}
