import { initializeStoryboard } from '@/core/analytics/replay';
import { VellsClient } from '@/core/client';
import { getAppCountry } from '@/core/countries';
import { credentialStore } from '@/core/credentialStore';
import { isConnectionFailure } from '@/core/errors';
import { appGateIsCheckout, defaultToShopTabEnabled, storyboardEnabled } from '@/core/featureFlags';
import { getLocalDevToolsSettings } from '@/core/flagOverrides';
import { changeLanguage, getLocaleLanguage } from '@/core/language';
import type { TabKey } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { vellsDataSource } from '@/data';
import { renewToken } from '@/data/renewal';
import { saveCountryToLocalStorage, saveLanguageToLocalStorage } from '@/data/savedLocale';
import { palette } from '@/design/theme';
import { edition, env, isMerak } from '@/env';
import { navigation } from '@/platform/navigation';
import { actionCreators, chainActionCreators } from '@/store';
import { prefetchTargetContent } from '@/store/personalisation';
import { dispatch } from './dispatch';
import { goToDeferredDeeplink } from './links';
import { setLoadingScreen, setRootTabs, setRootToIntroScreens } from './roots';
import { qualtricsSurvey } from './survey';
import { fetchUserDataForAppLaunchOrResume } from './userData';

const ignore = () => {};

async function initAppCountry() {
  if (isMerak || (await appStorage.country.getCountry())) return;
  await saveCountryToLocalStorage(await getAppCountry()).catch(ignore);
}

async function initAppLanguage() {
  const { getLanguage } = appStorage.language;
  const spoken = getLocaleLanguage(true).slice(0, 2);
  if (!(await getLanguage())) await saveLanguageToLocalStorage(spoken, await getAppCountry()).catch(ignore);
  changeLanguage((await getLanguage()) || spoken);
}

async function loadBaseStore() {
  if (edition().isTokenRequired) return;
  await chainActionCreators().baseStore.fetchBaseStore(dispatch, await getAppCountry());
}

async function startAsGuest() {
  await loadBaseStore();
  // The base store says whether a guest may look around.
  if (appGateIsCheckout()) await vellsDataSource.auth.guestLogin().catch(ignore);
  else await setRootToIntroScreens();
}

/** A member gets in without a new token: the first call that needs one asks again. */
async function startAsMember() {
  try {
    await Promise.all([loadBaseStore(), renewToken(VellsClient.getInstance())]);
  } catch (error) {
    if (isConnectionFailure(error)) throw error;
  }
  // Who gives up signing in again is a guest from here on.
  if (!(await credentialStore.getRefreshToken()) && !appGateIsCheckout()) await setRootToIntroScreens();
}

export async function fetchLaunchData({ tab }: { tab?: TabKey } = {}) {
  // First, since no data is fetched before.
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  await setRootTabs(tab);
  // The first tab has asked for its own data by now, which thus comes before the rest.
  fetchUserDataForAppLaunchOrResume().catch(ignore);
  await prefetchTargetContent();
  await goToDeferredDeeplink().catch(ignore);
}

export async function fetchDataAfterGuestSignIn() {
  await fetchUserDataForAppLaunchOrResume(true);
  await goToDeferredDeeplink().catch(ignore);
}

export async function onLaunch() {
  setLoadingScreen();
  if (storyboardEnabled()) initializeStoryboard();
  if (env.app.appEnv.includes('uat')) actionCreators.devTools.setDevTools(dispatch, await getLocalDevToolsSettings());
  navigation.setDefaultOptions({
    topBar: { visible: false, drawBehind: true },
    statusBar: { translucent: true },
    layout: { componentBackgroundColor: palette.blue, orientation: ['portrait'] },
  });
  const isMember = Boolean(await credentialStore.getRefreshToken());
  await initAppCountry();
  await initAppLanguage();
  await (isMember ? startAsMember() : startAsGuest());
  fetchLaunchData({ tab: defaultToShopTabEnabled() ? 'COMMERCE' : 'DISCOVER' }).catch(ignore);
  await qualtricsSurvey().catch(ignore);
}
