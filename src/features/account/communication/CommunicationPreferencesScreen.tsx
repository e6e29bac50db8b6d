import type { NavTransitionType } from '@/core/navigation';
import { trKeys } from '@/i18n';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';

type Props = { componentId: string; navTransitionType?: NavTransitionType };

const loadSharedPreferences = () =>
  (require('./CommunicationPreferencesVKE') as typeof import('./CommunicationPreferencesVKE')).CommunicationPreferences;

const CommunicationPreferencesContainer = withRegion<Props>(
  loadSharedPreferences,
  loadSharedPreferences,
  () =>
    (require('./CommunicationPreferencesMerak') as typeof import('./CommunicationPreferencesMerak'))
      .CommunicationPreferencesMerak,
);

/** Lets a member choose which e-mails, text messages and notifications to receive. */
export const CommunicationPreferencesScreen = withScreenStyle(withScreenWrapper(CommunicationPreferencesContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.CommunicationPreferences.COMMUNICATION_PREFERENCES,
});
