import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

type Props = {
  ratingDistribution: readonly { value: number; count: number }[];
  /** Called with the stars of the tapped row. If it is missing, the rows cannot be tapped. */
  applyRatingFilter?: (stars: number) => void;
};

const testIds = automation.id.DetailedProductReview;

/** How many reviews have each number of stars. The longest bar fills its row. */
export function RatingSnapshotView({ ratingDistribution, applyRatingFilter }: Props) {
  const tr = useTr();
  const most = Math.max(...ratingDistribution.map(({ count }) => count));
  return (
    <View>
      <Text role="heading" style={typography.header4} testID={testIds.RatingSnapshotTitle}>
        {tr.string(trKeys.Reviews.RATING_SNAPSHOT)}
      </Text>
      {ratingDistribution.map(({ value, count }) => (
        <Touchable
          key={value}
          role={applyRatingFilter && 'button'}
          disabled={count === 0 || !applyRatingFilter}
          hitSlop={4}
          testID={format(testIds.SnapshotRows, { index: value })}
          style={styles.row}
          onPress={() => applyRatingFilter?.(value)}
        >
          <Text style={styles.stars}>
            {value}
            {tr.string(trKeys.Reviews.STARS)}
          </Text>
          <View style={styles.track}>
            <View style={[styles.bar, { width: `${most ? (count / most) * 100 : 0}%` }]} />
          </View>
          <Text style={styles.count}>{count}</Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 16, marginTop: 16 },
  // The Czech "HVĚZDIČKY" needs more room than "STARS".
  stars: { ...typography.header4, minWidth: '20%', paddingRight: 8 },
  track: { flex: 1 },
  bar: { height: 16, backgroundColor: palette.black },
  count: { ...typography.meta, width: '20%', paddingLeft: 26 },
});
