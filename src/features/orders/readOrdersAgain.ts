import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import { isMerak } from '@/env';
import { getState, merakFlows, vkaFlows } from '@/store';

/** Much may have happened to the member's orders elsewhere. Who hears nothing of it keeps those that he has. */
export function readOrdersAgain(): void {
  const { orderHistory, user } = getState();
  const { phone = '', uid } = user.data;
  // The first page takes the place of all: nobody is to lose his place among those that follow.
  if (!uid || orderHistory.data.pagination?.currentPage) return;
  const read = isMerak
    ? merakFlows.orderHistory.fetchPurchaseHistory(runtime.dispatch, uid, phone, { currentPage: 0 })
    : vkaFlows.orderHistory.fetchOrderHistory(runtime.dispatch, uid);
  read.catch(ignore);
}
