import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const SettingsContainer = withRegion<ScreenProps>(
  () => (require('./SettingsVKA') as typeof import('./SettingsVKA')).SettingsVKAContainer,
  () => (require('./SettingsVKE') as typeof import('./SettingsVKE')).SettingsVKEContainer,
  () => (require('./SettingsMerak') as typeof import('./SettingsMerak')).SettingsMerakContainer,
);

const Settings = ({ componentId }: ScreenProps) => (
  <ScreenWrapper>
    <SettingsContainer componentId={componentId} />
  </ScreenWrapper>
);

/** Settings of the account and the app, for members and guests. */
export const SettingsScreen = withScreenStyle(Settings, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.ACCOUNT_SETTINGS,
});
