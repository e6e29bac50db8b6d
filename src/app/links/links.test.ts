import { VellsClient } from '@/core/client';
import { changeLanguage } from '@/core/language';
import { navShowModal } from '@/core/navigation';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { env, setEnvironment, webAddress } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { tr, trKeys } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { actionCreators, getState } from '@/store';
import { withStore } from '@/store/testing';
import { toAppLink } from '@/ui/links';
import { NotificationQueue } from '@/ui/toast';
import { isWebPage } from '@/ui/web/addresses';
import { getCurrentLaunch, resetLaunch } from '../launchState';
import { DeepLinking, goToDeferredDeeplink, handleDeepLink, QuickActionHelper, renewDeepLinking } from '.';

const { dispatch } = withStore();
fillRuntime({ handleDeepLink });

type ModalLayout = Parameters<typeof navigation.showModal>[0];
type OpenedScreen = { on?: string; name: string; props: Record<string, unknown> };

/** The screens that links have opened, and the tabs that they have selected. */
let openedScreens: OpenedScreen[] = [];
let selectedTabs: (string | undefined)[] = [];
let hasTabs = true;
let tabs: string[] = [];
let openModals: string[] = [];

function recordScreen(layout: ModalLayout, on?: string) {
  const { component } = 'stack' in layout ? (layout.stack.children[0] as { component: { name: string } }) : layout;
  const { navTransitionType: _how, ...props } = (component as { passProps?: Record<string, unknown> }).passProps ?? {};
  openedScreens.push({ ...(on && { on }), name: component.name, props });
  return Promise.resolve('Component1');
}

beforeEach(() => {
  openedScreens = [];
  selectedTabs = [];
  hasTabs = true;
  tabs = ['DiscoverScreen', 'HomeScreen', 'CartScreen', 'ProfileScreen'];
  openModals = [];
  jest.spyOn(navigation, 'tree').mockImplementation(() => ({
    root: {
      id: 'root',
      type: hasTabs ? 'BottomTabs' : 'Stack',
      children: tabs.map((name) => ({
        id: name,
        type: 'Stack',
        children: [{ id: name, type: 'Component', name, children: [] }],
      })),
    },
    modals: openModals.map((name) => ({
      id: name,
      type: 'Stack',
      children: [{ id: name, type: 'Component', name, children: [] }],
    })),
    overlays: [],
    front: openedScreens.at(-1)?.name,
  }));
  jest.spyOn(navigation, 'showModal').mockImplementation((layout) => recordScreen(layout));
  jest.spyOn(navigation, 'push').mockImplementation((on, layout) => recordScreen(layout, on));
  jest.spyOn(navigation, 'dismissAllModals').mockResolvedValue();
  jest.spyOn(navigation, 'popToRoot').mockImplementation(async (id) => id);
  jest
    .spyOn(navigation, 'mergeOptions')
    .mockImplementation((_id, { bottomTabs }) => void selectedTabs.push(bottomTabs?.currentTabId));
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
});

/** Waits until the app has handled an event. */
const waitForLinkHandling = () => new Promise((resolve) => setTimeout(resolve, 50));
const encodedPageUrl = encodeURIComponent('https://shop.localhost/a?b=c d');

