import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { getProgressSteps, type VoucherStage } from './stages';

const testIds = automation.id.ProfileScreen;

type Props = { currency: string; coins: number; stages: VoucherStage[] };

/** A line with a mark for each voucher. The line is red up to the number of coins that the member has. */
export function HorizontalProgressBar({ currency, coins, stages }: Props) {
  const tr = useTr();
  const { fontScale } = useWindowDimensions();
  const steps = getProgressSteps(stages, coins);
  const worth = (value: number) => (currency === '£' ? currency + value : value + currency);
  return (
    <View style={[styles.track, { marginBottom: 18 + labelHeight * fontScale }]} testID={testIds.ProgressBarContainer}>
      {steps.map(({ value, price, isReached, percent }, step) => (
        <View
          key={price ?? 'start'}
          role="progressbar"
          accessible
          aria-label={tr.string(trKeys.ProgressBar.PROGRESS_STEP, { step: step + 1, totalSteps: steps.length })}
          aria-valuenow={Math.round(percent)}
          aria-valuemin={0}
          aria-valuemax={100}
          style={styles.slot}
          testID={testIds.HorizontalBar}
        >
          <View style={[styles.bar, { width: `${percent}%` }]} />
          <View style={[styles.circle, isReached && styles.reached]}>
            <View style={styles.dot} />
          </View>
          <Text style={styles.label} testID={format(testIds.Coins, { index: price ?? '' })}>
            {price === undefined ? '0' : `${worth(value)}\n${price}`}
          </Text>
        </View>
      ))}
    </View>
  );
}

const circleSize = 20;
/** Height of the two lines of text below each mark. */
const labelHeight = 32;

const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    height: 8,
    marginTop: 16,
    marginLeft: circleSize / 2,
    borderRadius: 15,
    backgroundColor: palette.accessibleGrey,
  },
  slot: { flex: 1 },
  bar: {
    position: 'absolute',
    height: 8,
    borderTopRightRadius: 15,
    borderBottomRightRadius: 15,
    backgroundColor: palette.red,
  },
  circle: {
    position: 'absolute',
    top: (8 - circleSize) / 2,
    left: -circleSize / 2,
    width: circleSize,
    height: circleSize,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: circleSize / 2,
    backgroundColor: palette.accessibleGrey,
  },
  reached: { backgroundColor: palette.red },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: palette.white },
  label: {
    ...typography.meta,
    position: 'absolute',
    top: 20,
    left: -30,
    width: 60,
    letterSpacing: 0,
    textAlign: 'center',
  },
});
