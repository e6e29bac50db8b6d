import { countryArray } from '@/core/countries';
import { setIntroLanguage } from '@/core/language';
import { NavigationService, navSetRoot, StackType } from '@/core/navigation';
import type { TabKey } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { env, isMerak } from '@/env';
import { device } from '@/platform/device';
import { loadFonts } from '@/platform/fonts';
import { navigation } from '@/platform/navigation';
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

/** Resolves when the person has signed in, joined or chosen to go on. */
export async function setRootToIntroScreens() {
  const [country] = await Promise.all([appStorage.country.getCountry(), setIntroLanguage(), fonts]);
  const asksForCountry = isMerak && device.os === 'android' && !country;
  const countries = countryArray.filter(({ region }) => region === env.app.regionCode);
  await new Promise<void>((onLoggedIn, reject) => {
    const component = asksForCountry
      ? { name: 'LoginCountryLanguageScreen', passProps: { onLoggedIn, country: countries } }
      : { name: 'IntroScreen', passProps: { onLoggedIn } };
    navigation
      .setRoot({ stack: { children: [{ component }] } })
      .then(() => callInstances(StackType.SINGLE_SCREEN_APP), reject);
  });
}

/** A launch that takes no longer needs no waiting screen, which would only flash. */
const patience = 300;

/** Takes the place of what is shown now, unless something else has come by then. */
export async function setLoadingScreen() {
  const { front } = navigation.tree();
  await Promise.all([fonts, new Promise((resolve) => setTimeout(resolve, patience))]);
  if (navigation.tree().front === front) await navSetRoot('DiscoverLoadingViewScreen', { fromRoot: true });
}
