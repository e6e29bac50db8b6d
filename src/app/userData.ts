import once from 'lodash/once';
import { identifyOnUserFetch } from '@/core/analytics';
import { setGlassboxUserInfo } from '@/core/analytics/replay';
import { isCommerceEnabled, isLoyaltyEnabled } from '@/core/appType';
import { VellsClient } from '@/core/client';
import { countryZoneToIso } from '@/core/countries';
import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout, favoritesEnabled, isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { interruptWhenAllowed, mayInterrupt } from '@/core/interruptions';
import { navShowModal, waitForModalToClose } from '@/core/navigation';
import { checkPermissionStatus } from '@/core/permissions';
import { rememberPerson } from '@/core/person';
import { identifyRadarUser } from '@/core/tracking';
import { isGuest } from '@/data/session';
import { edition, getRegionSpecificData, isMerak, isVke } from '@/env';
import { fetchL1CategoryCarousels } from '@/features/discover/shop/l1Carousels';
import { device } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import type { User } from '@/records/user';
import { actionCreators, chainActionCreators, getState } from '@/store';
import { identifyBrazeUser } from '@/store/marketing';
import { dispatch } from './dispatch';
import { getCurrentLaunch } from './launchState';
import { QuickActionHelper } from './links';
import { pushNotifications } from './notifications';
import { checkOnboardingStatus } from './onboarding';
import { hardRestart } from './restart';
import { rootComponentIds, setActiveTab } from './tabs';

/** Only logs the error, because each screen shows by itself which data is missing. */
const catchFetchPromise = (error: unknown) => {
  createAndLogVellsError({ devNote: '(Non-blocking) Initial api data fetching error', error });
};
const waitAndLogFailures = (fetches: Promise<unknown>[]) =>
  Promise.all(fetches.map((fetch) => fetch.catch(catchFetchPromise)));

const startContentFetches = (): Promise<unknown>[] => {
  const { cms } = chainActionCreators();
  return [cms.fetchDiscover(dispatch), cms.fetchElevatedPlp(dispatch), fetchL1CategoryCarousels(dispatch)];
};

function startAmericanFetches(customerId: string, uid: string): Promise<unknown>[] {
  const { notify, onboarding, user } = chainActionCreators();
  const hasProgramme = VellsClient.getInstance().getLoyaltySystem() !== 'NOT_APPLICABLE';
  return [
    ...(hasProgramme ? [onboarding.fetchOnboarding(customerId, dispatch)] : []),
    user.getUserEmailSettingsOptInStatus(dispatch, customerId),
    notify.fetchNotify(dispatch, uid),
  ];
}

async function fetchLoyaltyData() {
  if (!isLoyaltyEnabled() || !isGoldLoopGlobal()) return;
  const { loyalty, memberDetails } = chainActionCreators();
  await Promise.all([
    loyalty.fetchGoldLoopTransactions(dispatch, ''),
    memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }),
  ]);
}

function startEuropeanFetches(customerId: string, uid: string): Promise<unknown>[] {
  const { notify, user } = chainActionCreators();
  return [
    fetchLoyaltyData(),
    user.getUserEmailSettingsOptInStatus(dispatch, customerId),
    notify.fetchNotify(dispatch, uid),
  ];
}

const startIndianFetches = (): Promise<unknown>[] => [chainActionCreators().adyen.fetchAdyenAPIKey(dispatch)];

const regionalPromises = (customerId = '', uid = '') =>
  getRegionSpecificData(startAmericanFetches, startEuropeanFetches, startIndianFetches)(customerId, uid);

function getUserCountry({ country, loyaltyProfile }: User) {
  const zone = isLoyaltyEnabled() && !isGoldLoopGlobal() ? loyaltyProfile?.LoyaltyZoneCode : undefined;
  return countryZoneToIso(zone) ?? country?.isocode ?? device.country() ?? edition().getDefaultCountry;
}

const isShopLoaded = () => Object.keys(getState().baseStore.data).length > 0;

let hasRestarted = false;

/**
 * If the app start could not load the shop, loads the shop of the member's country. Resolves to true if the app now
 * restarts in that country.
 */
