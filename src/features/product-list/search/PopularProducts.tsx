import { formatCurrencyValue } from '@/core/money';
import type { PopularProduct } from '@/data/product';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = { products: PopularProduct[]; onSelect: (productId: string) => unknown };

export function PopularProducts({ products, onSelect }: Props) {
  const tr = useTr();
  if (products.length === 0) return null;
  return (
    <View style={styles.list}>
      <Text role="heading" style={styles.title}>
        <Text style={typography.paragraphBold}>{tr.string(trKeys.Search.POPULAR)}</Text>
        {tr.string(trKeys.Search.PRODUCTS)}
      </Text>
      {products.map(({ productId, description, imageURL, price, currencyCode }) => (
        <Touchable key={productId} role="link" style={styles.product} onPress={() => onSelect(productId)}>
          <Image source={{ uri: imageURL }} resizeMode="cover" style={styles.image} accessibilityIgnoresInvertColors />
          <Text style={typography.meta}>
            {description} - {formatCurrencyValue(price, currencyCode || 'USD')}
          </Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { marginTop: 60, paddingLeft: 32, paddingRight: 69 },
  // The title is rotated and runs down along the right edge. If the letters are large, it grows to the left.
  title: {
    ...typography.paragraph,
    position: 'absolute',
    top: 0,
    left: '100%',
    width: 335,
    marginLeft: -13,
    textTransform: 'capitalize',
    transformOrigin: 'top left',
    transform: [{ rotate: '90deg' }],
  },
  product: { width: '100%', marginBottom: 40 },
  image: { width: '100%', height: 335, marginBottom: 8, backgroundColor: palette.skeletonGrey },
});
