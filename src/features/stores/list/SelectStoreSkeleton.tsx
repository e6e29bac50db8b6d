import { helpers, palette } from '@/design/theme';
import { AnimatedView, StyleSheet, View } from '@/platform/ui';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

/** Shown while the stores are loading. */
export const SelectStoreSkeleton = () => (
  <AnimatedView {...pulse} aria-hidden style={styles.page}>
    {['first', 'second', 'third', 'fourth'].map((row) => (
      <View key={row} style={styles.row}>
        <View style={[styles.bar, { width: 60 }]} />
        <View style={[styles.bar, { width: '60%', height: 20 }]} />
        <View style={[styles.bar, { width: '80%' }]} />
      </View>
    ))}
  </AnimatedView>
);

const styles = StyleSheet.create({
  page: { flex: 1, padding: 24, gap: 40 },
  row: { gap: 10 },
  bar: { height: 14, backgroundColor: palette.skeletonGrey },
});
