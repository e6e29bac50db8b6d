import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';

const SettingsContainer = withRegion<ScreenProps>(
  () => (require('./SettingsVKA') as typeof import('./SettingsVKA')).SettingsVKAContainer,
  () => (require('./SettingsVKE') as typeof import('./SettingsVKE')).SettingsVKEContainer,
  () => (require('./SettingsMerak') as typeof import('./SettingsMerak')).SettingsMerakContainer,
);

/** Settings of the account and the app, for members and guests. */
export const SettingsScreen = withScreenStyle(withScreenWrapper(SettingsContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.ACCOUNT_SETTINGS,
});
