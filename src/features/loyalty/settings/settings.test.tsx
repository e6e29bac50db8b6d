import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen, type Script } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { NavigationService } from '@/core/navigation';
import { User } from '@/core/user';
import { vellsDataSource } from '@/data';
import { tr } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { ApiRequestStatus } from '@/store';

const uid = 'sam@example.com';
const features = ['app_bopis', 'app_giftcard_redemption'].map((feature) => ({ feature, enabled: true }));
const guestReduxState = { baseStore: { data: { country: { isocode: 'US' }, features } } };
const memberReduxState = { ...guestReduxState, user: { data: { uid } } };

const showModal = jest.spyOn(navigation, 'showModal');
beforeEach(() => showModal.mockClear());
const listOpenedScreens = () => getOpenedScreens(showModal);
const contactScreen = { component: { name: 'ContactUsScreen' } };

const openSettings = (state: object, script: Script = {}) => renderScreen('SettingsScreen', {}, { ...script, state });
const getRow = (name: string) => screen.getByTestId(`AccountSettingsScreen.${name}.ID`);
const pressRow = (name: string) => fireEvent.press(getRow(name));
const getReportedLinkIds = () =>
  stage
    .calls('analytics', 'track')
    .map(({ args }) => (args[1] as { link_id?: string }).link_id)
    .filter(Boolean);

test('for a guest, the settings that need an account are disabled, and the privacy policy opens', async () => {
  await openSettings(guestReduxState);
  for (const name of ['ShippingInformation', 'PreferredPickupStore', 'PaymentMethods', 'CommunicationSettings']) {
    expect(getRow(name)).toBeDisabled();
    await pressRow(name);
  }
  expect([listOpenedScreens(), getReportedLinkIds()]).toEqual([[], []]);
  expect(screen.queryByTestId('LogOutScreen.LogOutButton.ID')).toBeNull();
  await pressRow('PrivacyPolicy');
  expect(listOpenedScreens()).toMatchObject([{ name: 'WebViewScreen', headerTitle: 'PRIVACY POLICY' }]);
  expect(getReportedLinkIds()).toEqual(['PRIVACY POLICY']);
});

test('the notice about the sale of data is shown only in the United States', async () => {
  await openSettings(guestReduxState);
  await fireEvent.press(screen.getByRole('link', { name: /^Do Not Sell/ }));
  expect(listOpenedScreens()).toMatchObject([{ name: 'WebViewScreen' }]);
  await openSettings({ baseStore: { data: { country: { isocode: 'CA' } } } });
  expect(screen.queryByRole('link', { name: /^Do Not Sell/ })).toBeNull();
});

test('analytics events contain the English label in every language', async () => {
  await renderScreen('AccountManagementScreen', {}, { state: memberReduxState as Script['state'] });
  await act(async () => tr.setLocale('fr-CA'));
  expect(screen.queryByText('PASSWORD')).toBeNull();
  await fireEvent.press(screen.getByTestId('AccountManagementScreen.Password.ID'));
  await act(async () => tr.setLocale('en'));
  expect(getReportedLinkIds()).toEqual(['PASSWORD']);
  expect(listOpenedScreens()).toMatchObject([{ name: 'ChangePasswordScreen' }]);
});

test.each([
  ['Notifications', 'Push notifications are turned off', { permissions: { check: 'denied', request: 'denied' } }],
  ['LocationServices', 'Location services are turned on', { geofencing: { permission: 'GRANTED_FOREGROUND' } }],
  ['AppTracking', 'App tracking is turned on', { permissions: { check: 'granted' } }],
])('the settings row %s shows "%s"', async (name, title, platform) => {
  await openSettings(memberReduxState, { platform });
  await pressRow(name);
  expect(await screen.findByText(title)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  if (name === 'AppTracking')
    await waitFor(async () => expect(await keyValueStore.get('@app_tracking_transparency')).toBe('true'));
});

test.each([
  ['CancleButton', 0],
  ['ConfirmButton', 1],
])('logging out needs a confirmation: the member presses %s', async (answer, times) => {
  await openSettings(memberReduxState, { replies: { auth: { logout: () => undefined } } });
  await fireEvent.press(screen.getByTestId('LogOutScreen.LogOutButton.ID'));
  await fireEvent.press(await screen.findByTestId(`PopUpModal.${answer}.ID`));
  await waitFor(() => expect(screen.queryByText('CONTINUE LOGGING OUT?')).toBeNull());
  await waitFor(() => expect(vellsDataSource.auth.logout).toHaveBeenCalledTimes(times));
});

test.each([ApiRequestStatus.Pending, ApiRequestStatus.Error])(
  'a member can log out before the member’s record is loaded: request status %d',
  async (status) => {
    await openSettings({ ...guestReduxState, user: { requests: { fetchUser: { status } } } });
    expect(screen.getByTestId('LogOutScreen.LogOutButton.ID')).toBeEnabled();
  },
);

test.each([{ uid: 'sam+shop@example.com' }, {}])(
  'the feedback form receives the shopper’s e-mail address: %j',
  async (user) => {
    User.setUser(user as never);
    await openSettings(guestReduxState, { platform: { device: { model: 'Pixel 9 & more' } } });
    await pressRow('Feedback');
    const { searchParams } = new URL(String(listOpenedScreens()[0]?.url));
    expect([searchParams.get('email'), searchParams.get('DeviceVersion')]).toEqual([user.uid ?? '', 'Pixel 9 & more']);
  },
);

test.each([
  [
    'opens nothing if the member has opened another screen in the meantime',
    () => navigation.showModal(contactScreen),
    [],
  ],
  // The app learns that a screen has appeared only after the screen's animation has ended.
  [
    'opens its screen even if the settings were still sliding in',
    async () => NavigationService.setCurrentComponentId(navigation.tree().front ?? ''),
    [{ name: 'MySizeSettingsScreen' }],
  ],
])('a settings row that loads data before it opens a screen %s', async (_what, goOn, expected) => {
  let answer = (_types: object[]) => {};
  const fetchProductTypes = jest.fn(() => new Promise<object[]>((resolve) => (answer = resolve)));
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'a', guestMode: false });
  const mySize = { baseStore: { data: { features: [{ feature: 'my_size_enabled', enabled: true }] } } };
  await openSettings({ ...memberReduxState, ...mySize }, { replies: { product: { fetchProductTypes } } });
  VellsClient.getInstance().removeHybrisAuthInfo();
  NavigationService.setCurrentComponentId('profile');
  await pressRow('MySize');
  await act(async () => void (await goOn()));
  showModal.mockClear();
  await act(async () => answer([]));
  expect(fetchProductTypes).toHaveBeenCalledTimes(1);
  expect(listOpenedScreens()).toMatchObject(expected);
});

