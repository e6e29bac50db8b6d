import { helpers, palette } from '@/design/theme';
import { AnimatedView, StyleSheet, View } from '@/platform/ui';
import { TwoColumnsGrid } from './TwoColumnsGrid';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

export function ProductListSkeleton({ fillAmount = 6 }: { fillAmount?: number }) {
  return (
    <AnimatedView {...pulse} aria-hidden style={styles.skeleton}>
      <View style={styles.skeletonFilter} />
      <TwoColumnsGrid
        data={Array.from({ length: fillAmount }, (_, id) => ({ id }))}
        renderItem={() => <ProductListItemSkeleton />}
        listViewProps={{ scrollEnabled: false }}
      />
    </AnimatedView>
  );
}

export const ProductListItemSkeleton = () => (
  <View>
    <View style={styles.skeletonImage} />
    <View style={styles.skeletonTextLarge} />
    <View style={styles.skeletonTextSmall} />
    <View style={styles.skeletonProductListItemDivider} />
  </View>
);

const styles = StyleSheet.create({
  skeleton: { flex: 1 },
  skeletonFilter: { width: '100%', height: 45 },
  skeletonImage: { ...helpers.productImageDimensions, backgroundColor: palette.skeletonGrey },
  skeletonTextLarge: {
    width: '80%',
    height: 15,
    marginTop: 15,
    marginLeft: 15,
    backgroundColor: palette.skeletonGrey,
  },
  skeletonTextSmall: {
    width: '30%',
    height: 15,
    marginTop: 5,
    marginLeft: 15,
    marginBottom: 25,
    backgroundColor: palette.skeletonGrey,
  },
  skeletonProductListItemDivider: { width: '100%', height: 40 },
});
