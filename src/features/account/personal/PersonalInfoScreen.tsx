import { trKeys } from '@/i18n';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import type { ScreenProps } from './usePersonalInfo';

const PersonalInfoContainer = withRegion<ScreenProps>(
  () => (require('./PersonalInfoVKA') as typeof import('./PersonalInfoVKA')).PersonalInfoVKAContainer,
  () => (require('./PersonalInfoVKE') as typeof import('./PersonalInfoVKE')).PersonalInfoVKEContainer,
  () => (require('./PersonalInfoMerak') as typeof import('./PersonalInfoMerak')).PersonalInfoMERAKContainer,
);

/** Lets members edit their name, contact details and birthday. */
export const PersonalInfoScreen = withScreenStyle(withScreenWrapper(PersonalInfoContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.PersonalInformation.PERSONAL_INFORMATION,
});
