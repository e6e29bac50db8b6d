import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { modalGone } from '@/core/navigation';
import type { ScreenEvent } from '@/platform/navigation';
import { actionCreators, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { dispatch } from './dispatch';
import { runLaunch } from './launch';
import { currentLaunch } from './launchState';
import { DeepLinking, goToDeferredDeeplink } from './links';
import { checkForMaintenance, startMaintenanceLoop } from './maintenance';
import { softRestart } from './restart';

/** Tries until the app has started: behind the message there is nothing but a waiting screen. */
async function start() {
  const launch = currentLaunch();
  const isOver = () => launch !== currentLaunch();
  while (launch.phase !== 'done' && !isOver()) {
    try {
      await runLaunch(launch);
    } catch (failure) {
      const error = createAndLogVellsError({ devNote: 'Unexpected Setup Error: ', error: failure });
      if ((await checkForMaintenance()) === 'upgrade') await modalGone('UpgradeScreen');
      else if (!isOver()) await showErrorPopup(error);
    }
  }
  if (!isOver()) await startMaintenanceLoop();
}

/** The splash also comes back into view when something over it is closed; that begins nothing. */
export async function followStart({ componentName }: Pick<ScreenEvent, 'componentName'>) {
  const { phase } = currentLaunch();
  if (componentName === 'PostLaunchSplashScreen' && phase === 'new') await start();
  if (componentName === 'IntroScreen') await checkForMaintenance();
  // A start whose session is over waits there, also for whoever comes by the letter for a new password.
  if (componentName === 'LoginScreen' && phase === 'waiting') DeepLinking.getInstance();
}

/** For whoever has signed in on an introduction that lay over the tabs: they are built anew, for a member. */
export async function onLaunch() {
  const { phase, goOn } = currentLaunch();
  if (phase === 'done') await softRestart();
  else goOn?.();
}

/** An introduction over the tabs stops the app. Whoever closes it without signing in goes on where he was. */
export function resumeAfterIntro({ componentName }: Pick<ScreenEvent, 'componentName'>) {
  if (componentName !== 'IntroScreen' || currentLaunch().phase !== 'done' || getState().appGlobal.isAppReady) return;
  actionCreators.appGlobal.markAppAsReady(dispatch, true);
  goToDeferredDeeplink().catch(ignore);
}
