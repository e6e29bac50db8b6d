import { helpers, palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AnimatedView, StyleSheet, View } from '@/platform/ui';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

/** Stands in for a bag that nobody has seen yet. */
export function BagSkeleton() {
  const tr = useTr();
  return (
    <View role="progressbar" accessible aria-label={tr.string(trKeys.Common.LOADING)}>
      <AnimatedView {...pulse}>
        {[0, 1, 2].map((row) => (
          <View key={row} style={styles.row}>
            <View style={styles.picture} />
            <View style={styles.texts}>
              <View style={styles.line} />
              <View style={[styles.line, styles.short]} />
            </View>
          </View>
        ))}
      </AnimatedView>
    </View>
  );
}

const grey = { backgroundColor: palette.skeletonGrey };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  picture: { ...grey, width: 104, height: 139 },
  texts: { flex: 1, gap: 12 },
  line: { ...grey, height: 16 },
  short: { width: '40%' },
});
