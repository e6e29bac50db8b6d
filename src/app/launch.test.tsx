import { act, render } from '@testing-library/react-native';
import { credentialStore } from '@/core/credentialStore';
import { appStorage } from '@/core/storage';
import { vellsDataSource } from '@/data';
import * as renewal from '@/data/renewal';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { device } from '@/platform/device';
import { target } from '@/platform/marketing';
import { NavigationHost, navigation } from '@/platform/navigation';
import { keyValueStore } from '@/platform/storage';
import type { BaseStore } from '@/records/baseStore';
import { actionCreators, chainActionCreators, createReduxStore, getState } from '@/store';
import { mayPay } from '@/ui/purchase/lastOrder';
import { dispatch } from './dispatch';
import { fetchDataAfterGuestSignIn, fetchLaunchData } from './launch';
import { hardRestart, softRestart } from './restart';
import { screens } from './screens';
import { handleStartScreen, onLaunch, resumeAfterIntro } from './start';

jest.mock('@/data/renewal', () => ({ renewToken: jest.fn() }));
jest.mock('@/platform/fonts', () => ({ loadFonts: async () => {} }));
jest.mock('./userData', () => ({ fetchUserDataForAppLaunchOrResume: jest.fn(async () => undefined) }));

const renewToken = jest.mocked(renewal.renewToken);
const { fetchUserDataForAppLaunchOrResume: loadData } = jest.requireMock<{
  fetchUserDataForAppLaunchOrResume: jest.Mock;
}>('./userData');

const guestAccessFeature = { feature: 'app_gated_checkout', enabled: true, versionSupported: '1.0.0' };
const createBaseStore = (features: object[]) =>
  ({ country: { isocode: 'US' }, languages: [{ isocode: 'en' }], features }) as unknown as BaseStore;

const EmptyScreen = () => null;
for (const name of Object.keys(screens)) navigation.register(name, () => ({ component: EmptyScreen }));
navigation.on('didAppear', handleStartScreen);
navigation.on('modalDismissed', resumeAfterIntro);

const fetchBaseStore = jest.spyOn(vellsDataSource.misc, 'fetchBaseStore');
jest.spyOn(vellsDataSource.cms, 'fetchMaintenance').mockRejectedValue(new Error('not asked here'));

const advanceTime = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
/** Runs an action, and then waits long enough for every transition and for the loading screen. */
async function runAndWait<Result>(run: () => Promise<Result>) {
  const result = run();
  await advanceTime(1000);
  return result;
}
const getRootName = () => {
  const { root: rootLayout } = navigation.tree();
  return rootLayout?.type === 'BottomTabs' ? 'tabs' : rootLayout?.children[0]?.name;
};

let app: Awaited<ReturnType<typeof render>>;

beforeEach(async () => {
  jest.useFakeTimers();
  await keyValueStore.clear();
  await credentialStore.removeOnLogout();
  createReduxStore();
  renewToken.mockReset().mockResolvedValue();
  fetchBaseStore.mockReset().mockResolvedValue(createBaseStore([guestAccessFeature]));
  loadData.mockClear();
  app = await render(<NavigationHost />);
});
afterEach(async () => {
  await app.unmount();
  jest.useRealTimers();
});

const saveMemberSession = () => credentialStore.setRefreshToken('sam');
const openIntroScreen = () => navigation.showModal({ component: { name: 'IntroScreen' } });

test('after a quick start, the loading screen does not replace the tabs', async () => {
  await runAndWait(hardRestart);
  expect(getRootName()).toBe('tabs');
  expect(loadData).toHaveBeenCalledTimes(1);
});

test('if data cannot be loaded at the app start, the app requests it again without an error message', async () => {
  for (const _try of [1, 2, 3]) loadData.mockRejectedValueOnce(new Error('no answer'));
  await runAndWait(hardRestart);
  expect(loadData).toHaveBeenCalledTimes(1);
  await advanceTime(60_000);
  expect(loadData).toHaveBeenCalledTimes(4);
  expect(navigation.tree().modals).toEqual([]);
});

test('a link that waits for the app start is followed even if the personalised content never loads', async () => {
  jest.spyOn(target, 'prefetch').mockReturnValueOnce(new Promise(() => {}));
  actionCreators.appGlobal.deferredDeepLink(dispatch, '/discover');
  await runAndWait(softRestart);
  expect(getState().appGlobal.deferredDeepLink).toBe('');
});

test('the app start waits behind the login screen while a member signs in again, and then loads the data once', async () => {
  await saveMemberSession();
  let answer = () => {};
  renewToken.mockImplementation(async () => {
    const login = await navigation.showModal({ component: { name: 'LoginScreen' } });
    await new Promise<void>((resolve) => {
      answer = resolve;
    });
    await fetchLaunchData();
    await navigation.dismissModal(login);
  });
  await runAndWait(hardRestart);
  expect(getRootName()).toBe('DiscoverLoadingViewScreen');
  expect(navigation.tree().front).toBe(navigation.tree().modals[0]?.children[0]?.id);
  answer();
  await advanceTime(2000);
  expect(getRootName()).toBe('tabs');
  expect(loadData).toHaveBeenCalledTimes(1);
  expect(fetchBaseStore).toHaveBeenCalledTimes(1);
});

test('a member who cancels the new sign-in continues as a guest', async () => {
  await saveMemberSession();
  renewToken.mockImplementation(async () => {
    await credentialStore.removeOnLogout();
    throw new Error('cancelled');
  });
  await runAndWait(hardRestart);
  expect(getRootName()).toBe('tabs');
  expect(renewToken).toHaveBeenCalledTimes(2);
});