describe('links that a guest opens', () => {
  test.each<[link: string, tab: string, opens: Partial<OpenedScreen> | undefined]>([
    ['/discover', 'DiscoverScreen', undefined],
    ['/shop', 'HomeScreen', undefined],
    ['/cart', 'CartScreen', undefined],
    [
      '/shop/product/P-1',
      'HomeScreen',
      { on: 'HomeScreen', name: 'ProductDisplayScreen', props: { productId: 'P-1' } },
    ],
    ['/shop/men/shirts/p/P%201', 'HomeScreen', { name: 'ProductDisplayScreen', props: { productId: 'P 1' } }],
    [
      '/shop/products/jeans?facets=red&facets=blue&headerTitle=New%20in',
      'HomeScreen',
      {
        name: 'ProductListScreen',
        props: { query: { currentPage: 0, categoryId: 'jeans', keyword: 'red,blue' }, headerTitle: 'New in' },
      },
    ],
    [
      '/shop/products/?facets=:relevance:color:Blue&headerTitle=Blue',
      'HomeScreen',
      {
        name: 'ProductListScreen',
        props: { query: { currentPage: 0, keyword: ':relevance:color:Blue' }, headerTitle: 'Blue' },
      },
    ],
    [
      '/shop/men/c/jeans',
      'HomeScreen',
      {
        name: 'ProductListScreen',
        props: { query: { currentPage: 0, categoryId: 'jeans', keyword: undefined }, headerTitle: '' },
      },
    ],
    [
      '/search?query=denim+shirt',
      'HomeScreen',
      {
        name: 'ProductListScreen',
        props: { query: { keyword: 'denim shirt', currentPage: 0 }, isSearchMode: true, headerTitle: 'Search' },
      },
    ],
    [
      `/webview/${encodedPageUrl}?fullscreen=true`,
      'DiscoverScreen',
      {
        name: 'WebViewScreen',
        props: { url: 'https://shop.localhost/a?b=c d', postOnLoad: undefined, isFullScreen: true },
      },
    ],
    ['/landingPage/summer', 'DiscoverScreen', { name: 'LandingPageScreen', props: { landingPageId: 'summer' } }],
    ['/contactUs?componentId=ProfileScreen', 'ProfileScreen', { name: 'ContactUsScreen', props: {} }],
    ['/pwreset', 'HomeScreen', { name: 'ForgotPWEmailScreen', props: { email: '' } }],
    ['/orderHistory', '', { name: 'LoginScreen' }],
    [`/webview/${encodedPageUrl}?postOnLoad=trackingId`, '', { name: 'LoginScreen' }],
  ])('the link %s opens the right screen in the right tab', async (path, tab, screen) => {
    await handleDeepLink(`vell://app${path}`);
    expect(selectedTabs).toEqual(tab ? [tab] : []);
    expect(openedScreens).toEqual(screen ? [expect.objectContaining(screen)] : []);
  });

  test.each([
    'vell://shop/cart',
    'vell://app',
    'vell://app/venmo/return',
    'vell://app/nowhere',
    `vell://app/webview/${encodeURIComponent('javascript:alert(1)')}`,
    `vell://app/webview/${encodeURIComponent('file:///etc/hosts')}?openExternal=both`,
  ])('the link %s opens nothing', async (link) => {
    await handleDeepLink(link);
    expect([selectedTabs, openedScreens]).toEqual([[], []]);
    expect(stage.calls('links', 'open')).toEqual([]);
  });

  test('a link to the bag opens the bag even if there is no bag tab', async () => {
    tabs = ['DiscoverScreen', 'ProfileScreen'];
    await handleDeepLink('vell://app/cart');
    expect(openedScreens).toMatchObject([{ name: 'CartScreen' }]);

    // A second bag over an order that is being placed could lead to a double order.
    openModals = ['Payment'];
    await handleDeepLink('vell://app/cart');
    expect(openedScreens).toHaveLength(1);
  });

  test.each([
    ['India', 'merak_local', 'en_IN', { name: 'WebViewScreen', props: { url: expect.stringMatching(/^http/) } }],
    ['Europe', 'vke_local', 'en_GB', { name: 'FindMyStoreScreen' }],
  ])('a link to the store finder opens the right page in %s', async (_where, edition, language, screen) => {
    const [current, locale] = [env, tr.currentLocale()];
    enterEnvironment(edition);
    changeLanguage(language);
    await handleDeepLink('vell://app/findAStore');
    setEnvironment(current);
    changeLanguage(locale);
    expect(openedScreens).toMatchObject([screen]);
  });

  test('if two links are opened at once, the guest ends up on the page of the second one', async () => {
    await Promise.all(['shop/product/P-1', 'contactUs'].map((path) => handleDeepLink(`vell://app/${path}`)));
    expect(openedScreens).toMatchObject([{ name: 'ContactUsScreen' }]);
  });

  test('a guest who opens several links for members is asked to sign in once, and then gets the page of the last link', async () => {
    for (const path of ['orderHistory', 'orderHistory', 'benefits']) await handleDeepLink(`vell://app/${path}`);
    expect(openedScreens).toMatchObject([{ name: 'LoginScreen' }]);
    const [login] = openedScreens as { props: { onLoggedIn?: () => Promise<void> } }[];
    actionCreators.user.forceUpdate(dispatch, { uid: member.username });
    await login?.props.onLoggedIn?.();
    actionCreators.user.forceUpdate(dispatch, { uid: undefined });
    expect(openedScreens).toMatchObject([{ name: 'LoginScreen' }, { name: 'BenefitsDetailsScreen' }]);
  });

  test('if guests may not browse, the intro screen opens once, and the sign-in leads to the page of the last link', async () => {
    actionCreators.devTools.addFeatureFlagOverride(dispatch, { feature: 'app_gated_checkout', enabled: false });
    for (const path of ['benefits', 'orderHistory']) await handleDeepLink(`vell://app/${path}`);
    actionCreators.devTools.removeFeatureFlagOverride(dispatch, 'app_gated_checkout');
    expect(openedScreens).toMatchObject([{ name: 'IntroScreen' }]);

    const onLaunch = jest.fn(async () => {});
    fillRuntime({ onLaunch });
    const [intro] = openedScreens as { props: { onLoggedIn?: () => Promise<void> } }[];
    await intro?.props.onLoggedIn?.();
    expect(onLaunch).toHaveBeenCalled();
    expect(getState().appGlobal.deferredDeepLink).toBe('vell://app/orderHistory');
    actionCreators.appGlobal.deferredDeepLink(dispatch, '');
  });

  test('a link can require that its page opens in the phone’s browser', async () => {
    await handleDeepLink(`vell://app/webview/${encodeURIComponent('https://shop.localhost/')}?openExternal=both`);
    expect(stage.calls('links', 'open')).toMatchObject([{ args: ['https://shop.localhost/'] }]);
    expect(openedScreens).toEqual([]);
  });
});

