import { getProductImageSize } from '@/commerce/images';
import { helpers, palette } from '@/design/theme';
import { AnimatedView, StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

/**
 * Placeholder for a product that is loading. Set `hasPicture` to false if the product's real picture is already
 * visible.
 */
export function ProductDisplaySkeleton({ hasPicture = true }: { hasPicture?: boolean }) {
  const { width } = useWindowDimensions();
  return (
    <AnimatedView {...pulse} aria-hidden style={styles.page} testID={automation.id.ProductDisplay.LoadingSkelton}>
      {hasPicture && <View style={[styles.picture, { height: getProductImageSize(width).height }]} />}
      <View style={styles.texts}>
        <View style={[styles.bar, { width: 120, height: 14 }]} />
        <View style={[styles.bar, { width: '90%', height: 30 }]} />
        <View style={[styles.bar, { width: 80, height: 20 }]} />
      </View>
    </AnimatedView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  picture: { width: '100%', backgroundColor: palette.skeletonGrey },
  texts: { gap: 10, marginHorizontal: 24, marginVertical: 24 },
  bar: { backgroundColor: palette.skeletonGrey },
});
