import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const missing = (name: string) => () => () => <NotBuilt name={name} />;

const SettingsContainer = withRegion<ScreenProps>(
  () => (require('./SettingsVKA') as typeof import('./SettingsVKA')).SettingsVKAContainer,
  missing('SettingsVKEContainer'),
  missing('SettingsMerakContainer'),
);

const Settings = ({ componentId }: ScreenProps) => (
  <ScreenWrapper>
    <SettingsContainer componentId={componentId} />
  </ScreenWrapper>
);

/** Of the account and the app, for members and guests. */
export const SettingsScreen = withScreenStyle(Settings, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.ACCOUNT_SETTINGS,
});
