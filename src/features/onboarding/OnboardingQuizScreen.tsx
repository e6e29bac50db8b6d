import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { sendEvent as track } from '@/core/analytics/send';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { trKeys } from '@/i18n';
import { ScrollView, StyleSheet } from '@/platform/ui';
import {
  ApiRequestStatus,
  chainActionCreators,
  dataUpdateStatus,
  getState,
  requestResult,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { FailureNotice, Spinner } from '@/ui/controls';
import { type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { closeQuestions } from './closeQuestions';
import { QuizAnswers } from './QuizAnswers';
import { QuizCTA } from './QuizCTA';
import { QuizHeader } from './QuizHeader';
import {
  type Answer,
  type AnswerChanges,
  applyChanges,
  getCurrentQuestionAnswers,
  getQuizAnswers,
  getQuizQuestions,
  type Quiz,
  toggleAnswer,
} from './quiz';
import { quizScreenStyle } from './quizScreenStyle';

const trackQuizClose = (step: number, quiz: Quiz) =>
  track('Preference Quiz Close', {
    step,
    quiz_question: getQuizQuestions(quiz),
    quiz_answers: getQuizAnswers(quiz),
    location: 'onboarding',
  });

function trackSavedAnswers(step: number) {
  // Takes the question from the Redux store, because only saved answers are reported.
  const question = getState().onboarding?.data.onboardingQuiz?.questions[step];
  if (!question) return;
  const { title: quiz_question } = question;
  const quiz_response = getCurrentQuestionAnswers(question);
  track('Preference Quiz Interaction', { step, quiz_question, location: 'Onboarding', quiz_response });
  track('Preference Quiz Step', { step, quiz_question, location: 'onboarding' });
}

type Props = StyledScreenProps & { onFinish?: () => unknown };

function OnboardingQuiz(props: Props) {
  const { componentId, updateScreenStyle, onFinish } = props;
  const dispatch = useAppDispatch();
  const quiz = useAppSelector(({ onboarding }) => onboarding?.data.onboardingQuiz);
  const request = useAppSelector((state) => requestResult(state, 'onboarding', 'fetchOnboarding'));
  const customerId = useAppSelector(({ user }) => user.data.customerId);

  const leave = async () => {
    await closeQuestions(componentId);
    onFinish?.();
  };
  const giveUp = useEffectEvent(leave);
  const hasQuestions = Boolean(quiz?.questions.length);
  useEffect(() => {
    // Each question sets its own handlers for closing, so this sets them only if there are no questions.
    if (hasQuestions) return;
    const close = () => giveUp();
    updateScreenStyle({ onStepIndicatorHeaderDismiss: close, headerOnDismissOrPop: close });
  }, [hasQuestions, updateScreenStyle]);

  if (quiz?.questions.length) return <Questions {...props} fetched={quiz} leave={leave} />;
  if (request?.status === ApiRequestStatus.Pending) return <Spinner style={styles.spinner} />;
  const load = () => {
    if (customerId) chainActionCreators().onboarding.fetchOnboarding(customerId, dispatch).catch(ignore);
  };
  return <FailureNotice error={request?.error as VellsException | undefined} onRetry={load} />;
}

type QuestionsProps = Props & { fetched: Quiz; leave: () => Promise<void> };

function Questions({ fetched, headerStepIndicator, updateScreenStyle, leave }: QuestionsProps) {
  const dispatch = useAppDispatch();
  const customerId = useAppSelector(({ user }) => user.data.customerId);
  const isSaving = useAppSelector((state) => dataUpdateStatus(state, 'onboarding').hasPendingRequest) ?? false;
  const [changes, setChanges] = useState<AnswerChanges>({});
  const [isChanged, setIsChanged] = useState(false);

  const quiz = applyChanges(fetched, changes);
  const total = quiz.questions.length;
  const index = Math.min(Math.max((headerStepIndicator?.current ?? 0) - 1, 0), total - 1);
  const question = quiz.questions[index];
  const isLast = index === total - 1;
  const visibleIndex = useRef(index);
  useEffect(() => {
    visibleIndex.current = index;
  }, [index]);

  const showQuestion = (step: number) =>
    updateScreenStyle({ headerStepIndicator: { current: step + 1, total }, headerHideDismissOrPop: step === 0 });

  const prepareHeader = useEffectEvent(() => {
    if (!headerStepIndicator) showQuestion(0);
    const close = () => {
      trackQuizClose(index + 1, quiz);
      return leave();
    };
    updateScreenStyle({
      onStepIndicatorHeaderDismiss: close,
      // The phone's back button returns to the previous question. At the first question, it closes the quiz.
      headerOnDismissOrPop: () => (index ? showQuestion(index - 1) : close()),
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question sets its own handlers for closing
  useEffect(() => prepareHeader(), [index]);

  if (!question) return null;

  async function save() {
    if (!customerId) return;
    // A change during the request needs another request.
    setIsChanged(false);
    await chainActionCreators().onboarding.updateOnboarding(customerId, dispatch, quiz);
    // Keeps answers that were changed during the request, because they are not saved yet.
    setChanges((current) => (current === changes ? {} : current));
  }

  async function next(saved?: Promise<void>) {
    if (isLast) {
      trackQuizClose(index, quiz);
      await leave();
      return;
    }
    await saved;
    // While the answers were being saved, the shopper may have gone to another question.
    if (visibleIndex.current !== index) return;
    trackSavedAnswers(index);
    showQuestion(index + 1);
  }

  function toggle(answer: Answer) {
    setChanges((current) => toggleAnswer(current, question as NonNullable<typeof question>, answer));
    setIsChanged(true);
  }

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <QuizHeader title={quiz.title} question={question.text} />
      <QuizAnswers key={question.id} question={question} onToggle={toggle} />
      <QuizCTA
        isLast={isLast}
        isSaving={isSaving}
        canSkip={question.can_skip}
        onPress={() => next(isChanged ? save().catch(() => setIsChanged(true)) : undefined)}
        onSkip={() => next()}
      />
    </ScrollView>
  );
}

export const OnboardingQuizScreen = withScreenStyle(OnboardingQuiz, {
  ...quizScreenStyle,
  accessibilityHeaderTitle: trKeys.Screens.OnboardingQuizScreen,
});

const styles = StyleSheet.create({
  spinner: { flex: 1 },
  page: { flexGrow: 1, paddingHorizontal: 24, paddingTop: 16, paddingBottom: 24 },
});
