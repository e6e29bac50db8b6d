import { helpers, palette } from '@/design/theme';
import { AnimatedView, type DimensionValue, StyleSheet, View } from '@/platform/ui';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

const sections: DimensionValue[][] = [
  ['90%', '60%', '35%', '100%', '70%'],
  ['65%', '30%', '65%'],
  ['80%', '80%', '80%'],
];

export const StoreDetailsSkeleton = () => (
  <AnimatedView {...pulse} aria-hidden style={styles.page}>
    {sections.map((bars) => (
      <View key={bars.join(' ')} style={styles.section}>
        {bars.map((width, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the bars never change
          <View key={at} style={[styles.bar, { width }]} />
        ))}
      </View>
    ))}
  </AnimatedView>
);

const styles = StyleSheet.create({
  page: { gap: 40 },
  section: { gap: 12 },
  bar: { height: 16, backgroundColor: palette.skeletonGrey },
});
