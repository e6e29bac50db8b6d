import { credentialStore } from '@/core/credentialStore';
import { onPersonChanged } from '@/core/person';
import { fillRuntime, runtime } from '@/core/runtime';
import { navigation } from '@/platform/navigation';
import { vellsDataSource } from '.';
import { home, member, withBackEnd } from './testing';

const { client, next, log, reset } = withBackEnd();

const readAddresses = () => vellsDataSource.user.fetchSavedAddresses();
const readThreeTimes = async () => {
  const results = await Promise.allSettled([readAddresses(), readAddresses(), readAddresses()]);
  return results.map((result) => (result.status === 'fulfilled' ? 'fine' : result.reason.errorType));
};
const expireToken = (times: number) => next({ route: 'GET */addresses', expiredToken: true, times });
const setRenewalAnswer = (answer: object) => next({ route: 'POST *oauth/token', ...answer });
const getAddressStatuses = async () => (await log('/addresses')).map(({ status }) => status);
const getGrantTypes = async () =>
  (await log('/oauth/token')).map(({ body }) => (body as { grant_type: string }).grant_type);

type LoginProps = { onLoggedIn: () => Promise<void>; headerOnDismissOrPop: () => Promise<void> };
type ModalLayout = { stack: { children: { component: { name: string; passProps: LoginProps } }[] } };

const showModal = jest.spyOn(navigation, 'showModal');

/** Sets what the shopper does as soon as the login screen opens. */
const setLoginAction = (act: (screen: LoginProps) => Promise<void>) =>
  showModal.mockImplementation(async (layout) => {
    const [screen] = (layout as unknown as ModalLayout).stack.children;
    if (screen?.component.name === 'LoginScreen') act(screen.component.passProps).catch(() => {});
    return 'Stack1';
  });

const hardRestart = jest.fn(async () => {});

beforeEach(async () => {
  await reset();
  jest.clearAllMocks();
  setLoginAction(async () => {});
  fillRuntime({ hardRestart, showConfirmPopup: async () => true });
  await vellsDataSource.auth.login(member);
});

test('concurrent calls with an expired token share one renewal, and each is retried once', async () => {
  await expireToken(3);
  expect(await readThreeTimes()).toEqual(['fine', 'fine', 'fine']);
  expect(await getGrantTypes()).toEqual(['password', 'refresh_token']);
  expect(await getAddressStatuses()).toEqual([401, 401, 401, 200, 200, 200]);
});

test.each([
  [{}, { addresses: [] }],
  [{ addresses: null }, { addresses: [] }],
  [{ errors: [{ type: 'UnknownResourceError' }] }, 'refused'],
  [{ description: { errors: [{ type: 'UnknownResourceError' }] } }, 'refused'],
  [{ error: 'Authentication denied.' }, 'refused'],
])('a missing list is an empty one, but not in a refusal with status 200: %j', async (body, expected) => {
  await next({ route: 'GET */addresses', body });
  expect(await readAddresses().catch(() => 'refused')).toEqual(expected);
});

test('a token renewal with a lost connection is retried at once', async () => {
  await expireToken(1);
  await next({ route: 'POST *oauth/token', drop: true });
  await expect(readAddresses()).resolves.toHaveProperty('addresses');
});

test('a late 401 does not start a second renewal', async () => {
  await next({ route: 'GET */addresses', expiredToken: true, delay: 300 });
  await expireToken(1);
  const slow = readAddresses();
  await readAddresses();
  await slow;
  expect(await getGrantTypes()).toEqual(['password', 'refresh_token']);
});

test('a call that gets a second 401 fails without another renewal', async () => {
  await expireToken(2);
  await expect(readAddresses()).rejects.toMatchObject({ errorType: 'InvalidHybrisTokenRemote' });
  expect(await getAddressStatuses()).toEqual([401, 401]);
});

test('a token renewal has a shorter timeout than the calls that wait for it', async () => {
  await expireToken(1);
  const limits: unknown[] = [];
  const { request } = client.network.instance.interceptors;
  const interceptor = request.use((settings) => {
    limits.push(settings.timeout);
    return settings;
  });
  await readAddresses();
  request.eject(interceptor);
  expect(limits).toEqual([30_000, 15_000, 30_000]);
});

test.each([
  ['a lost connection', { drop: true }],
  ['a failing gateway', { status: 502, body: '<html>Bad gateway</html>' }],
  ['an unavailable service', { status: 503, body: {} }],
  ['the login page of a hotel’s Wi-Fi', { status: 200, body: '<html>Welcome</html>' }],
  [
    'a server error with a description',
    { status: 500, body: { error: 'server_error', error_description: 'No database' } },
  ],
  ['a firewall', { status: 403, body: '<html>Access denied</html>' }],
  ['a rate limit', { status: 429, body: {} }],
])('%s does not end the session', async (_what, answer) => {
  await expireToken(3);
  await setRenewalAnswer({ ...answer, times: 2 });
  expect(await readThreeTimes()).not.toContain('fine');
  expect(showModal).not.toHaveBeenCalled();
  expect(await credentialStore.getRefreshToken()).toBeTruthy();
  await expect(readAddresses()).resolves.toHaveProperty('addresses');
});

test('waiting calls succeed after the member signs in again, even if their 401 arrives later', async () => {
  await next({ route: 'GET */addresses', expiredToken: true, delay: 200 });
  await expireToken(2);
  await setRenewalAnswer({ status: 401, body: {}, times: 2 });
  setLoginAction(async ({ onLoggedIn }) => {
    await new Promise((resolve) => setTimeout(resolve, 500));
    await vellsDataSource.auth.login(member);
    await onLoggedIn();
  });
  expect(await readThreeTimes()).toEqual(['fine', 'fine', 'fine']);
  expect(showModal).toHaveBeenCalledTimes(1);
});

