import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissOrPop } from '@/core/navigation';
import { vkeDataSource } from '@/data';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type AnswerChanges, applyChanges, type Quiz, toggleAnswer } from '@/features/onboarding';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppDispatch, vkeFlows } from '@/store';
import { getConsumerId } from '@/store/consumerId';
import { automation, format } from '@/ui/automation';
import {
  Checkbox,
  CheckboxPreset,
  CTAButton,
  CTAButtonPreset,
  ErrorLabel,
  Ruler,
  RulerPreset,
  Touchable,
} from '@/ui/controls';
import {
  defineSchema,
  getBirthdayLabel,
  regexSchemaPresets,
  TextInputField,
  textContentPresets,
  useForm,
} from '@/ui/forms';
import { HeaderElementPreset, ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { trackSignInInteraction } from '../analytics';
import { AccountForm } from '../form/AccountForm';
import { getFormError } from '../form/getFormError';

const testIds = automation.id.OptionalRegistrationScreen;
const { Form, ONBOARDING_LAUNCH, OptionalRegistration, Screens } = trKeys;

type Props = StyledScreenProps & {
  /** Must be called whenever the screen closes, because the app waits for this call before it continues. */
  onFinishQuiz: () => void;
};

const parseBirthDate = (birthday: string) => {
  const [, month = 0, year = 0] = birthday.split('/').map(Number);
  return { month, year };
};

const getSelectedAnswers = ({ questions }: Quiz) =>
  questions.map(({ id, answers }) => ({
    id,
    answers: answers.filter(({ selected }) => selected).map((answer) => ({ id: answer.id })),
  }));

/**
 * Saves the birthday and the quiz answers. Members of the global loyalty programme can enter their birthday only on
 * this screen. Each request replaces the stored value, so all requests can be sent again after a failure.
 */
async function saveBirthdayAndAnswers(birthday: string, consumerId: string, quiz?: Quiz) {
  const { misc, user } = vkeDataSource;
  const saves: Promise<unknown>[] = [];
  if (birthday) {
    // Leaves out the consumer id until it is loaded, because an empty id would replace the stored one.
    const owner = consumerId ? { consumerId } : {};
    saves.push(
      user.saveUser({ preferences: { birth_date: parseBirthDate(birthday) }, ...owner }),
      misc.member({ birthday }),
    );
  }
  const answers = quiz ? getSelectedAnswers(quiz) : [];
  if (answers.some((question) => question.answers.length)) saves.push(misc.optionalUpdateQuiz(answers));
  await Promise.all(saves);
}

/** Welcomes a new member of Europe's loyalty programme and asks optional questions. */
function OptionalRegistrationPage({ componentId, updateScreenStyle, onFinishQuiz }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [fetchedQuiz, setFetchedQuiz] = useState<Quiz>();
  const [changes, setChanges] = useState<AnswerChanges>({});
  const consumerId = useRef('');
  const isOver = useRef(false);
  const quiz = fetchedQuiz && applyChanges(fetchedQuiz, changes);

  async function leave() {
    if (isOver.current) return;
    isOver.current = true;
    await navDismissOrPop({ componentId, navTransitionType: 'showModal' }).catch(ignore);
    onFinishQuiz();
  }

  const onMount = useEffectEvent(() => {
    updateScreenStyle({ headerOnDismissOrPop: leave });
    getConsumerId(dispatch)
      .then((id) => {
        consumerId.current = id ?? '';
        return vkeDataSource.misc.optionalFetchQuiz();
      })
      .then(setFetchedQuiz, ignore);
  });
  useEffect(() => onMount(), []);

  const formik = useForm({
    initialValues: { birthday: '' },
    validationSchema: () =>
      defineSchema({ birthday: regexSchemaPresets(tr).vkeBirthday.label(tr.string(Form.BIRTHDAY)) }),
    async onSubmit({ birthday }, form) {
      form.setStatus(undefined);
      const saving = saveBirthdayAndAnswers(birthday, consumerId.current, quiz);
      const failure = await saving.then(() => undefined, createAndLogVellsError);
      if (failure) return form.setStatus(failure);
      // Loads the member's record again, because every later change of it also sends the birthday that was loaded last.
      // Otherwise, the old birthday would replace the new one.
      if (birthday) vkeFlows.user.fetchUser(dispatch).catch(ignore);
      trackSignInInteraction('Optional');
      return leave();
    },
  });

  const hasAnswer = quiz?.questions.some(({ answers }) => answers.some(({ selected }) => selected));
  const birthday = tr.string(Form.BIRTHDAY);
  const submit = tr.string(OptionalRegistration.SUBMIT);
  return (
    <ScreenWrapper>
      <AccountForm formik={formik} inputAccessoryViewID="optionalRegistration" contentContainerStyle={styles.content}>
        <View style={styles.logo} testID={testIds.LoyaltyLogo}>
          <SvgRes.GoldLoopVertical aria-hidden />
        </View>
        <Text role="heading" style={styles.header} testID={testIds.Header}>
          {tr.string(OptionalRegistration.HEADER)}
        </Text>
        <Text style={styles.text} testID={testIds.WelcomeMessage}>
          {tr.string(OptionalRegistration.WELCOME_MESSAGE)}
        </Text>
        <Ruler preset={RulerPreset.horizontalMarginTop24} />
        <Text style={styles.benefit} testID={testIds.ExtraBenefitVerbiage}>
          {tr.string(OptionalRegistration.EXTRA_BENEFIT_VERBIAGE)}
        </Text>
        <TextInputField
          formik={formik}
          fieldName="birthday"
          {...textContentPresets.birthday}
          format="dd/mm/yyyy"
          label={getBirthdayLabel(tr, 'dd/mm/yyyy')}
          accessibilityLabel={birthday}
          returnKeyType="join"
          onSubmitEditing={formik.submitForm}
          automationId={testIds.BirthdayInput}
        />
        {quiz?.questions.map((question) => (
          <View key={question.id} style={styles.question}>
            <Text style={styles.questionText} testID={testIds.QuestionText}>
              {question.text}
            </Text>
            {question.answers.map((answer) => (
              <Checkbox
                key={answer.id}
                preset={CheckboxPreset.square}
                isSelected={answer.selected}
                label={answer.text}
                automationId={format(testIds.Answer, { index: answer.text })}
                onDebouncedSelect={() => setChanges((current) => toggleAnswer(current, question, answer))}
              />
            ))}
          </View>
        ))}
        <ErrorLabel error={getFormError(formik.status)} />
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={submit}
          automationId={testIds.SubmitCTA}
          loading={formik.isSubmitting}
          style={styles.submit}
          disabled={!formik.isValid && !hasAnswer}
          onDebouncedPress={formik.submitForm}
        />
        <Touchable role="link" testID={testIds.NotNowCTA} style={styles.notNow} onPress={leave}>
          <Text style={styles.link}>{tr.string(ONBOARDING_LAUNCH.cancelLinkText)}</Text>
        </Touchable>
      </AccountForm>
    </ScreenWrapper>
  );
}

export const OptionalRegistrationScreen = withScreenStyle(OptionalRegistrationPage, {
  theme: ScreenTheme.light,
  headerHideDismissOrPop: true,
  rightHeaderElements: [{ key: 'close', preset: HeaderElementPreset.closeButton }],
  accessibilityHeaderTitle: Screens.OptionalRegistrationScreen,
});

const text = { ...typography.paragraph, textAlign: 'center' } as const;

const styles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  logo: { alignItems: 'center', marginBottom: 24 },
  header: { ...typography.header2, textAlign: 'center', textTransform: 'uppercase', marginBottom: 12 },
  text,
  benefit: { ...text, marginVertical: 24 },
  question: { marginTop: 24, gap: 8 },
  questionText: typography.header4,
  submit: { marginTop: 32 },
  notNow: { minHeight: 44, alignItems: 'center', justifyContent: 'center', marginTop: 8 },
  link: { ...typography.paragraph, color: palette.black, textDecorationLine: 'underline' },
});
