import { isGoldLoopGlobal } from '@/core/featureFlags';
import { singleFlight } from '@/core/waiting';
import { vkeFlows } from './flows/vke';
import type { Dispatch } from './scheme/record';
import { getState } from './state';

const fetchConsumerId = singleFlight(async (dispatch: Dispatch) => {
  const idType = isGoldLoopGlobal() ? 'hybrisId' : 'email';
  return (await vkeFlows.memberDetails.fetchMemberDetails(dispatch, { idType })).consumerId;
});

/** Resolves to the member's id in Europe's loyalty programme. */
export const getConsumerId = async (dispatch: Dispatch) =>
  getState().memberDetails?.data.consumerId || fetchConsumerId(dispatch);
