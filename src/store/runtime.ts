import type { ReducersMapObject, Store } from 'redux';
import { onPersonChanged } from '@/core/person';
import { fillRuntime, runtime } from '@/core/runtime';
import { appRegion, getRegionData } from '@/env';
import type { Subscription } from '@/platform/events';
import { chainActionCreators } from './chains';
import { deleteMemberData } from './clear';
import { reducers } from './reducers';
import { cartActionCreators } from './slices/cart';
import type { RootState } from './state';
import { configureStore } from './store';

let personSubscription: Subscription | undefined;

/** Creates the Redux store of the running edition, and gives the lower layers access to it through `runtime`. */
export function createReduxStore(initialState?: object): Store<RootState> {
  const store = configureStore(initialState, getRegionData<ReducersMapObject>(reducers, appRegion));
  const { dispatch } = store;
  fillRuntime({
    getState: store.getState as () => RootState,
    dispatch,
    mergeCart: (carts) => chainActionCreators().cart.mergeCart(dispatch, carts),
    setCart: (cart) => {
      cartActionCreators.forceUpdate(dispatch, cart, { fullUpdate: true });
      cartActionCreators.setMiniCart(dispatch, cart.entries?.length);
    },
  });
  personSubscription?.remove();
  personSubscription = onPersonChanged((next) => {
    void deleteMemberData(dispatch);
    // The screens still show the previous member's data, so the app restarts if another member has signed in.
    if (next) runtime.hardRestart().catch(console.warn);
  });
  return store as unknown as Store<RootState>;
}
