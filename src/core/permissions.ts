import { type TextKey, tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { alert } from '@/platform/dialogs';
import { geofencing } from '@/platform/geofencing';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import { permissions } from '@/platform/permissions';
import { createAndLogVellsError } from './errors';
import { ignore } from './ignore';
import { interruptWhenAllowed } from './interruptions';
import { navShowModal } from './navigation';
import { rememberPerson } from './person';
import { runtime } from './runtime';
import { appStorage } from './storage';
import { isLocationAllowed, trackLocation } from './tracking';
import { isAppTrackingTransparencyAvailable } from './versions';

const { Common, Profile, Settings } = trKeys;

/**
 * Returns a function that sends a failure of `ask` to the crash reports and then resolves to false, as if the shopper
 * had refused.
 */
const resolveToFalseOnError = (ask: () => Promise<boolean>, devNote?: string) => async () => {
  try {
    return await ask();
  } catch (error) {
    createAndLogVellsError({ devNote, error });
    return false;
  }
};

/**
 * Shows an alert with a button that opens the phone's settings. Resolves when the alert is closed or the settings are
 * open.
 */
export const appSettingsAlert = (title: string, message: string) =>
  new Promise<void>((resolve, reject) => {
    alert(title, message, [
      { text: tr.string(Common.CLOSE), onPress: () => resolve() },
      { text: tr.string(Profile.SETTINGS), onPress: () => links.openAppSettings().then(resolve, reject) },
    ]);
  });

const showTurnedOffAlert = (title: TextKey, message: TextKey) =>
  appSettingsAlert(tr.string(title, { status: tr.string(Common.OFF) }), tr.string(message));

export const showLocationOffAlert = () =>
  showTurnedOffAlert(Settings.LOCATION_SERVICES_TITLE, Settings.LOCATION_SERVICES_MSG);

export const requestNotificationPermission = resolveToFalseOnError(
  async () =>
    (await permissions.check('notifications')) === 'granted' ||
    (await permissions.request('notifications')) === 'granted',
  'request notification permission error',
);

export const requestLocationPermission = resolveToFalseOnError(async () => {
  if (isLocationAllowed(await geofencing.permission())) return true;
  if (!isLocationAllowed(await geofencing.requestPermission())) return false;
  // Also asks for the location while the app is in the background, so that the app notices when the shopper enters a
  // store. Nothing depends on the answer, so do not wait for it.
  geofencing.requestPermission(true).catch(ignore);
  return true;
}, 'request location permission error');

export const requestCameraPermission = resolveToFalseOnError(async () => {
  const status = await permissions.check('camera');
  if (status === 'blocked') await showTurnedOffAlert(Settings.CAMERA_PERMISSION_TITLE, Settings.CAMERA_PERMISSION_MSG);
  if (status === 'unavailable' || status === 'denied') return (await permissions.request('camera')) === 'granted';
  return status === 'granted';
}, 'request camera permission error');

export const requestAppTrackingTransparency = resolveToFalseOnError(async () => {
  if (device.os !== 'ios') return false;
  const status = await permissions.check('tracking');
  return (status === 'denied' ? await permissions.request('tracking') : status) === 'granted';
});

/**
 * Checks a permission without showing a permission dialog. If the location is allowed, also sends the position to the
 * location service.
 */
export const getRequiredPermission = ({ checkType }: { checkType: 'location' | 'camera' }) =>
  resolveToFalseOnError(async () => {
    if (checkType === 'camera') return (await permissions.check('camera')) === 'granted';
    const status = await geofencing.permission();
    if (isLocationAllowed(status)) trackLocation(status).catch(() => {});
    return isLocationAllowed(status);
  }, 'platform permission request error')();

let isOnboardingOpen = false;

/**
 * Opens a series of consent screens, but never twice at once: if the shopper leaves the app and returns, the open
 * series continues.
 */
export function showOnboarding(name: 'WelcomeOnboardingScreen' | 'AppTrackingTransparencyScreen') {
  if (isOnboardingOpen) return;
  isOnboardingOpen = true;
  const isSamePerson = rememberPerson();
  const end = () => {
    isOnboardingOpen = false;
    dismissals.remove();
  };
  const dismissals = navigation.on('modalDismissed', ({ componentName }) => {
    if (componentName === name) end();
  });
  interruptWhenAllowed(() => (isSamePerson() ? navShowModal({ name }, 'root').catch(end) : end()));
}

/**
 * If a consent question is unanswered, opens the welcome screen, which leads through all of the questions again. Does
 * nothing before the app is ready.
 */
export async function checkPermissionStatus() {
  if (!runtime.getState().appGlobal.isAppReady) return;
  const answers = await Promise.all([
    !isAppTrackingTransparencyAvailable() || appStorage.appTrackingTransparency.isAppTrackingTransparencySet(),
    appStorage.pushNotificationPermission.getPushPermission(),
    appStorage.locationPermissions.getLocationPermission(),
  ]);
  if (!answers.every(Boolean)) showOnboarding('WelcomeOnboardingScreen');
}
