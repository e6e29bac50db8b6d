import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen } from '@/app/testing';
import { BaseStore } from '@/core/baseStore';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { enterEnvironment } from '@/env/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { ApiRequestStatus, actionCreators } from '@/store';
import { memberDetailsActionCreators } from '@/store/slices/europe';
import { automation } from '@/ui/automation';
import { countNewBenefits } from '../benefits/benefit';

const appGlobal = { isAppReady: true };
const sam = { uid: 'sam@example.com', firstName: 'Sam', lastName: 'Rivera' };
const baseStore = { data: { features: [{ feature: 'app_bag_bottomnav', enabled: true }] } };
const createReduxState = (data: object) => ({ appGlobal, baseStore, user: { data, initialDataReady: true } });

const openProfile = (state: object) => renderScreen('ProfileScreen', {}, { state });
const getVisibleParts = () => ({
  headings: screen.queryAllByRole('heading').map(({ props }) => props['aria-label'] ?? props.accessibilityLabel),
  signIn: screen.queryByTestId('LoginScreen.LoginButton.ID') !== null,
  name: screen.queryByTestId('ProfileScreen.WithoutGoldloopHeaderContent.ID') && screen.queryByText(/Sam|sam@/),
});

test('a guest can sign in, join or open the settings', async () => {
  await openProfile(createReduxState({}));
  expect(getVisibleParts()).toEqual({ signIn: true, name: null, headings: ["YOUR VELL'S®"] });
  expect(screen.getByTestId('LoginScreen.JoinNowButton.ID')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: /settings/i }));
  expect(await screen.findByRole('heading', { name: 'ACCOUNT SETTINGS' })).toBeOnTheScreen();
  await waitFor(() =>
    expect(stage.calls('analytics', 'screen').map(({ args }) => args[0])).toContain('account/SettingsScreen'),
  );
});

test.each([
  ['with both names', sam, 'Sam Rivera'],
  ['without a last name', { ...sam, lastName: undefined }, 'Sam'],
  ['without a name', { uid: sam.uid, lastName: 'Rivera' }, 'sam@example.com'],
])('the profile shows the name of a member %s', async (_who, data, name) => {
  await openProfile(createReduxState(data));
  expect(screen.getByText(name)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'settings' })).toBeOnTheScreen();
  expect(getVisibleParts()).toMatchObject({ signIn: false, headings: ["YOUR VELL'S®"] });
});

test('the profile shows no login form while the member data is loading, and only one header afterwards', async () => {
  const store = await openProfile({ appGlobal, baseStore });
  const { fetchUser } = actionCreators.user;
  await act(async () => fetchUser.start(store.dispatch));
  expect(getVisibleParts()).toMatchObject({ signIn: false, name: null });
  await act(async () => fetchUser.done(store.dispatch, sam));
  expect(screen.getByText('Sam Rivera')).toBeOnTheScreen();
  expect(screen.getAllByTestId(automation.id.NavigationBar.Title)).toHaveLength(1);
});

test('if the member data cannot be loaded, the profile shows the error and a retry', async () => {
  const store = await openProfile({ appGlobal, baseStore });
  await act(async () => actionCreators.user.fetchUser.fail(store.dispatch, { uiMessage: 'Our shop is resting.' }));
  expect(screen.getByText('Our shop is resting.')).toBeOnTheScreen();
  expect(getVisibleParts().signIn).toBe(false);
  await fireEvent.press(screen.getByRole('button', { name: /try again/i }));
  expect(runtime.onResume).toHaveBeenCalledTimes(1);
});

test('coins that could not be loaded are not shown as 0', async () => {
  enterEnvironment('vke_local');
  const memberDetails = { requests: { fetchMemberDetails: { status: ApiRequestStatus.Error } } };
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'a', guestMode: false });
  const store = await openProfile({ ...createReduxState(sam), memberDetails });
  expect(screen.queryByTestId(automation.id.ProfileScreen.NumberOfCoins)).toBeNull();
  expect(screen.getByRole('button', { name: /try again/i })).toBeOnTheScreen();
  await act(async () => memberDetailsActionCreators.fetchMemberDetails.done(store.dispatch, { totalPoints: 120 }));
  expect(screen.getByText('120 COINS')).toBeOnTheScreen();
  BaseStore.setBaseStore(undefined);
});

test('a spinner takes the place of the latest order only during the first load', async () => {
  enterEnvironment('vke_local');
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  const replies = { order: { fetchOrderHistory: () => new Promise(() => {}) } } as never;
  const waits = async (orderHistory: object) => {
    await renderScreen('ProfileScreen', {}, { state: { ...createReduxState(sam), orderHistory }, replies });
    return screen.queryAllByRole('progressbar').length;
  };
  const unknown = await waits({});
  expect(await waits({ data: { orders: [] } })).toBe(unknown - 1);
  BaseStore.setBaseStore(undefined);
});

