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
import { getCurrentLaunch } from '../launchState';
import { isUpgradeRequired } from '../maintenance';
import { getMemberId } from '../member';
import { hasTab } from '../tabs';
import { type LinkValues, parseLink } from './link';
import { type Destination, findRoute, getDeferredPath, type Route } from './routes';

export const hasTabs = () => navigation.tree().root?.type === 'BottomTabs';

/** The last link that requires a sign-in from the guest, and whether the screen for that sign-in is still in front. */
let linkAfterSignIn = '';
let isAskingToSignIn = () => false;

/**
 * Shows the intro screen, so that the guest can sign in. The sign-in rebuilds the tabs, and only then is the link
 * followed.
 */
const showIntroScreen = () =>
  navShowModal({
    name: 'IntroScreen',
    passProps: {
      onLoggedIn() {
        actionCreators.appGlobal.deferredDeepLink(dispatch, linkAfterSignIn);
        return runtime.onLaunch();
      },
    },
    options: { animations: { showModal: { enabled: false } } },
  });

/**
 * Asks the guest to sign in, and then follows the link. If the guest opens another link for members meanwhile, the app
 * follows the newer link instead, without a second login screen.
 */
function askToSignIn(link: string) {
  linkAfterSignIn = link;
  if (isAskingToSignIn()) return;
  const signInPrompt = appGateIsCheckout()
    ? showLoginPopoverModal(true, undefined, true, () => handleDeepLink(linkAfterSignIn))
    : showIntroScreen();
  signInPrompt.catch(() => {});
  isAskingToSignIn = rememberScreen();
}

/** Resolves to true if the phone's browser has opened the page. */
async function openInBrowser({ url = '' }: LinkValues, { openExternal }: LinkValues) {
  if (openExternal !== 'both' && openExternal !== device.os) return false;
  const address = decodeURIComponent(url);
  if (!isWebPage(address) || !(await links.canOpen(address))) return false;
  await links.open(address);
  return true;
}

async function needsSignIn({ protectedRoute }: Route, query: LinkValues) {
  const isForMembers = typeof protectedRoute === 'function' ? protectedRoute(query) : protectedRoute;
  return Boolean(isForMembers) && !(await getMemberId());
}

async function navigate(
  rootId: string,
  { resetToRoot }: Route,
  destination: Destination | undefined,
  isLast: () => boolean,
) {
  // Without tabs, there is no tab to select, and the screen opens over the current one.
  if (hasTabs()) {
    navigation.mergeOptions(rootId, { bottomTabs: { currentTabId: rootId } });
    if (resetToRoot) {
      await navDismissAll();
      await navigation.popToRoot(rootId);
      if (!isLast()) return;
      // `navDismissAll` leaves a modal open that places or cancels an order, or that requires an update of the app.
      // Nothing may cover such a modal.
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

/**
 * If the shopper opens two links in a row, only the second one is followed. Otherwise the first one would close the
 * screen that the second one has opened.
 */
const trackLatestNavigation = createRaceGuard();

/** Opens the screen that an app link points to. Rejects if that fails. */
export async function handleDeepLink(link: string): Promise<void> {
  const { path, query } = parseLink(link) ?? {};
  if (!path || !query || isUpgradeRequired()) return;
  const { route, params } = findRoute(path) ?? {};
  if (!route || !params || route.isAllowed?.(params) === false) {
    createAndLogVellsError({ devNote: `(Non-blocking) No route matches url ${link}` });
    return;
  }
  if (await openInBrowser(params, query)) return;
  if (!route.isImmediate && !getState().appGlobal.isAppReady) {
    actionCreators.appGlobal.deferredDeepLink(dispatch, getDeferredPath(route, params, query));
    return;
  }
  const { isLatest } = trackLatestNavigation();
  const isWaiting = rememberScreen();
  if (hasTabs()) getCurrentLaunch().hasNavigated = true;
  if (await needsSignIn(route, query)) {
    if (isLatest()) askToSignIn(link);
    return;
  }
  await route.beforeNavTransitionStart?.(params);
  const destination = await route.setConditionalNavigations?.(params, query);
  // Drops the link if the shopper has opened another screen while the member's data was loaded or a promotion was
  // applied.
  if (!isWaiting()) return;
  // The promotion is applied, so the link has done its job. Opening a tab now would close the payment popup, and the
  // shopper would lose the card data entered there.
  if (route.beforeNavTransitionStart && navigation.tree().modals[0]?.children[0]?.name === 'PopupScreen') return;
  const { rootComponentId = '' } = route;
  const { componentId = hasTab(rootComponentId) ? rootComponentId : NavigationService.currentRootScreenName } = query;
  if (isLatest()) await navigate(componentId, route, destination, isLatest);
}

/** Follows the link that has waited for the app start, if there is one. */
export async function goToDeferredDeeplink(): Promise<void> {
  const { deferredDeepLink } = getState().appGlobal;
  if (!deferredDeepLink) return;
  const { currentComponentId, currentScreen } = NavigationService;
  if (['LoginScreen', 'CreateAccountScreen'].includes(currentScreen)) await navigation.dismissModal(currentComponentId);
  void openDeeplink(deferredDeepLink);
  actionCreators.appGlobal.deferredDeepLink(dispatch, '');
}
