import { type Dispatch, vkaFlows } from '@/store';
import { toOrderRow } from './model/history';
import type { Details, OrderRow } from './model/records';

/** Loads the details of an order by its number. Used for orders whose details are missing in the purchase history. */
export async function loadOrder(dispatch: Dispatch, email: string, orderHistory: OrderRow['orderHistory']) {
  const order = { email, orderNumber: orderHistory.orderId ?? '' };
  const details: Details = await vkaFlows.orderHistory.fetchOrderHistoryDetails(dispatch, order);
  if (!details.code) throw new Error('The member has no such order');
  return toOrderRow(orderHistory, details);
}
