import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { actionCreators, type Dispatch, getState, vkeFlows } from '@/store';
import { readOrdersAgain } from '../readOrdersAgain';

const { loyalty, memberDetails } = vkeFlows;

/** Of his orders the phone knows all but this one, and coins were spent and earned. */
export function readMemberAgain(dispatch: Dispatch): void {
  if (!getState().user.data.uid) return;
  // A list without it would look as if it had never been placed. The details of the others are still good.
  const unknown = { orders: undefined, purchaseHistory: undefined, pagination: undefined };
  actionCreators.orderHistory.forceUpdate(dispatch, unknown);
  readOrdersAgain();
  if (!isGoldLoopGlobal()) return;
  memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);
  loyalty.fetchAvailableCoupons(dispatch).catch(ignore);
}
