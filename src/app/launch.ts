import { initializeStoryboard } from '@/core/analytics/replay';
import { VellsClient } from '@/core/client';
import { getAppCountry } from '@/core/countries';
import { credentialStore } from '@/core/credentialStore';
import { isConnectionFailure } from '@/core/errors';
import { appGateIsCheckout, defaultToShopTabEnabled, storyboardEnabled } from '@/core/featureFlags';
import { getLocalDevToolsSettings } from '@/core/flagOverrides';
import { ignore } from '@/core/ignore';
import { changeLanguage, getLocaleLanguage } from '@/core/language';
import type { TabKey } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { renewToken } from '@/data/renewal';
import { saveCountryToLocalStorage, saveLanguageToLocalStorage } from '@/data/savedLocale';
import { palette } from '@/design/theme';
import { edition, env, isMerak } from '@/env';
import { navigation } from '@/platform/navigation';
import { actionCreators, chainActionCreators } from '@/store';
import { prefetchTargetContent } from '@/store/personalisation';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import { dispatch } from './dispatch';
import { getCurrentLaunch, type Launch } from './launchState';
import { goToDeferredDeeplink } from './links';
import { hardRestart } from './restart';
import { setLoadingScreen, setRootTabs, setRootToIntroScreens } from './roots';
import { qualtricsSurvey } from './survey';
import { fetchUserDataForAppLaunchOrResume } from './userData';

async function initAppCountry() {
  if (isMerak || (await appStorage.country.getCountry())) return;
  await saveCountryToLocalStorage(await getAppCountry()).catch(ignore);
}

/**
 * Uses the phone's language if the country's shop offers it. The base store lists the shop's languages, so it must be
 * loaded before this call.
 */
async function initAppLanguage() {
  const country = await getAppCountry();
  const savedLanguage = await appStorage.language.getLanguage();
  const language = savedLanguage || getLocaleLanguage(true).slice(0, 2);
  // The back ends have no code for some languages. Such a language is not stored, but chosen again at each app start.
  const isKnown = VellsClient.getInstance().formatLanguageCode(country, language).startsWith(language.toLowerCase());
  if (savedLanguage || !isKnown) changeLanguage(savedLanguage || language.toLowerCase());
  else await saveLanguageToLocalStorage(language, country, true).catch(ignore);
}

async function loadBaseStore() {
  if (!edition().isTokenRequired) await chainActionCreators().baseStore.fetchBaseStore(dispatch, await getAppCountry());
  await initAppLanguage();
}

/** A new member may have chosen another country while joining. The app must then load the shop of that country. */
const hasCountryChanged = async () => (await getAppCountry()) !== VellsClient.getInstance().getAppCountry();

const rethrowIfOffline = (error: unknown) => {
  if (isConnectionFailure(error)) throw error;
};

/**
 * If the token renewal fails but the shop answers, the app start continues. The first request that needs a token tries
 * the renewal again.
 */
async function startAsMember() {
  const renewal = renewToken(VellsClient.getInstance());
  // The base store decides which tabs there are, so a failed request is repeated once before the app starts without it.
  const shop = loadBaseStore().catch((error) => {
    rethrowIfOffline(error);
    return loadBaseStore().catch(rethrowIfOffline);
  });
  await Promise.all([shop, renewal.catch(edition().isTokenRequired ? rethrowIfOffline : ignore)]);
}

/** Shows the intro screen. Resolves when the shopper has signed in, joined or chosen to continue. */
async function waitForIntroScreen(launch: Launch) {
  launch.phase = 'asking';
  await new Promise<void>((resolve, reject) => {
    launch.continueLaunch = resolve;
    setRootToIntroScreens(resolve).catch(reject);
  });
  launch.phase = 'waiting';
  if (await hasCountryChanged()) await loadBaseStore();
}

/** No screen waits for this data, so failed requests are repeated without an error message. */
async function fetchUserDataWithRetries() {
  const launch = getCurrentLaunch();
  for (const pause of [0, 2_000, 10_000, 30_000]) {
    if (pause) await new Promise((resolve) => setTimeout(resolve, pause));
    if (launch !== getCurrentLaunch()) return;
    const hasFailed = await fetchUserDataForAppLaunchOrResume().then(
      () => false,
      () => true,
    );
    if (!hasFailed) return;
  }
}

async function showShop(tab?: TabKey) {
  // The app is marked as ready first, because no data is fetched before that.
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  await setRootTabs(tab);
  // Called after the tabs are shown, so that the first tab requests its own data first.
  void fetchUserDataWithRetries();
  // Not awaited, because a service that never answers must not stop the next steps.
  void prefetchTargetContent();
  await goToDeferredDeeplink().catch(ignore);
  await showUnseenOrder(dispatch);
}

/**
 * Chooses country and language, restores the session and shows the tabs. Stops if a newer launch has begun meanwhile.
 */
export async function runLaunch(launch: Launch) {
  const isOver = () => launch !== getCurrentLaunch();
  launch.phase = 'waiting';
  setLoadingScreen(launch).catch(ignore);
  if (storyboardEnabled()) initializeStoryboard();
  if (env.app.appEnv.includes('uat')) actionCreators.devTools.setDevTools(dispatch, await getLocalDevToolsSettings());
  navigation.setDefaultOptions({
    topBar: { visible: false, drawBehind: true },
    statusBar: { translucent: true },
    layout: { componentBackgroundColor: palette.blue, orientation: ['portrait'] },
  });
  await initAppCountry();
  await ((await credentialStore.getRefreshToken()) ? startAsMember() : loadBaseStore());
  // Reads the token again: a member who has cancelled the login screen is now a guest.
  const isMember = Boolean(await credentialStore.getRefreshToken());
  if (isOver()) return;
  // The base store says whether guests may browse. The guest token is not awaited, because only some requests need it.
  if (!isMember && appGateIsCheckout()) renewToken(VellsClient.getInstance()).catch(ignore);
  else if (!isMember) await waitForIntroScreen(launch);
  if (isOver()) return;
  launch.phase = 'done';
  showShop(defaultToShopTabEnabled() ? 'COMMERCE' : 'DISCOVER').catch(ignore);
  await qualtricsSurvey().catch(ignore);
}

/** Call this after a sign-in. Shows the tabs again, or continues the app start if it is still running. */
export async function fetchLaunchData({ tab }: { tab?: TabKey } = {}) {
  const { phase, continueLaunch } = getCurrentLaunch();
  if (phase === 'done') await showShop(tab);
  else continueLaunch?.();
}

/** Call this after a guest has signed in inside the open shop. Keeps the tabs, unless the country has changed. */
export async function fetchDataAfterGuestSignIn() {
  if (getCurrentLaunch().phase !== 'done') return;
  if (await hasCountryChanged()) {
    await hardRestart(true);
    return;
  }
  await fetchUserDataForAppLaunchOrResume(true);
  await goToDeferredDeeplink().catch(ignore);
  // Not awaited, to avoid a deadlock: a search for the last order that is already running may be waiting for this
  // sign-in.
  void showUnseenOrder(dispatch);
}
