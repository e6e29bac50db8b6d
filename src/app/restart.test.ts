import { navigation } from '@/platform/navigation';
import { actionCreators, createReduxStore, getState } from '@/store';
import { dispatch } from './dispatch';
import { hardRestart } from './restart';

const { abandonment, appGlobal, cart, devTools, favorites, productHash, user } = actionCreators;
const setRoot = jest.spyOn(navigation, 'setRoot').mockResolvedValue();

function fillReduxState() {
  createReduxStore();
  appGlobal.markAppAsReady(dispatch, true);
  appGlobal.deferredDeepLink(dispatch, 'vell://app/orderHistory');
  user.forceUpdate(dispatch, { uid: 'sam@example.com' });
  cart.forceUpdate(dispatch, { guid: 'cart-of-sam' });
  favorites.forceUpdate(dispatch, { productCodes: { 'liked-by-sam': 'P1' } });
  productHash.initItem(dispatch, 'seen-by-sam');
  abandonment.setAbanonmentPDP(dispatch, ['left-by-sam']);
  devTools.addFeatureFlagOverride(dispatch, { feature: 'Favorites', enabled: true });
}

test('a restart removes all data of the previous member', async () => {
  fillReduxState();
  await hardRestart();
  expect(JSON.stringify(getState())).not.toMatch(/(of|by)-sam|sam@|vell:/);
  expect(getState().appGlobal.isAppReady).toBe(false);
  expect(setRoot).toHaveBeenCalledTimes(1);
  // Feature flags that a developer has changed are kept.
  expect(getState().devTools.featureFlagOverrides).toHaveLength(1);
});

test('a member who only changes the country stays signed in, and a new member still gets the welcome screen', async () => {
  fillReduxState();
  appGlobal.firstTimeUser(dispatch, true);
  await hardRestart(true);
  expect(getState().appGlobal.isUserFirstTime).toBe(true);
  expect(getState().user.data.uid).toBe('sam@example.com');
  expect(getState().cart.data).toEqual({});
});
