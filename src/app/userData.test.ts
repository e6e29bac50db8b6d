import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { vellsDataSource } from '@/data';
import { environments, setEnvironment } from '@/env';
import type { BaseStore } from '@/records/baseStore';
import type { User } from '@/records/user';
import { actionCreators, openStore } from '@/store';
import { dispatch } from './dispatch';
import * as restart from './restart';
import { fetchUserDataForAppLaunchOrResume } from './userData';

const client = VellsClient.getInstance();
const hardRestart = jest.spyOn(restart, 'hardRestart').mockResolvedValue();
const fetchUser = jest.spyOn(vellsDataSource.user, 'fetchUser');
const fetchCart = jest.spyOn(vellsDataSource.cart, 'fetchCart');
const fetchBaseStore = jest.spyOn(vellsDataSource.misc, 'fetchBaseStore');
jest.spyOn(client.network, 'request').mockRejectedValue(new Error('not asked here'));

const sam = { uid: 'sam@example.com', customerId: 'C1', onBoarded: true, country: { isocode: 'CA' } } as User;
const shop = { country: { isocode: 'US' }, languages: [], features: [] } as unknown as BaseStore;

beforeEach(async () => {
  if (environments.vka_local) setEnvironment(environments.vka_local);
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

test('after a sign-in the bag is calculated anew before anything goes on', async () => {
  await client.setHybrisAuthInfo({ accessToken: 'sam', uid: sam.uid, guestMode: false });
  fetchCart.mockRejectedValue(new Error('no bag'));
  await expect(fetchUserDataForAppLaunchOrResume(true)).rejects.toThrow('no bag');
  expect(fetchCart).toHaveBeenCalledWith({ recalculateCart: true });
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
