import { useEffect, useEffectEvent } from 'react';
import { navPush } from '@/core/navigation';
import { imgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import {
  Location,
  trackPreferenceQuizClose,
  trackPreferenceQuizInteraction,
  trackPreferenceQuizStep,
} from './analytics';
import { closeQuestions } from './closeQuestions';
import { markUserAsOnboarded } from './markUserAsOnboarded';
import { OnboardingPage } from './OnboardingPage';
import { PrivacyLine } from './PrivacyLine';
import { quizScreenStyle } from './quizScreenStyle';

const testIds = automation.id.OnboardingLaunchQuiz;
const { ONBOARDING_LAUNCH: texts, Screens } = trKeys;

const trackQuizClose = () => trackPreferenceQuizClose(5, 'Launch', {}, Location.PopUp);

type Props = StyledScreenProps & { isModal?: boolean; onFinish?: () => unknown };

function LaunchOnboardingQuiz({ componentId, updateScreenStyle, isModal = false, onFinish }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const customerId = useAppSelector(({ user }) => user.data.customerId);
  const uid = useAppSelector(({ user }) => user.data.uid);
  const title = useAppSelector(({ onboarding }) => onboarding?.data.onboardingQuiz?.title);

  const close = useEffectEvent(async () => {
    trackQuizClose();
    await closeQuestions(componentId);
    onFinish?.();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(() => {
    trackPreferenceQuizStep(5, 'Launch', Location.PopUp);
    const leave = () => close();
    // The phone's back button closes the quiz, too. `onFinish` must be called in any case, because the caller waits for
    // it.
    updateScreenStyle({ onStepIndicatorHeaderDismiss: leave, headerOnDismissOrPop: leave });
    if (customerId)
      chainActionCreators()
        .onboarding.fetchOnboarding(customerId, dispatch)
        .catch(() => {});
  }, []);

  function launch() {
    trackPreferenceQuizInteraction(5, 'Launch', Location.PopUp);
    const passProps = { customerId, uid, onFinish };
    navPush(componentId, { name: 'OnboardingQuizScreen', passProps }).catch(() => {});
  }

  async function decline() {
    markUserAsOnboarded(dispatch);
    await closeQuestions(componentId, false);
    trackQuizClose();
    onFinish?.();
  }

  return (
    <OnboardingPage
      title={title || tr.string(texts.title)}
      text={tr.string(texts.text)}
      privacyLine={<PrivacyLine texts={texts} automationId={testIds.PrivacyPolicyLink} />}
      picture={imgRes.launchOnboardingScreen}
      button={tr.string(texts.buttonText)}
      onPress={launch}
      ids={{ title: testIds.Title, text: testIds.TextDescription, button: testIds.LaunchQuizCTA }}
      topStyle={{ paddingTop: isModal ? 0 : 66 }}
    >
      <Touchable role="link" testID={testIds.NotNowCTA} style={styles.link} onPress={decline}>
        <Text style={typography.metaBold}>{tr.string(texts.cancelLinkText)}</Text>
      </Touchable>
    </OnboardingPage>
  );
}

export const LaunchOnboardingQuizScreen = withScreenStyle(LaunchOnboardingQuiz, {
  ...quizScreenStyle,
  accessibilityHeaderTitle: Screens.LaunchOnboardingQuizScreenContainer,
});

const styles = StyleSheet.create({
  link: { minHeight: 44, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
});
