import { useEffect, useState } from 'react';
import { onboardingQuizEnabled } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { requestLocationPermission } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { trackLocation } from '@/core/tracking';
import { createRaceGuard } from '@/core/waiting';
import { imgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { getState, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import type { StyledScreenProps } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import {
  Location,
  trackNotificationsInteraction,
  trackPreferenceQuizClose,
  trackPreferenceQuizInteraction,
  trackPreferenceQuizStep,
} from './analytics';
import { closeQuestions } from './closeQuestions';
import { markUserAsOnboarded } from './markUserAsOnboarded';
import { OnboardingPage } from './OnboardingPage';
import { PrivacyLine } from './PrivacyLine';
import { withStepIndicator } from './withStepIndicator';

const testIds = automation.id.SetPreferencesScreen;
const { ImageAltText, LocationPreference: labels, Onboarding, OnboardingLocationPermission, Screens } = trKeys;

/** True if the member gets marketing e-mails but has not answered any question about their content. */
function isQuizDue() {
  const { onboarding, user } = getState();
  const quiz = onboarding?.data.onboardingQuiz;
  const isUnanswered = quiz?.unanswered_count === quiz?.questions.length;
  return onboardingQuizEnabled() && user.data.userEmailSettingsOptIn === true && isUnanswered;
}

type Props = StyledScreenProps & { allow_notifications?: 'Notification_allow' | 'Notification_denied' };

function LocationOnboarding({
  componentId,
  allow_notifications,
  headerStepIndicator,
  navTransitionType = 'push',
}: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isAsking, setIsAsking] = useState(false);
  // If an iPhone is locked while the permission dialog is open, iOS closes the dialog and never reports a result. So
  // the button stays active, and only the result of the latest dialog counts.
  const [asks] = useState(createRaceGuard);
  const text = tr.string(OnboardingLocationPermission.TEXT);

  useEffect(() => {
    trackNotificationsInteraction('AllowLocationServicesImpression');
    trackPreferenceQuizStep(4, 'allow location access', Location.PopUp);
  }, []);

  async function nextOrDismiss(isAllowed: boolean) {
    const answers = {
      allowLocation: isAllowed ? 'ALLOW LOCATION ACCESS' : 'NOT NOW',
      allow_notifications: allow_notifications === 'Notification_allow' ? 'ALLOW NOTIFICATIONS' : 'NOT NOW',
    };
    trackPreferenceQuizClose(4, 'allow location access', answers, Location.PopUp);
    if (!isAllowed) {
      ToastNotification(tr.string(Onboarding.LOCATION_SERVICES_DENIED));
      const response = `${text}\n${' '.repeat(8)}:Allow Location Access`;
      trackPreferenceQuizInteraction(headerStepIndicator?.current ?? 0, response, navTransitionType);
    }
    if (isQuizDue()) await navPush(componentId, { name: 'LaunchOnboardingQuizScreen' });
    else await closeQuestions(componentId, false);
  }

  async function goToNextScreen() {
    const { isLatest } = asks();
    setIsAsking(true);
    trackPreferenceQuizInteraction(4, 'allow location access:ALLOW LOCATION ACCESS', Location.PopUp);
    markUserAsOnboarded(dispatch);
    const isAllowed = await requestLocationPermission();
    if (!isLatest()) return;
    trackLocation().catch(() => {});
    if (!isAllowed) trackPreferenceQuizInteraction(4, 'allow location access:NOT NOW', Location.PopUp);
    setIsAsking(false);
    await appStorage.locationPermissions.setLocationPermission(String(isAllowed));
    trackNotificationsInteraction('AllowLocationServicesClick');
    await nextOrDismiss(isAllowed).catch(() => {});
  }

  return (
    <OnboardingPage
      title={tr.string(OnboardingLocationPermission.TITLE)}
      text={text}
      privacyLine={<PrivacyLine texts={labels} automationId={testIds.PrivacyPolicyLink} />}
      picture={imgRes.locationOnboardingScreen}
      pictureLabel={tr.string(ImageAltText.LOCATION_ONBOARDING)}
      button={tr.string(isAsking ? labels.settingLocationPreferencesButtonText : labels.buttonText)}
      onPress={goToNextScreen}
      ids={{
        title: testIds.LocationTrackingTitle,
        text: testIds.LocationTrackingText,
        picture: testIds.LocationTrackingImage,
        button: testIds.AllowLocationAccessCTA,
      }}
    />
  );
}

export const LocationOnboardingScreen = withStepIndicator(
  LocationOnboarding,
  2,
  Screens.LocationOnboardingScreenContainer,
);
