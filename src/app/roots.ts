import { countryArray } from '@/core/countries';
import { setIntroLanguage } from '@/core/language';
import { NavigationService, StackType } from '@/core/navigation';
import type { TabKey } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { env, isMerak } from '@/env';
import { device } from '@/platform/device';
import { loadFonts } from '@/platform/fonts';
import { navigation } from '@/platform/navigation';
import { getCurrentLaunch, type Launch } from './launchState';
import { DeepLinking, QuickActionHelper } from './links';
import { NavigationEvents } from './navigationEvents';
import { showTabs } from './tabs';

// The fonts load while the app sends its first requests. The first screens wait for them.
const fonts = loadFonts();

/**
 * Call this after each change of the root screen. Links, screen events and shortcuts then work with the new screens.
 */
export function callInstances(stackType: StackType) {
  const hadTabs = NavigationService.stackType === StackType.TAB_APP;
  NavigationService.setStackType(stackType);
  DeepLinking.getInstance(hadTabs);
  NavigationEvents.getInstance(hadTabs);
  QuickActionHelper.registerQuickAction();
}

export async function setRootTabs(initialTab?: TabKey) {
  await fonts;
  try {
    await showTabs(initialTab);
  } catch (error) {
    console.warn('The tabs could not be shown', error);
    return;
  }
  navigation.setDefaultOptions({ layout: { componentBackgroundColor: 'transparent' } });
  callInstances(StackType.TAB_APP);
}

/** `onLoggedIn` is called when the shopper has signed in, joined or chosen to continue. */
export async function setRootToIntroScreens(onLoggedIn: () => void) {
  const [country] = await Promise.all([appStorage.country.getCountry(), setIntroLanguage(), fonts]);
  const asksForCountry = isMerak && device.os === 'android' && !country;
  const countries = countryArray.filter(({ region }) => region === env.app.regionCode);
  const component = asksForCountry
    ? { name: 'LoginCountryLanguageScreen', passProps: { onLoggedIn, country: countries } }
    : { name: 'IntroScreen', passProps: { onLoggedIn } };
  await navigation.setRoot({ stack: { children: [{ component }] } });
  callInstances(StackType.SINGLE_SCREEN_APP);
}

/** In milliseconds. If the app starts faster, there is no loading screen, because it would only flash up. */
const loadingScreenDelay = 300;

/** Replaces the splash screen with the loading screen if the app is still starting. Screens above it stay open. */
export async function setLoadingScreen(launch: Launch) {
  await Promise.all([fonts, new Promise((resolve) => setTimeout(resolve, loadingScreenDelay))]);
  const splash = navigation.tree().root;
  if (launch !== getCurrentLaunch() || launch.phase !== 'waiting' || !splash) return;
  const component = { name: 'DiscoverLoadingViewScreen', passProps: { fromRoot: true } };
  await navigation.setStackRoot(splash.id, { component });
}
