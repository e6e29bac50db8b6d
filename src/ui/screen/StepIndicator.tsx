import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View, type ViewProps } from '@/platform/ui';
import { automation } from '@/ui/automation';

export type Steps = { current: number; total: number };

export const StepIndicator = ({ active, minimised, ...props }: ViewProps & { active: boolean; minimised: boolean }) => (
  <View
    testID={automation.id.NavigationBar.ProgressBarCount}
    style={[styles.segment, minimised && styles.minimised, active && styles.active]}
    {...props}
  />
);

export const StepIndicators = ({ total, current }: Steps) => (
  <View
    accessible
    role="progressbar"
    aria-label={useTr().string(trKeys.ProgressBar.PROGRESS_STEP, { step: current, totalSteps: total })}
    accessibilityValue={{ min: 1, max: total, now: current - 1 }}
    testID={automation.id.NavigationBar.ProgressBarContainer}
    style={styles.row}
  >
    {Array.from({ length: total }, (_, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: steps have no other identity than their position
      <StepIndicator key={at} active={at === current - 1} minimised={total > 4} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: 5 },
  segment: { width: 44, height: 2, marginHorizontal: 2, backgroundColor: palette.indicatorDefault },
  minimised: { width: 34 },
  active: { backgroundColor: palette.indicatorActiveGray },
});
