import { isGoldLoopGlobal } from '@/core/featureFlags';
import { onlyOnce } from '@/core/waiting';
import { vkeFlows } from './flows/vke';
import type { Dispatch } from './scheme/record';
import { getState } from './state';

const fetchConsumerId = onlyOnce(async (dispatch: Dispatch) => {
  const idType = isGoldLoopGlobal() ? 'hybrisId' : 'email';
  return (await vkeFlows.memberDetails.fetchMemberDetails(dispatch, { idType })).consumerId;
});

/** Under which Europe's loyalty programme knows the member. */
export const getConsumerId = async (dispatch: Dispatch) =>
  getState().memberDetails?.data.consumerId || fetchConsumerId(dispatch);