test('the shop opens for a guest before the guest token has arrived', async () => {
  renewToken.mockReturnValue(new Promise(() => {}));
  await runAndWait(hardRestart);
  expect([getRootName(), renewToken.mock.calls.length]).toEqual(['tabs', 1]);
});

test.each([
  ['on the intro screen', [], fetchLaunchData],
  ['in the open shop', [guestAccessFeature], fetchDataAfterGuestSignIn],
])(
  'a new member who chooses another country %s continues in the shop of that country',
  async (_where, features, fetchData) => {
    fetchBaseStore.mockImplementation(async ({ isoCode }) => {
      const store = { ...createBaseStore(features), country: { isocode: isoCode } } as BaseStore;
      return store;
    });
    await runAndWait(hardRestart);
    await appStorage.country.setCountry('CA');
    await runAndWait(fetchData);
    await advanceTime(1000);
    expect(getRootName()).toBe('tabs');
    expect(fetchBaseStore.mock.calls.map(([{ isoCode }]) => isoCode)).toEqual(['US', 'CA']);
    expect(getState().baseStore.data.country?.isocode).toBe('CA');
  },
);

test('a member who has to sign in while the app checks the last order can still start a payment', async () => {
  await runAndWait(hardRestart);
  const settlePayment = jest.spyOn(chainActionCreators().cart, 'settlePayment');
  settlePayment.mockImplementation(async () => {
    await fetchDataAfterGuestSignIn();
    return undefined;
  });
  const pressed = jest.fn();
  void mayPay(dispatch).then(pressed);
  await advanceTime(1000);
  settlePayment.mockRestore();
  expect(pressed).toHaveBeenCalledWith(true);
});

test('the splash screen does not start the app again when it reappears', async () => {
  let load = (_store: BaseStore) => {};
  fetchBaseStore.mockImplementation(
    () =>
      new Promise((resolve) => {
        load = resolve;
      }),
  );
  await runAndWait(hardRestart);
  const upgrade = await runAndWait(() => navigation.showModal({ component: { name: 'UpgradeScreen' } }));
  await runAndWait(() => navigation.dismissModal(upgrade));
  load(createBaseStore([guestAccessFeature]));
  await advanceTime(1000);
  expect(fetchBaseStore).toHaveBeenCalledTimes(1);
  expect(getRootName()).toBe('tabs');
});

test('a restart cancels an app start that is still running', async () => {
  const loads: ((store: BaseStore) => void)[] = [];
  fetchBaseStore.mockImplementation(() => new Promise((resolve) => loads.push(resolve)));
  await runAndWait(hardRestart);
  await runAndWait(hardRestart);
  loads[0]?.(createBaseStore([guestAccessFeature]));
  await advanceTime(1000);
  expect(getRootName()).toBe('DiscoverLoadingViewScreen');
  loads[1]?.(createBaseStore([guestAccessFeature]));
  await advanceTime(1000);
  expect([getRootName(), loads.length, loadData.mock.calls.length]).toEqual(['tabs', 2, 1]);
});

test('if guests may not browse, a sign-in leads from the intro screen to the tabs', async () => {
  fetchBaseStore.mockResolvedValue(createBaseStore([]));
  await runAndWait(hardRestart);
  expect(getRootName()).toBe('IntroScreen');
  await saveMemberSession();
  await runAndWait(fetchLaunchData);
  expect([getRootName(), loadData.mock.calls.length]).toEqual(['tabs', 1]);

  // Later, the intro screen can open over the tabs. Closing it changes nothing, but signing in on it rebuilds the tabs.
  const closed = await runAndWait(openIntroScreen);
  await runAndWait(() => navigation.dismissModal(closed));
  await advanceTime(1000);
  expect(loadData).toHaveBeenCalledTimes(1);
  await runAndWait(openIntroScreen);
  await runAndWait(onLaunch);
  expect([getRootName(), navigation.tree().modals, loadData.mock.calls.length]).toEqual(['tabs', [], 2]);
});

test.each([
  ['fr-CA', ['en_CA', 'fr_CA'], 'vka_local', 'fr_CA', 'fr-CA'],
  ['es-US', ['en'], 'vka_local', 'en_US', 'en-US'],
  ['de-AT', ['en', 'de'], 'vke_local', 'de_AT', 'de-AT'],
  // The back ends have no Czech and use English instead, so this language is not stored.
  ['cs-CZ', ['en'], 'vke_local', '', 'cs'],
])(
  'a phone set to %s, in a shop that offers %j, gets the right language',
  async (tag, languages, environment, storedLanguage, shownLocale) => {
    enterEnvironment(environment);
    createReduxStore();
    const [languageCode = '', countryCode = ''] = tag.split('-');
    jest.spyOn(device, 'locales').mockReturnValue([{ languageTag: tag, languageCode, countryCode }]);
    jest.spyOn(device, 'country').mockReturnValue(countryCode);
    jest.spyOn(vellsDataSource.misc, 'fetchBaseStore').mockResolvedValue({
      ...createBaseStore([guestAccessFeature]),
      country: { isocode: countryCode },
      languages: languages.map((isocode) => ({ isocode })),
    } as BaseStore);
    await runAndWait(hardRestart);
    expect([await appStorage.language.getLanguage(), tr.currentLocale()]).toEqual([storedLanguage, shownLocale]);
  },
);
