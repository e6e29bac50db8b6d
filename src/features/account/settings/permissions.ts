import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import {
  appSettingsAlert,
  requestAppTrackingTransparency,
  requestLocationPermission,
  requestNotificationPermission,
} from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { type TextKey, tr, trKeys } from '@/i18n';
import { trackSettingOpened } from './createSettingOpener';

const { Common, Settings } = trKeys;

/**
 * Shows whether the permission is granted. The app cannot change a permission after the shopper has answered the
 * permission dialog, so the alert leads to the phone's settings.
 */
function showPermissionStatus(title: TextKey, message: TextKey, isGranted: boolean): void {
  const status = tr.string(isGranted ? Common.ON : Common.OFF);
  appSettingsAlert(tr.string(title, { status }), tr.string(message)).catch(ignore);
}

export async function showNotificationSettings(): Promise<void> {
  trackSettingOpened(Settings.NOTIFICATIONS);
  try {
    const isGranted = await requestNotificationPermission();
    showPermissionStatus(Settings.PUSH_NOTIFICATIONS_TITLE, Settings.PUSH_NOTIFICATIONS_MSG, isGranted);
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'Error displaying push notifications' });
  }
  requestNotificationPermission().catch(ignore);
}

export async function showLocationSettings(): Promise<void> {
  trackSettingOpened(Settings.LOCATION_SERVICES);
  const isGranted = await requestLocationPermission();
  showPermissionStatus(Settings.LOCATION_SERVICES_TITLE, Settings.LOCATION_SERVICES_MSG, isGranted);
}

export async function showTrackingSettings(): Promise<void> {
  const isGranted = await requestAppTrackingTransparency();
  showPermissionStatus(Settings.APP_TRACKING_TRANSPARENCY_TITLE, Settings.APP_TRACKING_TRANSPARENCY_MSG, isGranted);
  await appStorage.appTrackingTransparency.setAppTrackingTransparency(isGranted);
}
