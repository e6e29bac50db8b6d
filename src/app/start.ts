import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { waitForModalToClose } from '@/core/navigation';
import type { ScreenEvent } from '@/platform/navigation';
import { actionCreators, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { dispatch } from './dispatch';
import { runLaunch } from './launch';
import { getCurrentLaunch } from './launchState';
import { DeepLinking, goToDeferredDeeplink } from './links';
import { checkForMaintenance, startMaintenanceLoop } from './maintenance';
import { softRestart } from './restart';

/**
 * Starts the app. If the start fails, tries again until it succeeds, because there is only a loading screen behind the
 * error popup.
 */
async function start() {
  const launch = getCurrentLaunch();
  const isOver = () => launch !== getCurrentLaunch();
  while (launch.phase !== 'done' && !isOver()) {
    try {
      await runLaunch(launch);
    } catch (failure) {
      const error = createAndLogVellsError({ devNote: 'Unexpected Setup Error: ', error: failure });
      if ((await checkForMaintenance()) === 'upgrade') await waitForModalToClose('UpgradeScreen');
      else if (!isOver()) await showErrorPopup(error);
    }
  }
  if (!isOver()) await startMaintenanceLoop();
}

/** The splash screen also appears again when a screen above it is closed. That must not start the app a second time. */
export async function handleStartScreen({ componentName }: Pick<ScreenEvent, 'componentName'>) {
  const { phase } = getCurrentLaunch();
  if (componentName === 'PostLaunchSplashScreen' && phase === 'new') await start();
  if (componentName === 'IntroScreen') await checkForMaintenance();
  // If the session has expired, the app start waits behind the login screen. Links must already work on that screen,
  // because the member may need the link from a password e-mail.
  if (componentName === 'LoginScreen' && phase === 'waiting') DeepLinking.getInstance();
}

/**
 * Call this after a sign-in on the intro screen. If the intro screen covered the tabs, the app restarts to rebuild
 * them.
 */
export async function onLaunch() {
  const { phase, continueLaunch } = getCurrentLaunch();
  if (phase === 'done') await softRestart();
  else continueLaunch?.();
}

/** An intro screen over the tabs pauses the app. If the shopper closes it without signing in, the app continues. */
export function resumeAfterIntro({ componentName }: Pick<ScreenEvent, 'componentName'>) {
  if (componentName !== 'IntroScreen' || getCurrentLaunch().phase !== 'done' || getState().appGlobal.isAppReady) return;
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  goToDeferredDeeplink().catch(ignore);
}
