import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { Image, ScrollView, StyleSheet, selectedProps, View } from '@/platform/ui';
import type { Swatch } from '@/records/product';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

type Props = {
  swatches: Swatch[];
  handleClick: (code: string) => void;
  /** Whether the selected colour is available. */
  inStock?: boolean;
  /** Another colour is loading, so no colour can be selected. */
  loading?: boolean;
};

const testIds = automation.id.ProductDisplay;
const getColorNumber = ({ code }: Swatch) => Number(code.replace(/[a-z]/gi, ''));

export function ProductSwatches({ swatches, handleClick, inStock = false, loading = false }: Props) {
  const shownSwatches = swatches
    .filter(({ code, purchasable, imageUrl }) => code && (!isMerak || (purchasable && imageUrl)))
    .sort((a, b) => getColorNumber(a) - getColorNumber(b));
  // Draws nothing if no colour can be shown. While the colours are loading, `swatches` is empty, and the empty row
  // reserves their space.
  if (swatches.length > 0 && shownSwatches.length === 0) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, loading && styles.isLoading]}
      contentContainerStyle={styles.content}
      testID={testIds.ProductSwatchContainer}
    >
      {shownSwatches.map(({ code, colorName, imageUrl, active }, index) => (
        <Touchable
          key={code}
          role="link"
          aria-label={colorName}
          {...selectedProps(active)}
          hitSlop={4}
          disabled={loading}
          testID={format(testIds.ProductSwatch, { index })}
          style={[styles.tile, active && styles.active]}
          onPress={() => code && handleClick(code)}
        >
          <Image source={{ uri: imageUrl }} style={styles.image} accessibilityIgnoresInvertColors />
          {active && !inStock && <View style={styles.soldOut} />}
        </Touchable>
      ))}
    </ScrollView>
  );
}

export const ProductSwatchStyles = StyleSheet.create({
  row: { height: 60, flexGrow: 0 },
  content: { alignItems: 'center' },
  isLoading: { opacity: 0.7 },
  tile: {
    width: 40,
    height: 40,
    marginRight: 15.5,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  active: { borderWidth: 1, borderColor: '#949494' },
  image: { width: 30, height: 30, borderRadius: 15, borderWidth: 1, borderColor: palette.rulerGrey },
  soldOut: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 18,
    right: 18,
    backgroundColor: palette.white,
    transform: [{ rotate: '45deg' }],
  },
});

const styles = ProductSwatchStyles;
