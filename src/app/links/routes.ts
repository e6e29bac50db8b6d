import { VellsClient } from '@/core/client';
import type { ScreenLayout } from '@/core/navigation';
import { showJoinNowPopoverModal, showLoginPopoverModal } from '@/data/loginModal';
import { isMerak, isVka, isVke } from '@/env';
import { type TextKey, tr, trKeys } from '@/i18n';
import { links } from '@/platform/links';
import { getState } from '@/store';
import { getWebViewProps, Links } from '@/ui/links';
import { showErrorPopup } from '@/ui/popups';
import { isWebPage } from '@/ui/web/addresses';
import { getMemberId } from '../member';
import { hasTab, rootComponentIds } from '../tabs';
import { fillPath, type LinkValues, matchPath } from './link';
import { applyPromo } from './promotion';

/** The screen that a link opens: pushed onto its tab, or shown as a modal. */
export type Destination = { push: ScreenLayout } | { showModal: ScreenLayout };

export type Route = {
  /** Patterns for the path. A segment is either a parameter, such as `:productId`, or a regular expression. */
  patterns: [string, ...string[]];
  /** The tab that the link selects. Without it, the shopper stays on the current tab. */
  rootComponentId?: string;
  /** Closes all open screens first, so that "back" leads to the first page of the tab. */
  resetToRoot: boolean;
  /** True if the link is followed even while the app is starting. All other links wait until the app has started. */
  isImmediate?: boolean;
  /** The query parameters that are kept while the link waits for the app start. */
  keepsQuery?: string[];
  /** Only members may open the link: always, or if the function returns true for its query. */
  protectedRoute?: true | ((query: LinkValues) => boolean);
  isAllowed?: (params: LinkValues) => boolean;
  beforeNavTransitionStart?: (params: LinkValues) => Promise<unknown>;
  setConditionalNavigations?: (
    params: LinkValues,
    query: LinkValues,
  ) => Destination | undefined | Promise<Destination | undefined>;
};

const { discover, home, bag, profile, favorites } = rootComponentIds;
const createPushedScreen = (name: string, passProps?: object): Destination => ({ push: { name, passProps } });
const createModalScreen = (name: string, passProps?: object): Destination => ({ showModal: { name, passProps } });
const createTabRoute = (pattern: string, rootComponentId: string): Route => ({
  patterns: [pattern],
  rootComponentId,
  resetToRoot: true,
});

const findMyStore = (title: TextKey) => createModalScreen('FindMyStoreScreen', { headerTitle: tr.string(title) });

async function choosePasswordScreen(token: string | undefined) {
  // A member with a token from a password e-mail has forgotten the password. Without a session, `getMemberId` could
  // open the login screen, where this member is stuck. So with a token, it is only called if there is a session.
  const email = (!token || VellsClient.getInstance().hasHybrisAuthInfo()) && (await getMemberId());
  if (email) return createModalScreen('ChangePasswordScreen', { isHybris: true, email });
  if (token) return createModalScreen('ForgotPWChangePasswordScreen', { email: '', token });
  return createModalScreen('ForgotPWEmailScreen', { email: '' });
}

/**
 * Opens the login or registration screen, but only for guests. Does not wait until the screen is closed, because the
 * link only has to open it.
 */
async function showOnlyToGuests(show: () => Promise<unknown>) {
  if (!(await getMemberId())) show().catch(() => {});
  return undefined;
}

