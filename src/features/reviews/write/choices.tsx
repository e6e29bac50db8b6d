import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset } from '@/ui/controls';
import type { useForm } from '@/ui/forms';
import type { ReviewValues } from './review';

export type ReviewForm = ReturnType<typeof useForm<ReviewValues>>;

export const Title = ({ children, testID }: { children: string; testID?: string }) => (
  <Text role="heading" style={styles.title} testID={testID}>
    {children.toUpperCase()}
  </Text>
);

type Props = {
  formik: ReviewForm;
  fieldName: 'wouldYouRecommended' | 'employee';
  question: string;
  testID: string;
};

const testIds = automation.id.ReviewScreen;
const automationIds = {
  wouldYouRecommended: testIds.RadioOptionsYesOrNowouldYouRecommended,
  employee: testIds.RadioOptionsYesOrNoemployee,
};

/** A yes-or-no question that the reviewer can leave unanswered. */
export function YesNoQuestion({ formik, fieldName, question, testID }: Props) {
  const tr = useTr();
  const { YES, NO } = trKeys.WriteReview;
  return (
    <View role="group" aria-label={question}>
      <Text style={typography.meta} testID={testID}>
        {question}
      </Text>
      <View style={styles.answers}>
        {[true, false].map((answer, index) => (
          <Checkbox
            key={String(answer)}
            preset={CheckboxPreset.circle}
            label={tr.string(answer ? YES : NO)}
            isSelected={formik.values[fieldName] === answer}
            automationId={format(automationIds[fieldName], { index })}
            onDebouncedSelect={() => formik.setFieldValue(fieldName, answer)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  title: typography.header4,
  answers: { flexDirection: 'row', gap: 24, marginLeft: -13 },
});
