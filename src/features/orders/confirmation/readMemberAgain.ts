import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type Dispatch, getState, vkeFlows } from '@/store';

const { loyalty, memberDetails, orderHistory } = vkeFlows;

/** Coins were spent and earned: profile and card show what is left, what can be had for it, and the order. */
export function readMemberAgain(dispatch: Dispatch): void {
  const { uid } = getState().user.data;
  if (!uid || !isGoldLoopGlobal()) return;
  memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);
  loyalty.fetchAvailableCoupons(dispatch).catch(ignore);
  orderHistory.fetchOrderHistory(dispatch, uid).catch(ignore);
}
