import { getReservedItemsFromStorage, setReservedItemsToStorage } from '@/commerce/reservations';
import { credentialStore } from '@/core/credentialStore';
import { fillRuntime } from '@/core/runtime';
import { chatConversationId, getGWPStoredFlag, setGWPStoredFlag, storageKeys } from '@/core/storage';
import { identifyRadarUser } from '@/core/tracking';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { type ContentCard, marketing } from '@/platform/marketing';
import { stage } from '@/platform/stage';
import { cookies } from '@/platform/storage';
import { chainActionCreators } from './chains';
import { withStore } from './testing';

const { client, dispatch, getState, next, reset } = withStore();
const hardRestart = jest.fn(async () => {});
const { addresses, braze, cnc, user } = chainActionCreators();

beforeEach(async () => {
  await reset();
  hardRestart.mockClear();
  fillRuntime({ hardRestart });
  await vellsDataSource.auth.login(member);
  await user.fetchUser(dispatch);
  await addresses.fetchSavedAddresses(dispatch);
});

const findInState = (name: RegExp) => JSON.stringify(getState()).match(name);

test('after a log-out no data of the member remains, not even from late answers', async () => {
  expect(findInState(/sam@example|Juniper/)).not.toBeNull();
  identifyRadarUser({ uid: member.username });
  await next({ route: 'GET */addresses', delay: 200 });
  const cards = jest.spyOn(marketing, 'cards').mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve, 200));
    return [{ id: '1', title: 'For sam@example.com', extras: {} } as ContentCard];
  });
  const late = Promise.allSettled([addresses.fetchSavedAddresses(dispatch), braze.fetchContentCards(dispatch)]);
  await new Promise((resolve) => setTimeout(resolve, 100));
  await vellsDataSource.auth.logout(false);
  await late;
  cards.mockRestore();
  expect(findInState(/sam@example|Juniper/)).toBeNull();
  expect(stage.calls('geofencing', 'setUserId').map(({ args }) => args[0])).toEqual([expect.any(String), '']);
  expect(getState().addresses.hasErrorRequest).toBe(false);
  expect(getState().baseStore.data.country).toBeDefined();
  expect(hardRestart).not.toHaveBeenCalled();
});

test('the app restarts for another member, but not for the same one', async () => {
  await vellsDataSource.auth.login({ ...member, username: 'Sam@example.com' });
  expect(hardRestart).not.toHaveBeenCalled();
  expect(getState().user.data.uid).toBe(member.username);
  await cnc.fetchPickUpLocation(dispatch, { searchCriteria: '12 Juniper Road' });
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  expect(hardRestart).toHaveBeenCalledTimes(1);
  expect(findInState(/sam@example|Juniper/)).toBeNull();
});

test('a session that ended in an earlier run of the app leaves no data for another member', async () => {
  const clearCookies = jest.spyOn(cookies, 'clearAll');
  // Simulates a new start of the app: the phone still stores the last member, but the app has no session.
  client.removeHybrisAuthInfo();
  await credentialStore.setPaypalEmail('sam@pay.example');
  await credentialStore.setLoginEmail('sam@example.com');
  await chatConversationId.set('of Sam');
  await setGWPStoredFlag(storageKeys.Checkbox, 'tote', false);
  await setReservedItemsToStorage([]);
  clearCookies.mockClear();
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  await new Promise((resolve) => setTimeout(resolve));
  expect(await credentialStore.getPaypalEmail()).toBeUndefined();
  expect(await credentialStore.getLoginEmail()).toBeUndefined();
  expect(await chatConversationId.get()).toBeUndefined();
  expect(await getGWPStoredFlag(storageKeys.Checkbox)).toBeUndefined();
  expect(await getReservedItemsFromStorage()).toBeUndefined();
  expect(clearCookies).toHaveBeenCalledTimes(1);
});

test('reading a member drops deleted fields, and keeps data from other requests', async () => {
  await user.getUserEmailSettingsOptInStatus(dispatch);
  const record = await vellsDataSource.user.fetchUser();
  expect(getState().user.data.defaultAddress).toBeDefined();
  const { defaultAddress: _deleted, ...rest } = record;
  await next({ route: 'GET */users/current', body: rest });
  await user.fetchUser(dispatch);
  expect(getState().user.data.defaultAddress).toBeUndefined();
  expect(getState().user.data.userEmailSettingsOptIn).toBeDefined();
});

test.each([
  ['fetchUser', () => user.saveUser(dispatch, { firstName: 'Samuel' })],
  [
    'getUserEmailSettingsOptInStatus',
    () => user.setUserEmailSettingsOptInStatus(dispatch, { uid: member.username, optinvalue: true }),
  ],
] as const)(
  'if another member signs in while a saved change is read again (%s), the change does not appear in the new member’s record',
  async (read, save) => {
    jest.spyOn(vellsDataSource.user, read).mockImplementationOnce(async () => {
      await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
      await user.fetchUser(dispatch);
      return {} as never;
    });
    await save().catch(() => {});
    const { firstName, userEmailSettingsOptIn } = getState().user.data;
    expect([firstName, userEmailSettingsOptIn]).toEqual(['Nina', undefined]);
  },
);
