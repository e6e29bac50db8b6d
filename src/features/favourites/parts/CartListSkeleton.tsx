import { helpers, palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AnimatedView, StyleSheet, View } from '@/platform/ui';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;
const rows = [0, 1, 2, 3, 4, 5];

/** A placeholder while a list is loading for the first time. */
export function CartListSkeleton() {
  const tr = useTr();
  return (
    <View role="progressbar" accessible aria-label={tr.string(trKeys.Common.LOADING)} style={styles.skeleton}>
      <AnimatedView {...pulse}>
        <View style={styles.skeletonFilter} />
        {rows.map((row) => (
          <View key={row} style={styles.cartListItemSkeletonContainer}>
            <View style={styles.skeletonImage} />
            <View style={styles.summary}>
              <View style={styles.skeletonTextLarge} />
              <View style={styles.skeletonTextSmall} />
              <View style={styles.skeletonTextSmall} />
              <View style={styles.skeletonTextLarge} />
              <View style={styles.skeletonTextLarge} />
              <View style={styles.skeletonProductListItemDivider} />
            </View>
          </View>
        ))}
      </AnimatedView>
    </View>
  );
}

const skeletonBarStyle = {
  marginTop: 5,
  marginBottom: 10,
  marginLeft: 15,
  backgroundColor: palette.skeletonGrey,
} as const;

export const CartListItemSkeletonStyles = StyleSheet.create({
  skeleton: { flex: 1, overflow: 'hidden' },
  skeletonFilter: { width: '100%', height: 45 },
  cartListItemSkeletonContainer: { flexDirection: 'row', paddingHorizontal: 16 },
  skeletonImage: { width: 124, height: 124, backgroundColor: palette.skeletonGrey },
  summary: { flex: 1, paddingLeft: 12, justifyContent: 'space-between' },
  skeletonTextLarge: { ...skeletonBarStyle, width: '80%', height: 12 },
  skeletonTextSmall: { ...skeletonBarStyle, width: '50%', height: 10 },
  skeletonProductListItemDivider: { width: '100%', height: 40 },
});

const styles = CartListItemSkeletonStyles;
