import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { ProductPriceMERAK } from '@/ui/products';
import { priceStyles } from './ProductInfo';
import type { SectionProps } from './section';

/** The price with a note that it includes tax, for shops that must state this. */
export function PriceWithTax({ page: { product } }: SectionProps) {
  const tr = useTr();
  const { price } = product;
  return (
    <View style={styles.row}>
      {price && (
        <ProductPriceMERAK
          price={price}
          priceContainerStyle={priceStyles.prices}
          priceStyle={priceStyles.price}
          originalPriceStyle={priceStyles.oldPrice}
        />
      )}
      <Text style={styles.tax}>{tr.string(trKeys.ProductDisplay.INCLUSIVE_OF_TAX)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginTop: 8 },
  tax: { ...typography.info, color: palette.grey, marginTop: 4 },
});
