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
import { actionCreators, openStore } from '@/store';
import { dispatch } from './dispatch';
import { renewLaunch } from './launchState';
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
  openStore();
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

test('a guest has no record to fetch, and no failure stops him', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'guest', guestMode: true });
  expect(await fetchUserDataForAppLaunchOrResume()).toBeUndefined();
  expect(fetchUser).not.toHaveBeenCalled();
});

test('a member whose token could not be renewed at the start is still asked for', async () => {
  await credentialStore.setRefreshToken('sam');
  expect(await fetchUserDataForAppLaunchOrResume()).toMatchObject({ uid: sam.uid });
});

test('after a sign-in the bag is calculated anew before anything goes on, if it can be read at all', async () => {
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
  stage.on('analytics', 'identify', answer);
  expect(await fetchUserDataForAppLaunchOrResume()).toMatchObject({ uid: sam.uid });
  stage.reset();
});

test('who signs out while his bag is being read is not located under his name again', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  fetchCart.mockImplementation(async () => {
    client.removeHybrisAuthInfo();
    throw new Error('no bag');
  });
  await fetchUserDataForAppLaunchOrResume(true);
  expect(stage.calls('geofencing', 'setUserId').at(-1)?.args).toEqual(['']);
});

test('without a shop the app starts anew in the member’s country, once', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  for (const restarts of [1, 1]) {
    actionCreators.baseStore.init(dispatch);
    await fetchUserDataForAppLaunchOrResume();
    expect(fetchBaseStore).toHaveBeenLastCalledWith({ isoCode: 'CA' });
    expect(hardRestart).toHaveBeenCalledTimes(restarts);
  }
});

/** Each edition has a data source of its own. */
function enter(environment: string) {
  enterEnvironment(environment);
  jest.spyOn(vellsDataSource.user, 'fetchUser').mockResolvedValue(sam);
}

test.each([
  { place: 'the first tab', pages: ['DiscoverScreen'], moves: 1 },
  { place: 'a page over it that a link is just opening', pages: ['DiscoverScreen', 'UpcomingDropsScreen'], moves: 0 },
  { place: 'another tab', pages: ['CartScreen'], moves: 0 },
])('India’s members go on to the shop from where a start leaves them: on $place', async ({ pages, moves }) => {
  enter('merak_local');
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  for (const name of pages) navigation.register(name, () => ({ component: () => null }));
  // What is still moving in has not appeared yet.
  NavigationService.setCurrentScreenName('DiscoverScreen');
  await navigation.setRoot({ stack: { children: pages.map((name) => ({ component: { id: name, name } })) } });
  const mergeOptions = jest.spyOn(navigation, 'mergeOptions').mockClear();
  renewLaunch();
  await fetchUserDataForAppLaunchOrResume();
  expect(mergeOptions).toHaveBeenCalledTimes(moves);
  // Who comes back to the app stays where he was.
  await fetchUserDataForAppLaunchOrResume();
  expect(mergeOptions).toHaveBeenCalledTimes(moves);
});

test('the questions to a new member of Europe’s programme come once, and keep nobody waiting once they are gone', async () => {
  enter('vke_local');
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