/** The routes of all links. The first one that matches the path is used. */
export const routes: readonly Route[] = [
  createTabRoute('/discover', discover),
  createTabRoute('/shop', home),
  createTabRoute('/profile', profile),
  {
    ...createTabRoute('/benefits', profile),
    protectedRoute: true,
    setConditionalNavigations: () =>
      createPushedScreen('BenefitsDetailsScreen', { headerTitle: tr.string(trKeys.BENEFITS.YOUR_GOLD_LOOP_BENEFITS) }),
  },
  createTabRoute('/favorites', favorites),
  {
    patterns: ['/shop/product/:productId', '/shop/.*/p/:productId'],
    rootComponentId: home,
    resetToRoot: true,
    setConditionalNavigations: ({ productId }) => createPushedScreen('ProductDisplayScreen', { productId }),
  },
  {
    patterns: ['/shop/products/:categoryId', '/shop/products/?', '/shop/.*/c/:categoryId'],
    rootComponentId: home,
    resetToRoot: true,
    keepsQuery: ['facets', 'headerTitle'],
    setConditionalNavigations: ({ categoryId }, { facets: keyword, headerTitle = '' }) =>
      createPushedScreen('ProductListScreen', { query: { currentPage: 0, categoryId, keyword }, headerTitle }),
  },
  {
    ...createTabRoute('/applyPromo/:promoCode', home),
    beforeNavTransitionStart: ({ promoCode = '' }) => applyPromo(promoCode),
  },
  {
    patterns: ['/webview/:url'],
    rootComponentId: discover,
    resetToRoot: false,
    keepsQuery: ['postOnLoad', 'fullscreen'],
    protectedRoute: ({ postOnLoad = '' }) => postOnLoad.includes('trackingId'),
    // Anyone can send a link, so it must not run a script or read a file.
    isAllowed: ({ url = '' }) => isWebPage(url),
    setConditionalNavigations: ({ url }, { postOnLoad, fullscreen = 'false' }) =>
      createModalScreen('WebViewScreen', { url, postOnLoad, isFullScreen: fullscreen !== 'false' }),
  },
  {
    patterns: ['/findMyStore', '/nearbyLocations'],
    rootComponentId: profile,
    resetToRoot: true,
    protectedRoute: true,
    setConditionalNavigations: () => {
      const { FIND_MY_STORE, VIEW_ALL_LOCATIONS } = trKeys.FindMyStore;
      return findMyStore(isMerak ? FIND_MY_STORE : VIEW_ALL_LOCATIONS);
    },
  },
  {
    ...createTabRoute('/cart', bag),
    // Without a bag tab, the bag opens as a modal.
    setConditionalNavigations: () => (hasTab(bag) ? undefined : createModalScreen('CartScreen')),
  },
  {
    ...createTabRoute('/pwreset', home),
    isImmediate: true,
    setConditionalNavigations: (_params, { token }) => choosePasswordScreen(token),
  },
  {
    ...createTabRoute('/orderHistory', profile),
    protectedRoute: true,
    setConditionalNavigations: () => createModalScreen('OrderHistoryScreen'),
  },
  {
    ...createTabRoute('/orderHistory/:orderNumber', profile),
    protectedRoute: true,
    setConditionalNavigations: ({ orderNumber }) => {
      const { country, uid: email } = getState().user.data;
      return createModalScreen('OrderHistoryScreen', { deeplink: { country, email, orderNumber } });
    },
  },
  {
    ...createTabRoute('/appsettings', discover),
    isImmediate: true,
    beforeNavTransitionStart: () => links.openAppSettings().catch(showErrorPopup),
  },
  {
    ...createTabRoute('/findAStore', discover),
    setConditionalNavigations: () => {
      // India's stores are listed on the shop's web pages.
      if (isMerak) return createModalScreen('WebViewScreen', getWebViewProps(Links.FIND_STORES));
      const headerTitleScreen = trKeys.HOME_ACTIONS.FIND_A_STORE;
      // Europe has no pickup in stores, so the store finder opens instead of the search for pickup stores.
      if (isVke) return findMyStore(headerTitleScreen);
      return createModalScreen('SelectStoreScreen', { dismissModal: true, isExchangeReturns: true, headerTitleScreen });
    },
  },
  {
    ...createTabRoute('/landingPage/:landingPageId', discover),
    setConditionalNavigations: ({ landingPageId }) => createModalScreen('LandingPageScreen', { landingPageId }),
  },
  { ...createTabRoute('/contactUs', discover), setConditionalNavigations: () => createModalScreen('ContactUsScreen') },
  {
    ...createTabRoute('/search', home),
    keepsQuery: ['query'],
    setConditionalNavigations: (_params, { query: text }) =>
      createPushedScreen('ProductListScreen', {
        // Without a search text, the link opens the empty search.
        ...(text && { query: { keyword: text, currentPage: 0 } }),
        isSearchMode: true,
        headerTitle: tr.string(trKeys.Search.SEARCH),
      }),
  },
  {
    ...createTabRoute('/gift-card', profile),
    // Only the Americas edition sells gift cards in the app and can show their balance.
    setConditionalNavigations: () => (isVka ? createModalScreen('GiftCardsScreen') : undefined),
  },
  {
    ...createTabRoute('/upcomingDrops', discover),
    setConditionalNavigations: () => createPushedScreen('UpcomingDropsScreen'),
  },
  {
    patterns: ['/login'],
    resetToRoot: false,
    setConditionalNavigations: () => showOnlyToGuests(() => showLoginPopoverModal(true, undefined, true)),
  },
  {
    patterns: ['/signup'],
    resetToRoot: false,
    setConditionalNavigations: () => showOnlyToGuests(() => showJoinNowPopoverModal()),
  },
  {
    ...createTabRoute('/benefit/:benefit_name', profile),
    protectedRoute: true,
    setConditionalNavigations: ({ benefit_name }) =>
      createModalScreen('BenefitsDetailsScreen', { deeplink: { benefit_name } }),
  },
];

export function findRoute(path: string): { route: Route; params: LinkValues } | undefined {
  for (const route of routes) {
    for (const pattern of route.patterns) {
      const params = matchPath(pattern, path);
      if (params) return { route, params };
    }
  }
  return undefined;
}

/** Returns the path of a link that must wait until the app is ready, with the query parameters that the route needs. */
export function getDeferredPath({ patterns, keepsQuery = [] }: Route, params: LinkValues, query: LinkValues): string {
  const queryParts = keepsQuery.flatMap((name) => (query[name] ? [`${name}=${encodeURIComponent(query[name])}`] : []));
  return fillPath(patterns[0], params) + (queryParts.length ? `?${queryParts.join('&')}` : '');
}
