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
import { currentLaunch, type Launch } from './launchState';
import { goToDeferredDeeplink } from './links';
import { hardRestart } from './restart';
import { setLoadingScreen, setRootTabs, setRootToIntroScreens } from './roots';
import { qualtricsSurvey } from './survey';
import { fetchUserDataForAppLaunchOrResume } from './userData';

async function initAppCountry() {
  if (isMerak || (await appStorage.country.getCountry())) return;
  await saveCountryToLocalStorage(await getAppCountry()).catch(ignore);
}

/** The phone's language where the country's shop speaks it, which only the shop can tell. */
async function initAppLanguage() {
  const country = await getAppCountry();
  const chosen = await appStorage.language.getLanguage();
  const spoken = chosen || getLocaleLanguage(true).slice(0, 2);
  // What the back ends have no code for cannot be stored, and is found out anew each time.
  const isKnown = VellsClient.getInstance().formatLanguageCode(country, spoken).startsWith(spoken.toLowerCase());
  if (chosen || !isKnown) changeLanguage(chosen || spoken.toLowerCase());
  else await saveLanguageToLocalStorage(spoken, country, true).catch(ignore);
}

async function loadBaseStore() {
  if (!edition().isTokenRequired) await chainActionCreators().baseStore.fetchBaseStore(dispatch, await getAppCountry());
  await initAppLanguage();
}

/** Who joins chooses a country, and that may have another shop than the one that is open. */
const isElsewhere = async () => (await getAppCountry()) !== VellsClient.getInstance().getAppCountry();

const stopOffline = (error: unknown) => {
  if (isConnectionFailure(error)) throw error;
};

/** A member gets in without a new token, where the shop answers: the first call that needs one asks again. */
async function startAsMember() {
  const renewal = renewToken(VellsClient.getInstance());
  // The shop's record says which tabs there are, so it is asked for twice before the app does without.
  const shop = loadBaseStore().catch((error) => {
    stopOffline(error);
    return loadBaseStore().catch(stopOffline);
  });
  await Promise.all([shop, renewal.catch(edition().isTokenRequired ? stopOffline : ignore)]);
}

/** Resolves when the person has signed in, joined or chosen to go on. */
async function introduce(launch: Launch) {
  launch.phase = 'asking';
  await new Promise<void>((resolve, reject) => {
    launch.goOn = resolve;
    setRootToIntroScreens(resolve).catch(reject);
  });
  launch.phase = 'waiting';
  if (await isElsewhere()) await loadBaseStore();
}

/** Nobody waits for it, so what fails is asked for again without a word. */
async function fetchUserData() {
  const launch = currentLaunch();
  for (const pause of [0, 2_000, 10_000, 30_000]) {
    if (pause) await new Promise((resolve) => setTimeout(resolve, pause));
    if (launch !== currentLaunch()) return;
    const hasFailed = await fetchUserDataForAppLaunchOrResume().then(
      () => false,
      () => true,
    );
    if (!hasFailed) return;
  }
}

async function showShop(tab?: TabKey) {
  // First, since no data is fetched before.
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  await setRootTabs(tab);
  // The first tab has asked for its own data by now, which thus comes before the rest.
  void fetchUserData();
  // A service that never answers must not hold back what follows.
  void prefetchTargetContent();
  await goToDeferredDeeplink().catch(ignore);
  await showUnseenOrder(dispatch);
}

/** From the country and the session to the tabs. Each step after a wait is for this launch alone. */
export async function runLaunch(launch: Launch) {
  const isOver = () => launch !== currentLaunch();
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
  // Who gives up signing in again is a guest from here on.
  const isMember = Boolean(await credentialStore.getRefreshToken());
  if (isOver()) return;
  // The base store says whether a guest may look around.
  // Nobody waits for a guest's token but the calls that need it.
  if (!isMember && appGateIsCheckout()) renewToken(VellsClient.getInstance()).catch(ignore);
  else if (!isMember) await introduce(launch);
  if (isOver()) return;
  launch.phase = 'done';
  showShop(defaultToShopTabEnabled() ? 'COMMERCE' : 'DISCOVER').catch(ignore);
  await qualtricsSurvey().catch(ignore);
}

/** For whoever has just signed in. A launch that is under way takes him along. */
export async function fetchLaunchData({ tab }: { tab?: TabKey } = {}) {
  const { phase, goOn } = currentLaunch();
  if (phase === 'done') await showShop(tab);
  else goOn?.();
}

/** The same where the tabs may stay. */
export async function fetchDataAfterGuestSignIn() {
  if (currentLaunch().phase !== 'done') return;
  if (await isElsewhere()) {
    await hardRestart(true);
    return;
  }
  await fetchUserDataForAppLaunchOrResume(true);
  await goToDeferredDeeplink().catch(ignore);
  // Not waited for: the look that is under way may wait for this very sign-in.
  void showUnseenOrder(dispatch);
}
