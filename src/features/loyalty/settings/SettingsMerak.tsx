import { createSettingOpener } from '@/features/account';
import { trKeys } from '@/i18n';
import { automation } from '@/ui/automation';
import { createSharedSettingsRows } from './createSharedSettingsRows';
import { privacyPress } from './handlers';
import { PrivacyNotice } from './PrivacyNotice';
import { SettingsPage } from './SettingsPage';

const { Settings } = trKeys;

/** In India, guests have the same settings as members. */
export function SettingsMerakContainer({ componentId }: { componentId: string }) {
  const rows = createSharedSettingsRows(componentId);
  const communication = {
    label: Settings.COMMUNICATION_SETTINGS,
    onPress: createSettingOpener(Settings.COMMUNICATION_SETTINGS, 'CommunicationPreferencesScreen'),
    automationId: automation.id.AccountSettingsScreen.CommunicationSettings,
  };
  return (
    <SettingsPage
      notice={<PrivacyNotice onPress={privacyPress} />}
      blocks={{
        account: [rows.accountManagement, { ...rows.shipping, disabled: false }],
        permissions: [communication, rows.notifications, rows.location, rows.tracking],
        help: [rows.help, rows.contactUs, rows.feedback, rows.terms, rows.privacy],
      }}
      canLogOut
    />
  );
}
