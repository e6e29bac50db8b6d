import { createAndLogVellsError } from '@/core/errors';
import { navigation, type ScreenEvent } from '@/platform/navigation';
import { showErrorPopup } from '@/ui/popups';
import { onLaunch } from './launch';
import { checkForMaintenance, startMaintenanceLoop } from './maintenance';

let starts = 0;

const upgradeScreenGone = () =>
  new Promise<void>((resolve) => {
    const sub = navigation.on('modalDismissed', ({ componentName }) => {
      if (componentName !== 'UpgradeScreen') return;
      sub.remove();
      resolve();
    });
  });

const isUpgradeShown = () =>
  navigation.tree().modals.some(({ children }) => children.some(({ name }) => name === 'UpgradeScreen'));

/** Tries until the app has started: behind the message there is nothing but a waiting screen. */
async function start() {
  starts += 1;
  const thisStart = starts;
  for (;;) {
    try {
      await onLaunch();
      break;
    } catch (failure) {
      const error = createAndLogVellsError({ devNote: 'Unexpected Setup Error: ', error: failure });
      await checkForMaintenance();
      if (isUpgradeShown()) await upgradeScreenGone();
      else await showErrorPopup(error).catch(() => {});
    }
    // The app has been told to start anew meanwhile.
    if (thisStart !== starts) return;
  }
  await startMaintenanceLoop();
}

let isInvited = false;

export async function followStart({ componentName }: Pick<ScreenEvent, 'componentName'>) {
  if (componentName === 'PostLaunchSplashScreen') await start();
  // It comes into view again when an invitation to upgrade is closed.
  if (componentName === 'IntroScreen' && !isInvited) isInvited = await checkForMaintenance();
}
