import { BaseStore } from '@/core/baseStore';
import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { NavigationService } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { BaseStore as Store } from '@/records/baseStore';
import type { User } from '@/records/user';
import { actionCreators, createReduxStore } from '@/store';
import { dispatch } from './dispatch';
import { resetLaunch } from './launchState';
import * as restart from './restart';
import { fetchUserDataForAppLaunchOrResume } from './userData';

const client = VellsClient.getInstance();
const hardRestart = jest.spyOn(restart, 'hardRestart').mockResolvedValue();
const fetchUser = jest.spyOn(vellsDataSource.user, 'fetchUser');
const fetchCart = jest.spyOn(vellsDataSource.cart, 'fetchCart');
const fetchBaseStore = jest.spyOn(vellsDataSource.misc, 'fetchBaseStore');
jest.spyOn(client.network, 'request').mockRejectedValue(new Error('not asked here'));

const sam = { uid: 'sam@example.com', customerId: 'C1', onBoarded: true, country: { isocode: 'CA' } } as User;
const shop = { country: { isocode: 'US' }, languages: [], features: [] } as unknown as Store;

beforeEach(async () => {
  enterEnvironment('vka_local');
  createReduxStore();
  jest.clearAllMocks();
  client.removeHybrisAuthInfo();
  await credentialStore.removeOnLogout();
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  actionCreators.baseStore.forceUpdate(dispatch, shop);
  fetchUser.mockResolvedValue(sam);
  fetchBaseStore.mockResolvedValue(shop);
});

test('nothing is fetched before the app is ready', async () => {
  actionCreators.appGlobal.markAppAsReady(dispatch, false);
  await fetchUserDataForAppLaunchOrResume();
  expect(client.network.request).not.toHaveBeenCalled();
});

test('a guest has no member data to fetch, and failed requests are ignored', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'guest', guestMode: true });
  expect(await fetchUserDataForAppLaunchOrResume()).toBeUndefined();
  expect(fetchUser).not.toHaveBeenCalled();
});

test('the member’s data is fetched even if the token could not be renewed at the start', async () => {
  await credentialStore.setRefreshToken('sam');
  expect(await fetchUserDataForAppLaunchOrResume()).toMatchObject({ uid: sam.uid });
});

test('after a sign-in, the cart is recalculated, and the member can go on even if that fails', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  fetchCart.mockRejectedValue(new Error('no bag'));
  expect(await fetchUserDataForAppLaunchOrResume(true)).toMatchObject({ uid: sam.uid });
  expect(fetchCart).toHaveBeenCalledWith({ recalculateCart: true });
});

test.each<[string, () => unknown]>([
  ['fails', () => new Error('down')],
  ['never answers', () => new Promise(() => {})],
])('a member can use the app even if the analytics service %s', async (_, answer) => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  stage.scriptAnswer('analytics', 'identify', answer);
  expect(await fetchUserDataForAppLaunchOrResume()).toMatchObject({ uid: sam.uid });
  stage.reset();
});

test('a member who logs out while the cart is loading is no longer located under their member ID', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  fetchCart.mockImplementation(async () => {
    client.removeHybrisAuthInfo();
    throw new Error('no bag');
  });
  await fetchUserDataForAppLaunchOrResume(true);
  expect(stage.calls('geofencing', 'setUserId').at(-1)?.args).toEqual(['']);
});

test('if the base store is missing, the app restarts in the member’s country, but only once', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  for (const restarts of [1, 1]) {
    actionCreators.baseStore.init(dispatch);
    await fetchUserDataForAppLaunchOrResume();
    expect(fetchBaseStore).toHaveBeenLastCalledWith({ isoCode: 'CA' });
    expect(hardRestart).toHaveBeenCalledTimes(restarts);
  }
});

/** Each edition has its own data source, so each needs its own mock. */
function enterEdition(environment: string) {
  enterEnvironment(environment);
  jest.spyOn(vellsDataSource.user, 'fetchUser').mockResolvedValue(sam);
}

test.each([
  { place: 'the first tab', pages: ['DiscoverScreen'], moves: 1 },
  { place: 'a page over it that a link is just opening', pages: ['DiscoverScreen', 'UpcomingDropsScreen'], moves: 0 },
  { place: 'another tab', pages: ['CartScreen'], moves: 0 },
])(
  'after an app start, members in India are taken to the shop tab only if they are still on the first tab: here on $place',
  async ({ pages, moves }) => {
    enterEdition('merak_local');
    await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
    for (const name of pages) navigation.register(name, () => ({ component: () => null }));
    // Simulates a page that is still sliding in: the app does not know it as the current screen yet.
    NavigationService.setCurrentScreenName('DiscoverScreen');
    await navigation.setRoot({ stack: { children: pages.map((name) => ({ component: { id: name, name } })) } });
    const mergeOptions = jest.spyOn(navigation, 'mergeOptions').mockClear();
    resetLaunch();
    await fetchUserDataForAppLaunchOrResume();
    expect(mergeOptions).toHaveBeenCalledTimes(moves);
    // After a return to the app, the member stays on the same tab.
    await fetchUserDataForAppLaunchOrResume();
    expect(mergeOptions).toHaveBeenCalledTimes(moves);
  },
);

test('new members in Europe get the optional registration questions once, and the app continues when they close them', async () => {
  enterEdition('vke_local');
  actionCreators.baseStore.forceUpdate(dispatch, { ...shop, loyaltySystem: 'GOLDLOOP_GLOBAL' });
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  actionCreators.appGlobal.firstTimeUser(dispatch, true);
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  for (const name of ['DiscoverScreen', 'OptionalRegistrationScreenVKE'])
    navigation.register(name, () => ({ component: () => null }));
  await navigation.setRoot({ stack: { children: [{ component: { name: 'DiscoverScreen' } }] } });
  const isAsked = async () => {
    const refresh = fetchUserDataForAppLaunchOrResume();
    await new Promise((resolve) => setTimeout(resolve, 100));
    const names = navigation.tree().modals.flatMap(({ children }) => children.map(({ name }) => name));
    await navigation.dismissAllModals();
    expect(await refresh).toMatchObject({ uid: sam.uid });
    return names.includes('OptionalRegistrationScreenVKE');
  };
  expect([await isAsked(), await isAsked()]).toEqual([true, false]);
});
