import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { ReviewIndicator, type ReviewIndicatorProps } from '../reviews/ReviewIndicator';
import { Price, type PriceProps } from './Price';
import type { Review } from './ProductItemParts';

type Props = Omit<PriceProps, 'originalPriceFirst'> & {
  style?: StyleProp<ViewStyle>;
  brand?: string;
  brandStyle?: StyleProp<TextStyle>;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  review?: Review | null;
  reviewCountStyle?: StyleProp<TextStyle>;
  reviewIndicatorProps?: ReviewIndicatorProps;
};

/** The most important product data in a few lines, for the top of the product page. */
export function ProductMetadata({ brand, title, price, originalPrice, review, ...props }: Props) {
  const { averageRating, reviewCount } = review?.statistics ?? {};
  return (
    <View style={props.style}>
      {brand ? <Text style={[styles.line, props.brandStyle]}>{brand}</Text> : null}
      {title ? <Text style={[styles.line, props.titleStyle]}>{title}</Text> : null}
      {(originalPrice || price) && (
        <View style={styles.priceRow}>
          <Price
            price={price}
            originalPrice={originalPrice}
            originalPriceFirst
            originalPriceStyle={[styles.line, styles.originalPrice, props.originalPriceStyle]}
            priceStyle={[styles.line, props.priceStyle]}
            salePriceStyle={[styles.salePrice, props.salePriceStyle]}
          />
        </View>
      )}
      {review !== undefined && (
        <View style={styles.reviews}>
          <ReviewIndicator value={averageRating} {...props.reviewIndicatorProps} />
          {typeof reviewCount === 'number' && (
            <View style={styles.count}>
              <Text style={[styles.countText, props.reviewCountStyle]}>{`(${reviewCount})`}</Text>
            </View>
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { lineHeight: 25 },
  priceRow: { flexDirection: 'row' },
  originalPrice: { textDecorationLine: 'line-through', marginRight: 10 },
  salePrice: { color: 'red' },
  reviews: { flexDirection: 'row', alignItems: 'center' },
  count: { marginLeft: 5 },
  countText: { fontSize: 14 },
});
