import { useEffect } from 'react';
import { navPush } from '@/core/navigation';
import { requestAppTrackingTransparency } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { imgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { automation } from '@/ui/automation';
import { ScreenTheme, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { OnboardingPage } from './OnboardingPage';
import { PrivacyLine } from './PrivacyLine';

const testIds = automation.id.SetPreferencesScreen;
const { AppTrackingTransparencyPreference: texts, ImageAltText, Onboarding, Screens, Settings } = trKeys;

function AppTrackingTransparency({ componentId, navTransitionType, updateScreenStyle }: StyledScreenProps) {
  const tr = useTr();

  useEffect(() => {
    updateScreenStyle(
      navTransitionType === 'push'
        ? { headerStepIndicator: { current: 1, total: 3 } }
        : { headerTitleScreen: Settings.APP_TRACKING_TRANSPARENCY, skipBackhandler: true },
    );
  }, [navTransitionType, updateScreenStyle]);

  async function ask() {
    const isAllowed = await requestAppTrackingTransparency();
    await appStorage.appTrackingTransparency.setAppTrackingTransparency(isAllowed);
    await navPush(componentId, { name: 'NotificationOnboardingScreen' });
    if (!isAllowed) ToastNotification(tr.string(Onboarding.APP_TRACKING_TRANSPARENCY_DENIED));
  }

  return (
    <OnboardingPage
      title={tr.string(texts.Title)}
      text={tr.string(texts.Text)}
      privacyLine={<PrivacyLine hideCountrySelector texts={texts} automationId={testIds.PrivacyPolicyLink} />}
      picture={imgRes.appTrackingTransparencyScreen}
      pictureLabel={tr.string(ImageAltText.APP_TRACKING_TRANSPARENCY)}
      button={tr.string(texts.buttonText)}
      onPress={() => ask().catch(() => {})}
      ids={{
        title: testIds.AppTrackingTitle,
        text: testIds.AppTrackingText,
        picture: testIds.AppTrackingImage,
        button: testIds.SetPreferencesCTA,
      }}
    />
  );
}

export const AppTrackingTransparencyScreen = withScreenStyle(AppTrackingTransparency, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: Screens.AppTrackingTransparencyScreen,
});
