import { useEffect } from 'react';
import { goldLoopEnabled, isGoldLoopGlobal } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { isAppTrackingTransparencyAvailable } from '@/core/versions';
import { imgRes, SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ScreenTheme, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import {
  Location,
  trackPreferenceQuizClose,
  trackPreferenceQuizInteraction,
  trackPreferenceQuizStep,
} from './analytics';
import { OnboardingPage } from './OnboardingPage';
import { PrivacyLine } from './PrivacyLine';

const testIds = automation.id.SetPreferencesScreen;
const { ONBOARDING_WELCOME, Onboarding, ImageAltText, Screens } = trKeys;

function onDismiss() {
  trackPreferenceQuizClose(1, 'welcome', {}, Location.PopUp);
  return true;
}

function WelcomeOnboarding({ componentId, updateScreenStyle }: StyledScreenProps) {
  const tr = useTr();
  const firstName = useAppSelector(({ user }) => user.data.firstName);
  const isAmerican = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode === 'US');
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  const hasProgramme = useAppSelector(goldLoopEnabled);

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(() => {
    trackPreferenceQuizStep(1, 'Welcome', Location.PopUp);
    updateScreenStyle({ headerOnDismissOrPop: onDismiss });
  }, []);

  function goToNextScreen() {
    trackPreferenceQuizInteraction(1, 'welcome:personalize', Location.PopUp);
    const next = isAppTrackingTransparencyAvailable()
      ? 'AppTrackingTransparencyScreen'
      : 'NotificationOnboardingScreen';
    navPush(componentId, { name: next }).catch(() => {});
  }

  return (
    <OnboardingPage
      logo={
        <View testID={testIds.GoldLoopTitle} style={styles.logo}>
          {isGlobal || isAmerican ? <SvgRes.GoldLoopVertical /> : hasProgramme && <SvgRes.GoldLoop />}
        </View>
      }
      title={firstName && tr.string(ONBOARDING_WELCOME.TITLE, { firstName })}
      text={tr.string(ONBOARDING_WELCOME.TEXT)}
      privacyLine={<PrivacyLine texts={Onboarding} automationId={testIds.PrivacyPolicyLink} />}
      picture={imgRes.welcomeOnboardingScreen}
      pictureLabel={tr.string(ImageAltText.WELCOME_ONBOARDING_SCREEN)}
      button={tr.string(Onboarding.buttonText)}
      onPress={goToNextScreen}
      ids={{
        title: testIds.WelcomeTitle,
        text: testIds.WelcomeText,
        picture: testIds.WelcomeImage,
        button: testIds.SetPreferencesCTA,
      }}
    />
  );
}

export const WelcomeOnboardingScreen = withScreenStyle(WelcomeOnboarding, {
  theme: ScreenTheme.light,
  skipBackhandler: true,
  accessibilityHeaderTitle: Screens.WelcomeOnboardingScreenContainer,
});

const styles = StyleSheet.create({ logo: { alignItems: 'center', marginBottom: 24 } });
