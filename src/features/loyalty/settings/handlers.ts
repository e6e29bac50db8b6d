import { createAndLogVellsError } from '@/core/errors';
import { navPush, navShowModal } from '@/core/navigation';
import {
  appSettingsAlert,
  requestAppTrackingTransparency,
  requestLocationPermission,
  requestNotificationPermission,
} from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { vellsDataSource } from '@/data';
import { openSetting, trackSetting } from '@/features/account';
import { type TextKey, tr, trKeys } from '@/i18n';
import { handleLogout as logout } from '@/store/logout';
import { goToLink } from '@/ui/links';
import { showConfirmPopup } from '@/ui/popups';

/** What the rows do that the settings of all editions have. */

const { Common, Logout, Settings, TermsOfUse } = trKeys;
const ignore = () => {};

export const showAccountManagement =
  (componentId = '') =>
  (): void => {
    trackSetting(Settings.ACCOUNT_SETTINGS);
    navPush(componentId, { name: 'AccountManagementScreen' }).catch(ignore);
  };

export function privacyPress(): void {
  trackSetting(Settings.PRIVACY_POLICY);
  goToLink('PRIVACY')();
}

export function termsPress(): void {
  trackSetting(TermsOfUse.TITLE);
  goToLink('TERMS_OF_USE')();
}

export const showPaymentMethods = openSetting(Settings.PAYMENT_METHODS, 'PaymentMethodsScreen');

export function showHelp(url: string): void {
  trackSetting(Settings.HELP_FAQ);
  navShowModal({ name: 'WebViewScreen', passProps: { url, headerTitle: tr.string(Settings.HELP_FAQ) } }).catch(ignore);
}

/** Only the phone's own settings can change what was answered once. */
function tellPermission(title: TextKey, message: TextKey, isGranted: boolean): void {
  const status = tr.string(isGranted ? Common.ON : Common.OFF);
  appSettingsAlert(tr.string(title, { status }), tr.string(message)).catch(ignore);
}

export async function showNotificationSettings(): Promise<void> {
  trackSetting(Settings.NOTIFICATIONS);
  try {
    const isGranted = await requestNotificationPermission();
    tellPermission(Settings.PUSH_NOTIFICATIONS_TITLE, Settings.PUSH_NOTIFICATIONS_MSG, isGranted);
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'Error showing notification settings' });
  }
  requestNotificationPermission().catch(ignore);
}

export async function locationPress(): Promise<void> {
  trackSetting(Settings.LOCATION_SERVICES);
  const isGranted = await requestLocationPermission();
  tellPermission(Settings.LOCATION_SERVICES_TITLE, Settings.LOCATION_SERVICES_MSG, isGranted);
}

export async function showAppTrackingTransparencySettings(): Promise<void> {
  const isGranted = await requestAppTrackingTransparency();
  tellPermission(Settings.APP_TRACKING_TRANSPARENCY_TITLE, Settings.APP_TRACKING_TRANSPARENCY_MSG, isGranted);
  await appStorage.appTrackingTransparency.setAppTrackingTransparency(isGranted).catch(ignore);
}

export async function handleLogout(uid: string): Promise<void> {
  const isSure = await showConfirmPopup({
    message: tr.string(Logout.CONTINUE_LOGOUT),
    confirmText: tr.string(Logout.LOG_OUT),
    cancelText: tr.string(Common.CANCEL),
  });
  if (isSure) await logout(uid, false);
}

/** Fails when the shop does not tell what has sizes. */
export async function showMySize(): Promise<void> {
  const productTypes = await vellsDataSource.product.fetchProductTypes();
  await navShowModal({ name: 'MySizeSettingsScreen', passProps: { productTypes } }).catch(ignore);
}