test('after an order, the profile shows that order and the new number of coins', async () => {
  enterEnvironment('vke_local');
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  const order = { orderId: '7', guid: '7', channel: 'Online', purchaseDate: '2027-01-02' };
  const fetchOrderHistory = jest.fn(() => ({ orders: [] as object[] }));
  const replies = {
    order: { fetchOrderHistory },
    member: { fetchMemberDetailsApiFactory: { totalPoints: 540 } },
  } as never;
  const cart = { data: { guid: 'bag' } };
  const store = await renderScreen('ProfileScreen', {}, { state: { ...createReduxState(sam), cart }, replies });
  const confirmation = await act(() => navShowModal({ name: 'WebViewScreen' }));
  await act(async () => actionCreators.cart.init(store.dispatch));
  // The profile loads the order history again only when the member returns to it.
  expect(fetchOrderHistory).toHaveBeenCalledTimes(1);
  fetchOrderHistory.mockReturnValue({ orders: [order] });
  await act(() => navigation.dismissModal(confirmation));
  expect(await screen.findByText(/#7/)).toBeOnTheScreen();
  expect(await screen.findByText('540 COINS')).toBeOnTheScreen();
  BaseStore.setBaseStore(undefined);
});

test('the member card shows the member’s name before the member’s number is loaded', async () => {
  enterEnvironment('vke_local');
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  const state = { ...createReduxState(sam), baseStore: { data: { loyaltyConsumerId: 'CRM_ID' } } };
  await renderScreen('MemberIDScreen', {}, { state });
  expect(screen.getByRole('img', { name: 'Sam Rivera' })).toBeOnTheScreen();
  BaseStore.setBaseStore(undefined);
});

test('the member card never shows the code of the previous member', async () => {
  enterEnvironment('vke_local');
  BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
  const postQRCodeApiFactory = jest.fn().mockResolvedValueOnce({ response: { [sam.uid]: 'SAMS-CODE' } });
  postQRCodeApiFactory.mockReturnValue(new Promise(() => {}));
  const state = { ...createReduxState(sam), baseStore: { data: { loyaltyConsumerId: 'EMAIL' } } };
  const store = await renderScreen(
    'MemberIDScreen',
    {},
    { state, replies: { profile: { postQRCodeApiFactory } } as never },
  );
  const getDrawing = () => JSON.stringify(screen.toJSON());
  await waitFor(() => expect(getDrawing()).toContain('SAMS-CODE'));
  await act(async () => actionCreators.user.fetchUser.done(store.dispatch, { uid: 'ella@example.com' }));
  BaseStore.setBaseStore(undefined);
  expect(getDrawing()).toContain('ella@example.com');
  expect(getDrawing()).not.toContain('SAMS-CODE');
});

test.each([
  ['MemberIDScreen', {}],
  ['RedeemVoucherScreen', { voucher: { xstorePromoId: 'COINS5' } }],
])('in countries without a member code, the card on %s shows the member’s number', async (name, props) => {
  enterEnvironment('vke_local');
  await renderScreen(name, props, { state: createReduxState({ ...sam, loyaltyID: '70000047' }) });
  expect(screen.getByRole('img', { name: 'ID: 70000047' })).toBeOnTheScreen();
});

test('the member card offers the vouchers that the member can buy with coins, even if the first request for them has failed', async () => {
  enterEnvironment('vke_local');
  const pointConversion = { pointsValue: 250, monetaryValue: 5 };
  const FetchGoldLoopVoucherList = jest
    .fn()
    .mockRejectedValueOnce(createAndLogVellsError({ errorType: 'NetworkError' }))
    .mockResolvedValue([{ id: 'five', pointConversion }]);
  const replies = {
    loyalty: { FetchGoldLoopVoucherList },
    member: { fetchMemberDetailsApiFactory: { totalPoints: 710 } },
  } as never;
  await renderScreen('MemberIDScreen', {}, { state: createReduxState(sam), replies });
  await fireEvent.press(await screen.findByRole('button', { name: /try again/i }));
  await waitFor(() => expect(screen.getByRole('link', { name: /250/ })).toBeEnabled());
});

test.each([
  ['the shop', 'vell://app/shop', 'handleDeepLink'],
  ['a web page', 'https://vell.example/', 'WebViewScreen'],
])('a benefit without a message opens %s', async (_where, link_url, opened) => {
  enterEnvironment('vka_local');
  const bannerContent = { title: 'Early access', image: { url: 'a.jpg' }, cta_links: [{ link_url }] };
  const benefits = { benefits: [{ bannerContent, benefitDetails: { benefitId: 'B1' } }] } as never;
  await renderScreen('BenefitsDetailsScreen', {}, { state: { user: { data: sam, benefits } } });
  const showModal = jest.spyOn(navigation, 'showModal');
  await fireEvent.press(screen.getByRole('link', { name: /Early access/ }));
  const links = jest.mocked(runtime.handleDeepLink).mock.calls.map(() => 'handleDeepLink');
  expect([...links, ...getOpenedScreens(showModal).map(({ name }) => name)]).toEqual([opened]);
});

const createBenefit = (image: object, benefitId = 'B1') => ({ bannerContent: image, benefitDetails: { benefitId } });

test.each([
  [
    'without a picture a benefit does not count',
    [createBenefit({ image: { url: 'a.jpg' } }), createBenefit({ image: { url: '' } })],
    1,
  ],
  [
    'both kinds of pictures count',
    [createBenefit({ image: { url: 'a.jpg' } }), createBenefit({ image_aem: { imageBaseUrl: 'b' } })],
    2,
  ],
  ['without an id or any data a benefit does not count', [createBenefit({ image: { url: 'a.jpg' } }, ''), {}], 0],
])('new benefits: %s', (_what, benefits, count) => expect(countNewBenefits(benefits)).toBe(count));

test.each([
  ['GB', '£'],
  ['CH', 'EURO'],
])('Europe: the benefits page for %s says how many coins each %s earns', async (isocode, currency) => {
  enterEnvironment('vke_local');
  const shop = { country: { isocode }, defaultCurrency: { isocode: 'CHF', name: 'Swiss Franc' } };
  await renderScreen('GoldLoopBenefitsScreen', {}, { state: { baseStore: { data: shop } } as never });
  expect(await screen.findByText(`EARN 10 COINS PER ${currency} SPENT`)).toBeOnTheScreen();
});