test('five quick taps on the version open the debugging helpers', async () => {
  await openSettings(guestReduxState);
  const tap = () => fireEvent.press(screen.getByText(/^Vell's Mobile App Version \d/));
  for (let taps = 0; taps < 4; taps += 1) await tap();
  expect(listOpenedScreens()).toEqual([]);
  await tap();
  expect(listOpenedScreens()).toMatchObject([{ name: 'DebuggingHelpersScreen' }]);
});

describe('the preferred store', () => {
  const austin = { storeId: '7', storeName: 'Austin', city: 'Austin', state: 'TX', isBopis: true };
  const home = { addresses: { data: { addresses: [{ line1: 'First' }, { line1: 'Home', defaultAddress: true }] } } };
  const pickup = { cart: { data: { entries: [{ deliveryMode: { code: 'pickup-in-store' } }] } } };

  async function start(state: object, replies: { preferred?: object; near?: object[] | Error; remove?: Error } = {}) {
    const { preferred = {}, near = [], remove } = replies;
    await openSettings(
      { ...memberReduxState, ...state },
      {
        platform: { geofencing: { permission: 'DENIED' } },
        replies: {
          shopTheStore: {
            fetchShopTheStorePreferredStore: () => preferred,
            updateShopTheStorePreferredStore: () => ({}),
            deleteShopTheStorePreferredStore: () => remove ?? {},
          },
          storeInfo: {
            fetchNearByStoresWithInventory: () => (near instanceof Error ? near : { storeStockData: near }),
          },
        } as never,
      },
    );
    await pressRow('PreferredPickupStore');
    await waitFor(() => expect(listOpenedScreens()).toHaveLength(1));
    return listOpenedScreens()[0] as Record<string, (...values: unknown[]) => Promise<void>>;
  }
  const last = () => listOpenedScreens().at(-1);

  test.each([
    ['the saved store', {}, { preferred: { storeId: '3' } }, { name: 'StoreDetailsScreen', storeRef: '3' }],
    [
      'a store near home',
      home,
      { near: [austin] },
      { name: 'StoreDetailsScreen', storeRef: '7', changeButtonTitle: 'CHANGE' },
    ],
    ['the screen without a store if there is none near home', home, {}, { name: 'NoSavedStoreScreen' }],
    ['the screen without a store if the member has no address', {}, { near: [austin] }, { name: 'NoSavedStoreScreen' }],
    [
      'the screen without a store if the search fails',
      home,
      { near: new Error('away') },
      { name: 'NoSavedStoreScreen' },
    ],
    [
      'an error message if the saved store cannot be loaded',
      {},
      { preferred: new Error('away') },
      { name: 'PopupScreen' },
    ],
  ])('the settings row opens %s', async (_what, state, replies, openedScreen) => {
    expect(await start(state, replies)).toMatchObject(openedScreen);
    if (state === home)
      expect(vellsDataSource.storeInfo.fetchNearByStoresWithInventory).toHaveBeenCalledWith(
        expect.objectContaining({ query: 'Home', radius: 50 }),
      );
  });

  test('a new store needs a confirmation if the bag contains pick-up products, and cancelling keeps the old store', async () => {
    const details = await start(pickup, { preferred: { storeId: '3' }, near: [austin] });
    await act(async () => details.onChangeStore?.());
    expect(last()).toMatchObject({ name: 'SelectStoreListScreen', selectedStoreId: '3', radius: 25 });
    await fireEvent.press(await screen.findByRole('radio', { name: /Austin/ }));
    await fireEvent.press(screen.getByTestId('SelectStore.ChangeToThisStoreButton.ID'));
    await waitFor(() => expect(last()).toMatchObject({ name: 'ChangeStoreInfoScreen', storeId: '7' }));
    await fireEvent.press(await screen.findByTestId('SelectYourStore.CancelStoreButton.ID'));
    await waitFor(() => expect(last()).toMatchObject({ name: 'StoreDetailsScreen', storeRef: '3' }), { timeout: 3000 });
    expect(screen.queryByTestId('SelectStore.ChangeToThisStoreButton.ID')).toBeNull();
    expect(vellsDataSource.shopTheStore.updateShopTheStorePreferredStore).not.toHaveBeenCalled();
  });

  test('if removing the store fails, the app does not show that the member has no store', async () => {
    const details = await start({}, { preferred: { storeId: '3' }, remove: new Error('refused') });
    await act(async () => details.onRemoveStore?.());
    const question = last() as unknown as typeof details;
    await act(async () => void question.onRemoveStore?.());
    await waitFor(() => expect(last()).toMatchObject({ name: 'PopupScreen' }), { timeout: 3000 });
    expect(listOpenedScreens().map(({ name }) => name)).not.toContain('NoSavedStoreScreen');
  });
});
