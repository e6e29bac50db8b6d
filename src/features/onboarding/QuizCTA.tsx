import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';

const testIds = automation.id.OnboardingLaunchQuiz;

type Props = {
  isLast: boolean;
  isSaving: boolean;
  canSkip: boolean;
  onPress: () => unknown;
  onSkip: () => unknown;
};

export function QuizCTA({ isLast, isSaving, canSkip, onPress, onSkip }: Props) {
  const tr = useTr();
  const { buttonText, savePreferences, cancelLinkText } = trKeys.OnboardingQuiz;
  return (
    <View style={styles.bottom}>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(isLast ? savePreferences : buttonText).toUpperCase()}
        loading={isSaving}
        disabled={isSaving}
        automationId={testIds.NextCTA}
        onDebouncedPress={onPress}
      />
      {canSkip && (
        <Touchable role="link" testID={testIds.NoPreferenceCTA} style={styles.link} onPress={onSkip}>
          <Text style={typography.metaBold}>{tr.string(cancelLinkText)}</Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bottom: { marginTop: 'auto', paddingTop: 32 },
  link: { minHeight: 44, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
});
