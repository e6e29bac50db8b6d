import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type Dispatch, getState, readCoinsAgain, vkeFlows } from '@/store';

/** The profile shows the latest order, and what is left of the coins. */
export function readMemberAgain(dispatch: Dispatch): void {
  const { uid } = getState().user.data;
  if (!uid || !isGoldLoopGlobal()) return;
  readCoinsAgain(dispatch);
  vkeFlows.orderHistory.fetchOrderHistory(dispatch, uid).catch(ignore);
}
