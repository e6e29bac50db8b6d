import { countryArray } from '@/core/countries';
import { setIntroLanguage } from '@/core/language';
import { NavigationService, StackType } from '@/core/navigation';
import type { TabKey } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { env, isMerak } from '@/env';
import { device } from '@/platform/device';
import { loadFonts } from '@/platform/fonts';
import { navigation } from '@/platform/navigation';
import { currentLaunch, type Launch } from './launchState';
import { DeepLinking, QuickActionHelper } from './links';
import { NavigationEvents } from './navigationEvents';
import { showTabs } from './tabs';

// They load while the launch asks its first questions, and nothing with letters is drawn before.
const fonts = loadFonts();

/** After each change of root. */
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

/** `onLoggedIn` is called when the person has signed in, joined or chosen to go on. */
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

/** A launch that takes no longer needs no waiting screen, which would only flash. */
const patience = 300;

/** Takes the place of the splash, below whatever has been opened over it, if the launch still waits by then. */
export async function setLoadingScreen(launch: Launch) {
  await Promise.all([fonts, new Promise((resolve) => setTimeout(resolve, patience))]);
  const splash = navigation.tree().root;
  if (launch !== currentLaunch() || launch.phase !== 'waiting' || !splash) return;
  const component = { name: 'DiscoverLoadingViewScreen', passProps: { fromRoot: true } };
  await navigation.setStackRoot(splash.id, { component });
}