async function failSafeBaseStoreToUserCountry(user: User) {
  if (isShopLoaded()) return false;
  await chainActionCreators().baseStore.fetchBaseStore(dispatch, getUserCountry(user));
  // The restart fetches the base store again. If that fails too, the app keeps the base store fetched here and does not
  // restart a second time.
  if (isMerak || hasRestarted) return false;
  hasRestarted = true;
  const isRestartingNow = mayInterrupt();
  interruptWhenAllowed(() => hardRestart(true).catch(ignore));
  return isRestartingNow;
}

/** Resolves when a new European member has answered the optional registration questions, or has closed them. */
const askRegistrationQuestions = () =>
  new Promise<void>((resolve) => {
    const name = 'OptionalRegistrationScreenVKE';
    waitForModalToClose(name).then(resolve);
    navShowModal({ name, passProps: { onFinishQuiz: resolve } }).then(
      () => actionCreators.appGlobal.firstTimeUser(dispatch, false),
      // If the questions cannot be shown, there is no answer to wait for.
      () => resolve(),
    );
  });

async function fetchUser(recalculateCart: boolean, fetchContent: () => unknown): Promise<User | undefined> {
  const { cart, favorites, user: account } = chainActionCreators();
  const user = await account.fetchUser(dispatch);
  identifyBrazeUser(user).catch(ignore);
  setGlassboxUserInfo();
  identifyOnUserFetch(user).catch(ignore);
  if (await failSafeBaseStoreToUserCountry(user)) return undefined;

  fetchContent();
  waitAndLogFailures(regionalPromises(user.customerId, user.uid));
  if (recalculateCart) await waitAndLogFailures([cart.fetchCart(dispatch, { recalculateCart })]);
  else if (isCommerceEnabled()) waitAndLogFailures([cart.fetchCart(dispatch)]);
  if (favoritesEnabled() || isMerak) waitAndLogFailures([favorites.fetchFavorites(dispatch)]);

  if (isVke && isGoldLoopGlobal() && getState().appGlobal.isUserFirstTime) await askRegistrationQuestions();
  return user;
}

/**
 * Loads the member's data and the country's content. The content does not depend on the member, so it is loaded at once
 * if the shop is known.
 */
async function fetchMemberData(recalculateCart: boolean): Promise<User | undefined> {
  const fetchContent = once(() => waitAndLogFailures(startContentFetches()));
  if (isShopLoaded()) fetchContent();
  return fetchUser(recalculateCart, fetchContent).catch((error) => {
    fetchContent();
    throw error;
  });
}

async function fetchGuestData(): Promise<undefined> {
  const { cart, favorites } = chainActionCreators();
  identifyBrazeUser().catch(ignore);
  const fetches = [...startContentFetches(), favorites.fetchFavorites(dispatch)];
  if (isCommerceEnabled()) fetches.push(cart.fetchCart(dispatch));
  setGlassboxUserInfo();
  await waitAndLogFailures(fetches);
}

/**
 * Takes the member from the first tab to the shop tab. Does so once per app start, and only if the member has not
 * opened another page.
 */
function openShopTabOnce() {
  const launch = getCurrentLaunch();
  if (launch.hasNavigated) return;
  launch.hasNavigated = true;
  if (navigation.tree().front === rootComponentIds.discover) setActiveTab('COMMERCE', rootComponentIds.home);
}

/**
 * Loads the data of the member or guest whenever the app becomes usable: after an app start, a sign-in or a return to
 * the app. Resolves to the member, or to `undefined` for a guest.
 */
export async function fetchUserDataForAppLaunchOrResume(recalculate = false): Promise<User | undefined> {
  if (!getState().appGlobal.isAppReady) return undefined;
  pushNotifications.resetBadge();
  const isSamePerson = rememberPerson();
  const user = await ((await isGuest()) ? fetchGuestData() : fetchMemberData(recalculate));
  if (!isSamePerson()) return undefined;
  if (edition().changeActiveTab && user?.onBoarded) openShopTabOnce();
  if (!user && !(appGateIsCheckout() && (await isGuest()))) return undefined;

  identifyRadarUser(user);
  await (user ? checkOnboardingStatus(user) : checkPermissionStatus().catch(ignore));
  QuickActionHelper.registerQuickAction();
  return user;
}
