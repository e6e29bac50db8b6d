import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

const testIds = automation.id.OnboardingLaunchQuiz;

export function QuizHeader({ title, question }: { title: string; question: string }) {
  const tr = useTr();
  return (
    <View style={styles.header}>
      <Text role="heading" testID={testIds.Title} style={styles.title}>
        {title || tr.string(trKeys.ONBOARDING_LAUNCH.title)}
      </Text>
      <Text testID={testIds.QuestionName} style={styles.question}>
        {question}
      </Text>
      <Text testID={testIds.SelectAllThatApply} style={typography.italic}>
        {tr.string(trKeys.OnboardingQuiz.selectAll)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { alignItems: 'center', marginBottom: 24 },
  title: { ...typography.header2, textAlign: 'center', textTransform: 'uppercase', marginBottom: 16 },
  question: { ...typography.paragraph, textAlign: 'center', marginBottom: 8 },
});
