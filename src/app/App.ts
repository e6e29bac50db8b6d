// Imported first, because it starts loading the fonts, and the first screens wait for them.
import './roots';
import { initNewRelic } from '@/core/crashReporting';
import { setIntroLanguage } from '@/core/language';
import { didAppearListener } from '@/core/navigation';
import { fillRuntime } from '@/core/runtime';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { base64 } from '@/platform/crypto';
import { hideWarningBanners } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import { setErrorRecovery } from '@/platform/navigation/ErrorBoundary';
import { startBrazeContentCardListener } from '@/store/marketing';
import { showConfirmPopup } from '@/ui/popups';
import { dispatch } from './dispatch';
import { onResume, watchAppState } from './foreground';
import { KLApp } from './frame/KLApp';
import { fetchDataAfterGuestSignIn, fetchLaunchData } from './launch';
import { handleDeepLink, QuickActionHelper, renewDeepLinking } from './links';
import { checkForMaintenance } from './maintenance';
import { NavigationEvents } from './navigationEvents';
import { registerPushNotification } from './notifications';
import { checkOnboardingStatus } from './onboarding';
import { hardRestart, refreshAppData } from './restart';
import { showReviewModal } from './review';
import { overlays, screens } from './screens';
import { handleStartScreen, onLaunch, resumeAfterIntro } from './start';
import { watchStoreGeofences } from './storeGeofences';
import { showQualtricsSurvey } from './survey';
import { refreshBottomTabs, setActiveTab, updateCartBadge } from './tabs';

globalThis.btoa ??= base64.encode;
globalThis.atob ??= base64.decode;

// The first screens already show text, so the language is set before anything else.
setIntroLanguage();

const { isEnvReady, newRelic, version } = env.app;
const firstScreenName = isEnvReady ? 'PostLaunchSplashScreen' : 'EnvNotReadyScreen';

for (const [name, load] of Object.entries(overlays)) navigation.register(name, load);
// Crash reporting begins before the app is created, so that it also reports errors during the app start.
if (newRelic) initNewRelic(newRelic, version);

const app = new KLApp({
  screens,
  devMenuScreens: [{ name: 'VellsDevMenuScreen' }],
  appType: 'singleScreen',
  version,
  screen: { id: firstScreenName, name: firstScreenName },
  env: env.app,
});

fillRuntime({
  onLaunch,
  fetchLaunchData,
  fetchDataAfterGuestSignIn,
  onResume,
  hardRestart,
  setActiveTab,
  refreshBottomTabs,
  renewDeepLinking,
  handleDeepLink,
  checkForMaintenance,
  checkOnboardingStatus,
  showReviewModal,
  showQualtricsSurvey,
  showConfirmPopup,
});

setErrorRecovery({
  reloadData: refreshAppData,
  texts: () => ({
    message: tr.string(trKeys.Error.UNEXPECTED),
    retry: tr.string(trKeys.Sweepstakes.SWEEPSTAKES_CTA_ERROR),
    goBack: tr.string(trKeys.Common.GO_BACK),
  }),
});

if (isEnvReady) {
  registerPushNotification();
  NavigationEvents.getInstance();
  navigation.on('appLaunched', () => {
    app.store.subscribe(updateCartBadge);
    QuickActionHelper.setInitialQuickAction();
    startBrazeContentCardListener(dispatch);
  });
  didAppearListener(handleStartScreen);
  navigation.on('modalDismissed', resumeAfterIntro);
}
watchStoreGeofences();
watchAppState();
hideWarningBanners();

// `require` keeps the catalogue of UI components out of store builds. An `import` would add it to every build.
if (__DEV__ || process.env.EXPO_PUBLIC_STAGE === '1') require('./catalogue');
