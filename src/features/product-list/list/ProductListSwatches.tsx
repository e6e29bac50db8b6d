import { palette, typography } from '@/design/theme';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { getTileSwatches, type TileProduct } from '../model/tile';

export function ProductListSwatches({ product }: { product: TileProduct }) {
  const { visibleSwatches, hiddenCount } = getTileSwatches(product);
  return (
    <View style={styles.row}>
      {visibleSwatches.map(({ code, imageUrl = '' }) => (
        <Image
          key={code ?? imageUrl}
          source={{ uri: imageUrl }}
          style={styles.swatch}
          testID={format(automation.id.Search.ProductColorContainer, { index: imageUrl })}
        />
      ))}
      {hiddenCount > 0 && <Text style={styles.more}>+{hiddenCount}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingTop: 15, paddingLeft: 15, paddingBottom: 5, minHeight: 36 },
  swatch: { width: 15, height: 15, borderRadius: 7.5, marginRight: 10, backgroundColor: palette.skeletonGrey },
  more: { ...typography.meta, color: palette.grey },
});
