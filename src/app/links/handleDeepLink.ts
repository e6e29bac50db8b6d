import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { NavigationService, navDismissAll, navPush, navShowModal, rememberScreen } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { createRaceGuard } from '@/core/waiting';
import { showLoginPopoverModal } from '@/data/loginModal';
import { device } from '@/platform/device';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import { actionCreators, getState } from '@/store';
import { openDeeplink } from '@/ui/links';
import { isWebPage } from '@/ui/web/addresses';
import { dispatch } from '../dispatch';
import { currentLaunch } from '../launchState';
import { isTooOld } from '../maintenance';
import { getMemberId } from '../member';
import { hasTab } from '../tabs';
import { parseLink, type Values } from './link';
import { type Destination, deferredPathOf, findRoute, type Route } from './routes';

export const hasTabs = () => navigation.tree().root?.type === 'BottomTabs';

/** Where a guest wants to go who is asked to sign in, and whether he still reads that page. */
let wanted = '';
let isAsked = () => false;

/** Whoever signs in there gets new tabs, for which the link waits. */
const showIntroScreen = () =>
  navShowModal({
    name: 'IntroScreen',
    passProps: {
      onLoggedIn() {
        actionCreators.appGlobal.deferredDeepLink(dispatch, wanted);
        return runtime.onLaunch();
      },
    },
    options: { animations: { showModal: { enabled: false } } },
  });

/** The same link goes on after a sign-in. Who follows another one meanwhile is asked once, and led there. */
function askToSignIn(link: string) {
  wanted = link;
  if (isAsked()) return;
  const shown = appGateIsCheckout()
    ? showLoginPopoverModal(true, undefined, true, () => handleDeepLink(wanted))
    : showIntroScreen();
  shown.catch(() => {});
  isAsked = rememberScreen();
}

/** True when the phone's browser has taken the page. */
async function openOutside({ url = '' }: Values, { openExternal }: Values) {
  if (openExternal !== 'both' && openExternal !== device.os) return false;
  const address = decodeURIComponent(url);
  if (!isWebPage(address) || !(await links.canOpen(address))) return false;
  await links.open(address);
  return true;
}

async function isRefused({ protectedRoute }: Route, query: Values) {
  const isForMembers = typeof protectedRoute === 'function' ? protectedRoute(query) : protectedRoute;
  return Boolean(isForMembers) && !(await getMemberId());
}

async function navigate(
  rootId: string,
  { resetToRoot }: Route,
  destination: Destination | undefined,
  isLast: () => boolean,
) {
  // Before the tabs are there, a screen still opens over what is.
  if (hasTabs()) {
    navigation.mergeOptions(rootId, { bottomTabs: { currentTabId: rootId } });
    if (resetToRoot) {
      await navDismissAll();
      await navigation.popToRoot(rootId);
      if (!isLast()) return;
      // What has stayed open must not be covered: an order is being placed there.
      if (destination && 'showModal' in destination && navigation.tree().modals.length) return;
    }
  }
  if (!destination) return;
  if ('showModal' in destination) {
    await navShowModal(destination.showModal);
  } else {
    await navPush(rootId, destination.push);
    if (isLast()) await navDismissAll();
  }
}

/** Of two links in a row the later one counts: the way of the first would close what the second has opened. */
const ways = createRaceGuard();

/** Leads to where a link of the app points. Rejects when the way there fails. */
export async function handleDeepLink(link: string): Promise<void> {
  const { path, query } = parseLink(link) ?? {};
  if (!path || !query || isTooOld()) return;
  const { route, params } = findRoute(path) ?? {};
  if (!route || !params || route.isAllowed?.(params) === false) {
    createAndLogVellsError({ devNote: `(Non-blocking) No route matches url ${link}` });
    return;
  }
  if (await openOutside(params, query)) return;
  if (!route.isImmediate && !getState().appGlobal.isAppReady) {
    actionCreators.appGlobal.deferredDeepLink(dispatch, deferredPathOf(route, params, query));
    return;
  }
  const { isLast } = ways();
  const isWaiting = rememberScreen();
  if (hasTabs()) currentLaunch().hasArrived = true;
  if (await isRefused(route, query)) {
    if (isLast()) askToSignIn(link);
    return;
  }
  await route.beforeNavTransitionStart?.(params);
  const destination = await route.setConditionalNavigations?.(params, query);
  // Whoever has begun something else while his record was read or a promotion applied has left the link behind.
  if (!isWaiting()) return;
  // It has done its work. Who adds a promotion to the bag that he is paying would lose the card that he has typed.
  if (route.beforeNavTransitionStart && navigation.tree().modals[0]?.children[0]?.name === 'PopupScreen') return;
  const { rootComponentId = '' } = route;
  const { componentId = hasTab(rootComponentId) ? rootComponentId : NavigationService.currentRootScreenName } = query;
  if (isLast()) await navigate(componentId, route, destination, isLast);
}

/** Follows the link that has waited for the app, if there is one. */
export async function goToDeferredDeeplink(): Promise<void> {
  const { deferredDeepLink } = getState().appGlobal;
  if (!deferredDeepLink) return;
  const { currentComponentId, currentScreen } = NavigationService;
  if (['LoginScreen', 'CreateAccountScreen'].includes(currentScreen)) await navigation.dismissModal(currentComponentId);
  void openDeeplink(deferredDeepLink);
  actionCreators.appGlobal.deferredDeepLink(dispatch, '');
}
