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
import { isGranted, trackLocation } from './tracking';
import { isAppTrackingTransparencyAvailable } from './versions';

const { Common, Profile, Settings } = trKeys;

/** A permission request that fails counts as refused. */
const falseOnError = (ask: () => Promise<boolean>, devNote?: string) => async () => {
  try {
    return await ask();
  } catch (error) {
    createAndLogVellsError({ devNote, error });
    return false;
  }
};

/** Resolves when the shopper has closed the alert or the phone's settings are open. */
export const appSettingsAlert = (title: string, message: string) =>
  new Promise<void>((resolve, reject) => {
    alert(title, message, [
      { text: tr.string(Common.CLOSE), onPress: () => resolve() },
      { text: tr.string(Profile.SETTINGS), onPress: () => links.openAppSettings().then(resolve, reject) },
    ]);
  });

const turnedOffAlert = (title: TextKey, message: TextKey) =>
  appSettingsAlert(tr.string(title, { status: tr.string(Common.OFF) }), tr.string(message));

export const locationOffAlert = () => turnedOffAlert(Settings.LOCATION_SERVICES_TITLE, Settings.LOCATION_SERVICES_MSG);

export const requestNotificationPermission = falseOnError(
  async () =>
    (await permissions.check('notifications')) === 'granted' ||
    (await permissions.request('notifications')) === 'granted',
  'request notification permission error',
);

export const requestLocationPermission = falseOnError(async () => {
  if (isGranted(await geofencing.permission())) return true;
  if (!isGranted(await geofencing.requestPermission())) return false;
  // Permission in the background is needed to notice stores while the app is not open. Nothing depends on this answer,
  // so don't wait for it.
  geofencing.requestPermission(true).catch(ignore);
  return true;
}, 'request location permission error');

export const requestCameraPermission = falseOnError(async () => {
  const status = await permissions.check('camera');
  if (status === 'blocked') await turnedOffAlert(Settings.CAMERA_PERMISSION_TITLE, Settings.CAMERA_PERMISSION_MSG);
  if (status === 'unavailable' || status === 'denied') return (await permissions.request('camera')) === 'granted';
  return status === 'granted';
}, 'request camera permission error');

export const requestAppTrackingTransparency = falseOnError(async () => {
  if (device.os !== 'ios') return false;
  const status = await permissions.check('tracking');
  return (status === 'denied' ? await permissions.request('tracking') : status) === 'granted';
});

/** Checks a permission without asking for it. If the location is allowed, it also reports the position. */
export const getRequiredPermission = ({ checkType }: { checkType: 'location' | 'camera' }) =>
  falseOnError(async () => {
    if (checkType === 'camera') return (await permissions.check('camera')) === 'granted';
    const status = await geofencing.permission();
    if (isGranted(status)) trackLocation(status).catch(() => {});
    return isGranted(status);
  }, 'platform permission request error')();

let isOnboardingOpen = false;

/**
 * Shows a series of questions, but never twice at the same time: returning to the app in the middle of them does not
 * start them again.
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

/** Shows the welcome screen again if a consent question is unanswered. */
export async function checkPermissionStatus() {
  if (!runtime.getState().appGlobal.isAppReady) return;
  const answers = await Promise.all([
    !isAppTrackingTransparencyAvailable() || appStorage.appTrackingTransparency.isAppTrackingTransparencySet(),
    appStorage.pushNotificationPermission.getPushPermission(),
    appStorage.locationPermissions.getLocationPermission(),
  ]);
  if (!answers.every(Boolean)) showOnboarding('WelcomeOnboardingScreen');
}