describe('links that arrive before the app is ready', () => {
  beforeEach(() => actionCreators.appGlobal.markAppAsReady(dispatch, false));

  test('a link to the bag waits for the tabs', async () => {
    await handleDeepLink('vell://app/cart');
    expect(getState().appGlobal.deferredDeepLink).toBe('/cart');
  });

  test('only the last link is kept, with the query parameters that its route needs', async () => {
    await handleDeepLink('vell://app/orderHistory');
    await handleDeepLink('vell://app/search?query=a%26b&other=1');
    expect(getState().appGlobal.deferredDeepLink).toBe('/search?query=a%26b');
    expect([selectedTabs, openedScreens]).toEqual([[], []]);

    actionCreators.appGlobal.markAppAsReady(dispatch, true);
    await goToDeferredDeeplink();
    await waitForLinkHandling();
    expect(openedScreens).toMatchObject([{ name: 'ProductListScreen', props: { query: { keyword: 'a&b' } } }]);
    expect(getState().appGlobal.deferredDeepLink).toBe('');
  });

  test('a promotion is applied only once, when the link is followed', async () => {
    const addVoucher = jest.spyOn(vellsDataSource.cart, 'addVoucher');
    await handleDeepLink('vell://app/applyPromo/SAVE20');
    expect(addVoucher).not.toHaveBeenCalled();
    actionCreators.appGlobal.markAppAsReady(dispatch, true);
    await goToDeferredDeeplink();
    await waitForLinkHandling();
    expect(addVoucher.mock.calls).toEqual([[{ voucherId: 'SAVE20' }]]);
  });

  test('a shopper who opens the bag while a promotion is applied stays there', async () => {
    actionCreators.appGlobal.markAppAsReady(dispatch, true);
    jest.spyOn(vellsDataSource.cart, 'addVoucher').mockImplementationOnce(async () => {
      await navShowModal({ name: 'CartScreen' });
      return undefined as never;
    });
    await handleDeepLink('vell://app/applyPromo/SAVE10');
    expect(openedScreens).toMatchObject([{ name: 'CartScreen' }]);
    expect(selectedTabs).toEqual([]);
  });

  test('a promotion link does not interrupt a payment', async () => {
    actionCreators.appGlobal.markAppAsReady(dispatch, true);
    openModals = ['PopupScreen'];
    await handleDeepLink('vell://app/applyPromo/SAVE10');
    expect(selectedTabs).toEqual([]);
  });

  test('if the bag does not qualify for a promotion, a message says so', async () => {
    actionCreators.appGlobal.markAppAsReady(dispatch, true);
    const enqueue = jest.spyOn(NotificationQueue.getInstance(), 'enqueue').mockClear();
    await handleDeepLink('vell://app/applyPromo/SAVE10');
    expect(enqueue.mock.calls).toMatchObject([[{ message: tr.string(trKeys.Error.PROMO_CART_NO_LONGER_QUALIFIES) }]]);
  });

  test('a link to reset the password opens over any screen, and its token is never recorded', async () => {
    hasTabs = false;
    const token = 'a+b/c==';
    await handleDeepLink(`vell://app/pwreset?token=${token}`);
    expect(openedScreens).toEqual([{ name: 'ForgotPWChangePasswordScreen', props: { email: '', token } }]);
    expect(selectedTabs).toEqual([]);

    await handleDeepLink(`vell://app/pwresett?token=${token}`);
    expect(stage.calls('crash', 'record')).not.toEqual([]);
    expect(JSON.stringify(stage.calls())).not.toContain('a+b');
  });
});

