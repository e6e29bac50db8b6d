import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

/** `fitRating` is between 1 (very small) and 7 (very big). */
type Props = { fitRating: number; reviewsV2Enabled: boolean };

const testIds = automation.id.DetailedProductReview;
const { VERY_SMALL, TRUE_TO_SIZE, VERY_BIG } = trKeys.Reviews;
const tickPositions = [0, 25, 50, 75, 100];
const thumbSize = 16;

/** Shows a fit on a scale from very small to very big. */
export function FitRatingView({ fitRating, reviewsV2Enabled }: Props) {
  const tr = useTr();
  return (
    <View>
      <View aria-hidden style={styles.chart}>
        <View style={[styles.line, reviewsV2Enabled && styles.blackLine]} />
        {reviewsV2Enabled &&
          tickPositions.map((left) => <View key={left} style={[styles.tick, { left: `${left}%` }]} />)}
        <View style={styles.track} testID={testIds.FitRatingSlider}>
          <View style={[styles.thumb, { left: `${((fitRating - 1) / 6) * 100}%` }]} />
        </View>
      </View>
      <View style={styles.labels}>
        <Text style={styles.label} testID={testIds.FitRatingMinText}>
          {tr.string(VERY_SMALL)}
        </Text>
        {reviewsV2Enabled && (
          <Text style={[styles.label, styles.middle]} testID={testIds.FitRatingMedianText}>
            {tr.string(TRUE_TO_SIZE)}
          </Text>
        )}
        <Text style={[styles.label, styles.end]} testID={testIds.FitRatingMaxText}>
          {tr.string(VERY_BIG)}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { height: thumbSize, justifyContent: 'center' },
  line: { height: 1, backgroundColor: palette.rulerGrey },
  blackLine: { backgroundColor: palette.black },
  tick: { position: 'absolute', width: 1, height: 7, backgroundColor: palette.black },
  // The track is shorter than the line by the width of the thumb, so that the thumb does not reach beyond the line.
  track: { position: 'absolute', top: 0, left: 0, right: thumbSize, height: thumbSize },
  thumb: {
    position: 'absolute',
    width: thumbSize,
    height: thumbSize,
    borderRadius: thumbSize / 2,
    backgroundColor: palette.black,
  },
  labels: { flexDirection: 'row', columnGap: 8 },
  // All labels are equally wide, so that the second one is below the middle of the line.
  label: { ...typography.meta, flex: 1, marginTop: 8, marginBottom: 22 },
  middle: { textAlign: 'center' },
  end: { textAlign: 'right' },
});
