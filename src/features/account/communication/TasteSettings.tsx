import isEqual from 'lodash/isEqual';
import { useState } from 'react';
import { sendEvent } from '@/core/analytics/send';
import { navPush } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import {
  type Answer,
  type AnswerChanges,
  applyChanges,
  getQuizAnswers,
  getQuizQuestions,
  type Question,
  type Quiz,
  toggleAnswer,
} from '@/features/onboarding';
import { Accordion } from '@/framework/Accordion';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CTAButton, CTAButtonPreset } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { track } from './analytics';

const testIds = automation.id.EmailSettingsScreen;
const texts = trKeys.EmailSettings;
const analyticsLocation = 'account';

/**
 * Lets members edit their answers to the taste quiz, which decide what marketing e-mails show. Without answers, a
 * button opens the quiz.
 */
export function TasteSettings({ componentId }: { componentId: string }) {
  const tr = useTr();
  const quiz = useAppSelector(({ onboarding }) => onboarding?.data.onboardingQuiz);
  const isAnswered = quiz !== undefined && quiz.unanswered_count !== quiz.questions.length;

  function launchQuiz() {
    track('User Account Interaction', {
      section: 'Communication Preferences',
      action_detail: 'Launch Quiz',
      fields_updated: '',
    });
    navPush(componentId, { name: 'LaunchOnboardingQuizScreen' }).catch(() => {});
  }

  return (
    <View style={styles.part}>
      <Text role="heading" aria-level={2} style={typography.header3} testID={testIds.CommunicationPreferencesTitle}>
        {tr.string(texts.COMMUNICATION_PREFERENCES)}
      </Text>
      {isAnswered ? (
        <AnswerEditor saved={quiz} />
      ) : (
        <>
          <Text style={typography.paragraph} testID={testIds.CommunicationPreferencesText}>
            {tr.string(texts.COMMUNICATION_PREFERENCES_DESCRIPTION)}
          </Text>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(texts.LAUNCH_QUIZ)}
            automationId={testIds.LaunchQuizCTA}
            onDebouncedPress={launchQuiz}
          />
        </>
      )}
    </View>
  );
}

function AnswerEditor({ saved }: { saved: Quiz }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const customerId = useAppSelector(({ user }) => user.data.customerId);
  const [changes, setChanges] = useState<AnswerChanges>({});
  const [isSaving, setIsSaving] = useState(false);
  const quiz = applyChanges(saved, changes);

  function toggle(question: Question, answer: Answer, step: number) {
    setChanges((current) => toggleAnswer(current, question, answer));
    track('Preference Quiz Step', { step, quiz_question: question.title, location: analyticsLocation });
  }

  async function save() {
    if (!customerId || isSaving) return;
    setIsSaving(true);
    try {
      await chainActionCreators().onboarding.updateOnboarding(customerId, dispatch, quiz);
      // Keeps answers that the member has changed during the request, because they are not saved yet.
      setChanges((current) => (current === changes ? {} : current));
      track('Preference Quiz Close', {
        step: '',
        quiz_question: getQuizQuestions(quiz),
        quiz_answers: getQuizAnswers(quiz),
        location: analyticsLocation,
      });
      ToastNotification(tr.string(texts.EMAIL_PREFERENCES_SAVED));
    } catch (error) {
      await showErrorPopup(error);
    }
    setIsSaving(false);
  }

  return (
    <>
      <Text style={typography.paragraph} testID={testIds.QuizDescription}>
        {tr.string(texts.COMMUNICATION_PREFERENCES_DESCRIPTION_QUIZ)}
      </Text>
      <Text style={typography.italic} testID={testIds.QuizSubtitle}>
        {tr.string(texts.COMMUNICATION_PREFERENCES_DESCRIPTION_QUIZ_SUBTITLE)}
      </Text>
      <View style={styles.questions}>
        {quiz.questions.map((question, step) => (
          <Accordion
            key={question.id}
            paddingHorizontal={0}
            accessibilityLabel={question.title}
            analyticsFunctionOnToggle={() =>
              sendEvent('Preference Quiz Edit', { step, quiz_question: question.id, location: analyticsLocation })
            }
            title={
              <Text style={styles.question} testID={testIds.AccordionTitle}>
                {question.title}
              </Text>
            }
          >
            {question.answers.map((answer, index) => (
              <Checkbox
                key={answer.id}
                inline
                preset={CheckboxPreset.square}
                isSelected={answer.selected}
                label={answer.text}
                automationId={format(automation.id.OnboardingLaunchQuiz.Answers, { index })}
                onDebouncedSelect={() => toggle(question, answer, step)}
              />
            ))}
          </Accordion>
        ))}
      </View>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(texts.SAVE_PREFERENCES)}
        disabled={isEqual(quiz, saved)}
        loading={isSaving}
        automationId={testIds.SavePreferencesCTA}
        onDebouncedPress={save}
      />
    </>
  );
}

const styles = StyleSheet.create({
  part: { gap: 16 },
  questions: { borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  question: { ...typography.header4, textTransform: 'uppercase' },
});