describe('links from outside the app', () => {
  const arrive = async (params: object) => {
    stage.emit('deepLinks', 'link', { params });
    await waitForLinkHandling();
  };

  test('the link that has started the app is followed once, even if the app gets it from several services', async () => {
    stage.scriptAnswer('marketing', 'initialLink', 'vell://app/landingPage/first');
    renewDeepLinking();
    await waitForLinkHandling();
    expect(openedScreens).toEqual([]);
    DeepLinking.getInstance();
    await waitForLinkHandling();
    await arrive({ '+non_branch_link': 'vell://app/landingPage/first' });
    renewDeepLinking();
    await waitForLinkHandling();
    expect(openedScreens).toMatchObject([{ props: { landingPageId: 'first' } }]);

    stage.emit('links', 'url', { url: 'vell://app/landingPage/second' });
    await waitForLinkHandling();
    expect(openedScreens).toHaveLength(2);
  });

  test.each<[what: string, params: object, names: string[]]>([
    ['a path', { '+clicked_branch_link': true, $deeplink_path: 'contactUs' }, ['ContactUsScreen']],
    [
      'a reset',
      { '+clicked_branch_link': true, $deeplink_path: '/pwreset', token: 'x=' },
      ['ForgotPWChangePasswordScreen'],
    ],
    ['no path', { '+clicked_branch_link': true }, []],
    ['a start without a link', {}, []],
  ])('the right screen opens, if any, after the deep-link service has sent %s', async (_what, params, names) => {
    await arrive(params);
    expect(openedScreens.map(({ name }) => name)).toEqual(names);
  });

  test.each([
    'https://example.com/',
    'https://example.com/pwreset',
    'vell://app/webview/https%3A%2F%2Fexample.com%2F',
    `${env.app.bundleIds.ios}://app/webview/https%3A%2F%2Fexample.com%2F`,
  ])('%s opens in the browser, without the token from the e-mail', async ($deeplink_path) => {
    const before = stage.calls('links', 'open').length;
    await arrive({ '+clicked_branch_link': true, $deeplink_path, token: 'secret' });
    stage.emit('links', 'url', { url: isWebPage($deeplink_path) ? toAppLink($deeplink_path) : $deeplink_path });
    await waitForLinkHandling();
    const left = stage.calls('links', 'open').slice(before);
    expect(left[0]).toMatchObject({ args: [expect.stringMatching(/^https:\/\/example\.com\//)] });
    expect(JSON.stringify(left)).not.toContain('secret');
    expect(openedScreens).toEqual([]);
  });

  test('a page of the shop opens in the app', async () => {
    stage.emit('links', 'url', { url: `vell://app/webview/${encodeURIComponent(env.app.webPages.mainSite)}` });
    await waitForLinkHandling();
    expect(openedScreens).toMatchObject([{ name: 'WebViewScreen', props: { url: env.app.webPages.mainSite } }]);
  });

  test('the web link in a password e-mail opens the page for the new password, with the token unchanged', async () => {
    const link = `${webAddress(env.app.branchio.linkDomain)}/?$desktop_url=https://shop.localhost/?resetPassword=true&$deeplink_path=vell://app/pwreset&token=a+b/c==`;
    for (const url of [link, link.replace('links', 'elsewhere')]) stage.emit('links', 'url', { url });
    await waitForLinkHandling();
    expect(openedScreens).toEqual([{ name: 'ForgotPWChangePasswordScreen', props: { email: '', token: 'a+b/c==' } }]);
    expect(JSON.stringify(stage.calls('analytics', 'track'))).toContain('Deep Link Opened');
    expect(JSON.stringify(stage.calls())).not.toContain('a+b');
  });

  test('web pages from e-mails open in the browser, other addresses do not open', async () => {
    const before = stage.calls('links', 'open').length;
    await arrive({ $3p: 'mail', $web_only: true, $original_url: 'https://shop.localhost/mail' });
    await arrive({ $3p: 'mail', $web_only: true, $original_url: 'tel:123' });
    expect(stage.calls('links', 'open').slice(before)).toMatchObject([{ args: ['https://shop.localhost/mail'] }]);
  });

  test('the shortcut that has started the app opens only once, and shortcuts used during a restart wait for its end', async () => {
    getCurrentLaunch().phase = 'done';
    stage.scriptNextAnswer('shortcuts', 'initial', { type: '.findastore' });
    QuickActionHelper.setInitialQuickAction();
    QuickActionHelper.registerQuickAction();
    QuickActionHelper.registerQuickAction();
    await waitForLinkHandling();
    stage.emit('shortcuts', 'press', { type: '.contact' });
    stage.emit('shortcuts', 'press', { type: '.unknown' });
    await waitForLinkHandling();
    expect(openedScreens.map(({ name }) => name)).toEqual(['SelectStoreScreen', 'WebViewScreen']);

    resetLaunch();
    stage.emit('shortcuts', 'press', { type: '.contact' });
    QuickActionHelper.registerQuickAction();
    await waitForLinkHandling();
    expect(openedScreens).toHaveLength(2);
    getCurrentLaunch().phase = 'done';
    QuickActionHelper.registerQuickAction();
    await waitForLinkHandling();
    expect(openedScreens).toHaveLength(3);
  });
});

test('a member is recognised before their data has loaded', async () => {
  await vellsDataSource.auth.login(member);
  expect(getState().user.data.uid).toBeUndefined();
  await handleDeepLink('vell://app/orderHistory/42');
  await handleDeepLink('vell://app/pwreset?token=x');
  await handleDeepLink('vell://app/login');
  expect(openedScreens).toMatchObject([
    { name: 'OrderHistoryScreen', props: { deeplink: { email: member.username, orderNumber: '42' } } },
    { name: 'ChangePasswordScreen', props: { isHybris: true, email: member.username } },
  ]);
});

test('a link is dropped if the shopper opens another screen while the member’s data is loading', async () => {
  await vellsDataSource.auth.login(member);
  actionCreators.user.forceUpdate(dispatch, { uid: undefined });
  jest.spyOn(vellsDataSource.user, 'fetchUser').mockImplementationOnce(async () => {
    await navShowModal({ name: 'CartScreen' });
    throw new Error('no answer');
  });
  await handleDeepLink('vell://app/orderHistory');
  expect(openedScreens).toMatchObject([{ name: 'CartScreen' }]);
});

test.each([
  ['token could not be renewed at the start', () => {}],
  [
    'record is out of reach',
    () => jest.spyOn(vellsDataSource.user, 'fetchUser').mockRejectedValueOnce(new Error('no answer')),
  ],
])('a member is not treated as a guest, although their %s', async (_what, fail) => {
  await vellsDataSource.auth.login(member);
  VellsClient.getInstance().removeHybrisAuthInfo();
  fail();
  await handleDeepLink('vell://app/orderHistory');
  expect(openedScreens).toMatchObject([{ name: 'OrderHistoryScreen' }]);
});
