import { palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset } from '@/ui/controls';
import { type Answer, type Question, splitIntoFitGroups, splitSentence } from './quiz';

type Props = { question: Question; onToggle: (answer: Answer) => void };

type RowProps = {
  answer: Answer;
  position: number;
  label: string;
  subLabel?: string;
  onToggle: Props['onToggle'];
};

const AnswerRow = ({ answer, position, label, subLabel, onToggle }: RowProps) => (
  <Checkbox
    preset={CheckboxPreset.square}
    isSelected={answer.selected}
    label={label}
    subLabelText={subLabel}
    boldLabel={subLabel !== undefined}
    biggerLabelText={subLabel !== undefined}
    textStyle={typography.paragraph}
    automationId={format(automation.id.OnboardingLaunchQuiz.Answers, { index: position })}
    onDebouncedSelect={() => onToggle(answer)}
  />
);

/** The questions "denimfit" and "shopping" have their own layouts. */
export function QuizAnswers({ question, onToggle }: Props) {
  const { id, answers } = question;
  if (id === 'denimfit') return <FitGroups question={question} onToggle={onToggle} />;
  return (
    <View style={styles.answers}>
      {answers.map((answer, position) => {
        const [label, subLabel] = id === 'shopping' ? splitSentence(answer.text) : [answer.text];
        return (
          <AnswerRow
            key={answer.id}
            answer={answer}
            position={position}
            label={label}
            subLabel={subLabel?.trim()}
            onToggle={onToggle}
          />
        );
      })}
    </View>
  );
}

const FitGroups = ({ question, onToggle }: Props) => (
  <View style={styles.groups}>
    {splitIntoFitGroups(question).map(({ title, rows }, at) => (
      <Accordion
        key={title || at}
        paddingHorizontal={0}
        accessibilityLabel={title}
        title={
          <Text testID={automation.id.EmailSettingsScreen.AccordionTitle} style={styles.groupTitle}>
            {title}
          </Text>
        }
      >
        {rows.map(({ answer, label }) => (
          <AnswerRow
            key={answer.id}
            answer={answer}
            position={question.answers.indexOf(answer)}
            label={label}
            onToggle={onToggle}
          />
        ))}
      </Accordion>
    ))}
  </View>
);

const styles = StyleSheet.create({
  answers: { gap: 8 },
  groups: { borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  groupTitle: { ...typography.header4, textTransform: 'uppercase' },
});
