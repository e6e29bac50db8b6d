import { withBackEnd } from '@/data/testing';
import { actionCreators } from './actions';
import { chainActionCreators } from './chains';
import { createReduxStore } from './runtime';
import type { Dispatch } from './scheme/record';
import { getState } from './state';

/**
 * Starts the local back end and a new Redux store, as if a guest had opened the app. The country's base store is
 * loaded.
 */
export function withStore(edition?: Parameters<typeof withBackEnd>[0]) {
  const backEnd = withBackEnd(edition);
  let send: Dispatch;
  const dispatch: Dispatch = (action) => send(action);

  beforeAll(async () => {
    send = createReduxStore().dispatch;
    await chainActionCreators().baseStore.fetchBaseStore(dispatch, backEnd.client.getAppCountry());
    actionCreators.appGlobal.markAppAsReady(dispatch, true);
  });

  return { ...backEnd, dispatch, getState };
}
