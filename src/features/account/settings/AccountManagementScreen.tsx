import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { ScrollView } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { SettingsStyles } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { createSettingOpener } from './createSettingOpener';
import { LanguageWithFlag } from './LanguageWithFlag';
import { type Setting, SettingsList } from './SettingsList';

const testIds = automation.id.AccountManagementScreen;
const { Settings } = trKeys;

const getAccountSettings = (isGuest: boolean): Setting[] => [
  {
    label: Settings.PERSONAL_INFORMATION,
    disabled: isGuest,
    onPress: createSettingOpener(Settings.PERSONAL_INFORMATION, 'PersonalInfoScreen'),
    automationId: testIds.PersonalInformation,
  },
  {
    label: Settings.PASSWORD,
    disabled: isGuest,
    onPress: createSettingOpener(Settings.PASSWORD, 'ChangePasswordScreen'),
    automationId: testIds.Password,
  },
  {
    label: Settings.COUNTRY_LANGUAGE,
    isHidden: !isMerak,
    onPress: createSettingOpener(Settings.COUNTRY_LANGUAGE, 'LanguageSelectionScreen'),
    optionalElement: <LanguageWithFlag />,
    automationId: testIds.CountryAndLanguage,
  },
  {
    label: Settings.DELETE_ACCOUNT,
    isHidden: device.os !== 'ios',
    disabled: isGuest,
    onPress: createSettingOpener(Settings.DELETE_ACCOUNT, 'AccountDeleteScreen'),
    automationId: testIds.DeleteAccount,
  },
];

function AccountManagement() {
  const isGuest = useAppSelector(({ user }) => !user.data.uid);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={SettingsStyles.container}>
        <SettingsList settings={getAccountSettings(isGuest)} />
      </ScrollView>
    </ScreenWrapper>
  );
}

export const AccountManagementScreen = withScreenStyle(AccountManagement, {
  theme: ScreenTheme.light,
  headerTitleScreen: Settings.ACCOUNT_MANAGEMENT,
});
