import { ignore } from '@/core/ignore';
import { navPush, navShowModal, rememberScreen } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { trackSettingOpened } from '@/features/account';
import { tr, trKeys } from '@/i18n';
import { handleLogout as logout } from '@/store/logout';
import { goToLink } from '@/ui/links';
import { showConfirmPopup, showErrorPopup } from '@/ui/popups';

/** The handlers of settings rows that several editions share. */

const { Common, Logout, Settings, TermsOfUse } = trKeys;

export const showAccountManagement =
  (componentId = '') =>
  (): void => {
    trackSettingOpened(Settings.ACCOUNT_SETTINGS);
    navPush(componentId, { name: 'AccountManagementScreen' }).catch(ignore);
  };

export function privacyPress(): void {
  trackSettingOpened(Settings.PRIVACY_POLICY);
  goToLink('PRIVACY')();
}

export function termsPress(): void {
  trackSettingOpened(TermsOfUse.TITLE);
  goToLink('TERMS_OF_USE')();
}

export function showHelp(url: string): void {
  trackSettingOpened(Settings.HELP_FAQ);
  navShowModal({ name: 'WebViewScreen', passProps: { url, headerTitle: tr.string(Settings.HELP_FAQ) } }).catch(ignore);
}

export async function handleLogout(uid: string): Promise<void> {
  const isSure = await showConfirmPopup({
    message: tr.string(Logout.CONTINUE_LOGOUT),
    confirmText: tr.string(Logout.LOG_OUT),
    cancelText: tr.string(Common.CANCEL),
  });
  if (isSure) await logout(uid, false);
}

/** Opens the member's sizes. Loads the product types first, because the next screen lists the sizes of each type. */
export async function showMySize(): Promise<void> {
  const isSameScreen = rememberScreen();
  try {
    const productTypes = await vellsDataSource.product.fetchProductTypes();
    if (isSameScreen()) await navShowModal({ name: 'MySizeSettingsScreen', passProps: { productTypes } });
  } catch (error) {
    if (isSameScreen()) await showErrorPopup(error);
  }
}
