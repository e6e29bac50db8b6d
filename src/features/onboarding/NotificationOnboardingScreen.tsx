import { useEffect, useState } from 'react';
import { navPush } from '@/core/navigation';
import { requestNotificationPermission } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { createRaceGuard } from '@/core/waiting';
import { imgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { automation } from '@/ui/automation';
import type { StyledScreenProps } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import {
  Location,
  trackNotificationsInteraction,
  trackPreferenceQuizInteraction,
  trackPreferenceQuizStep,
} from './analytics';
import { OnboardingPage } from './OnboardingPage';
import { PrivacyLine } from './PrivacyLine';
import { withStepIndicator } from './withStepIndicator';

const testIds = automation.id.SetPreferencesScreen;
const { ImageAltText, NotificationPreference: labels, Onboarding, OnboardingNotificationPermission, Screens } = trKeys;

const trackAnswer = (answer: string) => trackPreferenceQuizInteraction(3, answer, Location.PopUp);

function NotificationOnboarding({ componentId }: StyledScreenProps) {
  const tr = useTr();
  const [isAsking, setIsAsking] = useState(false);
  // If an iPhone is locked while the permission dialog is open, iOS closes the dialog and never reports a result. So
  // the button stays active, and only the result of the latest dialog counts.
  const [asks] = useState(createRaceGuard);
  const text = tr.string(OnboardingNotificationPermission.TEXT);

  useEffect(() => {
    trackNotificationsInteraction('AllowNotificationImpressions');
    trackPreferenceQuizStep(3, 'allow notifications', Location.PopUp);
  }, []);

  async function ask() {
    const { isLatest } = asks();
    const isAllowed = await requestNotificationPermission();
    if (!isLatest()) return;
    appStorage.pushNotificationPermission.setPushPermission(String(isAllowed));
    trackNotificationsInteraction('AllowNotificationClick');
    if (!isAllowed) trackAnswer('allow notifications:NOT NOW');
    setIsAsking(false);
    const allow_notifications = isAllowed ? 'Notification_allow' : 'Notification_denied';
    await navPush(componentId, { name: 'LocationOnboardingScreen', passProps: { allow_notifications } });
    if (!isAllowed) ToastNotification(tr.string(Onboarding.PUSH_NOTIFICATIONS_DENIED));
  }

  function goToNextScreen() {
    setIsAsking(true);
    trackAnswer('allow notifications:ALLOW NOTIFICATIONS');
    ask().catch(() => {});
    trackAnswer(`${text}\n${' '.repeat(10)}:ALLOW NOTIFICATIONS`);
  }

  return (
    <OnboardingPage
      title={tr.string(OnboardingNotificationPermission.TITLE)}
      text={text}
      privacyLine={<PrivacyLine texts={labels} automationId={testIds.PrivacyPolicyLink} />}
      picture={imgRes.notificationOnboardingScreen}
      pictureLabel={tr.string(ImageAltText.NOTIFICATION_ONBOARDING)}
      button={tr.string(isAsking ? labels.settingNotificationsButtonText : labels.buttonText)}
      onPress={goToNextScreen}
      ids={{
        title: testIds.NotificationTrackingTitle,
        text: testIds.NotificationTrackingText,
        picture: testIds.NotificationTrackingImage,
        button: testIds.AllowNotificationsCTA,
      }}
    />
  );
}

export const NotificationOnboardingScreen = withStepIndicator(
  NotificationOnboarding,
  1,
  Screens.NotificationOnboardingScreen,
);