test('a request that waits for a sign-in is not sent if another member signs in', async () => {
  await next({ route: 'POST */addresses', expiredToken: true });
  await setRenewalAnswer({ status: 401, body: {} });
  setLoginAction(async ({ onLoggedIn }) => {
    await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
    await onLoggedIn();
  });
  await expect(vellsDataSource.user.addSavedAddress(home)).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(await getAddressStatuses()).toEqual([401]);
});

test('an answer that arrives after a log-out is dropped', async () => {
  await next({ route: 'GET */addresses', delay: 200 });
  const reading = readAddresses();
  await new Promise((resolve) => setTimeout(resolve, 100));
  await vellsDataSource.auth.logout(false);
  await expect(reading).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
});

test('declining to sign in logs the member out, restarts the app and fails the waiting calls', async () => {
  await expireToken(3);
  await setRenewalAnswer({ status: 401, body: {} });
  setLoginAction(({ headerOnDismissOrPop }) => headerOnDismissOrPop());
  expect(await readThreeTimes()).toEqual(Array(3).fill('UserCancelledLogin'));
  expect(client.hasHybrisAuthInfo()).toBe(false);
  expect(await credentialStore.getRefreshToken()).toBeUndefined();
  expect(hardRestart).toHaveBeenCalledTimes(1);
});

test('waiting calls continue if other code closes the login screen', async () => {
  const on = jest.spyOn(navigation, 'on');
  await expireToken(1);
  await setRenewalAnswer({ status: 401, body: {} });
  setLoginAction(async () => {
    const emitDismissed = on.mock.calls.find(([event]) => event === 'modalDismissed')?.[1] as (event: object) => void;
    emitDismissed({ componentName: 'LoginScreen' });
  });
  expect(await readThreeTimes()).toEqual(['fine', 'fine', 'fine']);
});

test('a member who logs out during a token renewal stays logged out', async () => {
  await expireToken(1);
  await setRenewalAnswer({ delay: 200 });
  const reading = readAddresses().catch(() => {});
  await new Promise((resolve) => setTimeout(resolve, 100));
  await vellsDataSource.auth.logout(false);
  await reading;
  expect(client.isGuestUser()).toBe(true);
  expect(await credentialStore.getRefreshToken()).toBeUndefined();
});

test('after a log-out the app restarts before its screens send new requests', async () => {
  const sequence: string[] = [];
  const screens = onPersonChanged(() => setTimeout(() => sequence.push('screens ask')));
  hardRestart.mockImplementationOnce(async () => void sequence.push('start'));
  const { removeOnLogout } = credentialStore;
  jest.spyOn(credentialStore, 'removeOnLogout').mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve, 50));
    await removeOnLogout();
  });
  await vellsDataSource.auth.logout(true);
  await new Promise((resolve) => setTimeout(resolve, 50));
  screens.remove();
  expect(sequence).toEqual(['start', 'screens ask']);
});

test('a guest does not wait for the token renewal of the member who has just logged out', async () => {
  await expireToken(1);
  await setRenewalAnswer({ delay: 500 });
  const reading = readAddresses().catch(() => {});
  await new Promise((resolve) => setTimeout(resolve, 100));
  await vellsDataSource.auth.logout(false);
  await expect(vellsDataSource.promoCarousel.promoCarousel()).resolves.toHaveProperty('promotions');
  await reading;
});

test('a member who has just signed in is not asked to sign in again when the old session is refused', async () => {
  await expireToken(1);
  await setRenewalAnswer({ status: 401, body: {}, delay: 300 });
  const reading = readAddresses();
  await new Promise((resolve) => setTimeout(resolve, 150));
  await vellsDataSource.auth.login(member);
  await expect(reading).resolves.toHaveProperty('addresses');
  expect(showModal).not.toHaveBeenCalled();
});

test('a member who logs out stays logged out even if the phone is slow to store a renewed token', async () => {
  await expireToken(1);
  const { setRefreshToken } = credentialStore;
  let logout: Promise<void> | undefined;
  jest.spyOn(credentialStore, 'setRefreshToken').mockImplementationOnce(async (token) => {
    logout = vellsDataSource.auth.logout(false);
    await new Promise((resolve) => setTimeout(resolve, 50));
    await setRefreshToken(token);
  });
  await readAddresses().catch(() => {});
  await logout;
  expect(client.isGuestUser()).toBe(true);
  expect(await credentialStore.getRefreshToken()).toBeUndefined();
});

test('a guest gets a new token without being asked to sign in', async () => {
  await vellsDataSource.auth.logout(false);
  await vellsDataSource.auth.guestLogin();
  await next({ route: 'GET */promocarousel', expiredToken: true });
  await expect(vellsDataSource.promoCarousel.promoCarousel()).resolves.toHaveProperty('promotions');
  expect(await getGrantTypes()).toEqual(['password', 'client_credentials', 'client_credentials']);

  await next({ route: 'GET */promocarousel', expiredToken: true });
  await setRenewalAnswer({ status: 401, body: {} });
  await expect(vellsDataSource.promoCarousel.promoCarousel()).rejects.toBeDefined();
  expect(showModal).not.toHaveBeenCalled();
});

test('no token is renewed before the app is ready', async () => {
  const { getState } = runtime;
  const state = getState();
  fillRuntime({ getState: () => ({ ...state, appGlobal: { ...state.appGlobal, isAppReady: false } }) });
  await expireToken(1);
  await expect(readAddresses()).rejects.toMatchObject({ errorType: 'InvalidHybrisTokenRemote' });
  expect(await getGrantTypes()).toEqual(['password']);
  fillRuntime({ getState });
});
