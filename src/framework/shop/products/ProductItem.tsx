import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import {
  type BrandPartProps,
  type ButtonPartProps,
  type ImagePartProps,
  type PricePartProps,
  ProductItemBrand,
  ProductItemButton,
  ProductItemImage,
  ProductItemPrice,
  ProductItemPromos,
  ProductItemReviews,
  ProductItemSwatches,
  ProductItemTitle,
  ProductItemVariant,
  type PromosPartProps,
  type Review,
  type ReviewsPartProps,
  type SwatchesPartProps,
  type TitlePartProps,
  type VariantPartProps,
} from './ProductItemParts';

type Part = 'Image' | 'VariantText' | 'Swatches' | 'Brand' | 'Title' | 'Price' | 'Reviews' | 'Promos' | 'Button';

export type ProductItemProps = ImagePartProps &
  VariantPartProps &
  SwatchesPartProps &
  BrandPartProps &
  TitlePartProps &
  PricePartProps &
  Omit<ReviewsPartProps, 'showReviewCount'> &
  PromosPartProps &
  ButtonPartProps & { [name in `hide${Part}`]?: boolean } & {
    /** "vertical" is a tile in a grid, "horizontal" a row in a list. */
    orientation?: 'vertical' | 'horizontal';
    style?: StyleProp<ViewStyle>;
    contentStyle?: StyleProp<ViewStyle>;
    onPress?: () => void;
    extraElement?: ReactNode;
  };

/**
 * Returns a value from the review's statistics, or else from its summary. `fallback` is only used if the review has
 * neither statistics nor a summary.
 */
export function getReviewValue(field: 'averageRating' | 'reviewCount', review?: Review, fallback?: number | null) {
  const { statistics, summary } = review ?? {};
  if (statistics?.[field]) return statistics[field];
  if (summary) return summary[field];
  return statistics ? undefined : fallback;
}

/** A product as a card that can be pressed. */
export function ProductItem(props: ProductItemProps) {
  const { orientation, title, onPress, review, reviewValue, reviewCount, ...parts } = props;
  const isRow = orientation === 'horizontal';
  return (
    // The whole card can be pressed. Screen readers and keyboards get a separate button instead, because they could not
    // reach the buttons inside an accessible card.
    <Pressable accessible={false} tabIndex={-1} onPress={onPress}>
      <View accessibilityLabel={title} role="group" style={props.style}>
        {onPress && (
          <Pressable
            accessibilityLabel={title}
            accessibilityRole="button"
            onPress={onPress}
            style={StyleSheet.absoluteFill}
          />
        )}
        <View style={isRow && styles.row}>
          <View style={isRow && styles.leadingColumn}>
            {!props.hideImage && <ProductItemImage {...parts} />}
            {!props.hideVariantText && <ProductItemVariant {...parts} />}
          </View>
          <View style={[isRow && styles.content, props.contentStyle]}>
            {!props.hideSwatches && <ProductItemSwatches {...parts} />}
            {!props.hideBrand && <ProductItemBrand {...parts} />}
            {!props.hideTitle && <ProductItemTitle {...parts} title={title} />}
            {!props.hidePrice && <ProductItemPrice {...parts} />}
            {!props.hideReviews && (
              <ProductItemReviews
                {...parts}
                reviewValue={getReviewValue('averageRating', review, reviewValue)}
                reviewCount={getReviewValue('reviewCount', review, reviewCount)}
              />
            )}
            {!props.hidePromos && <ProductItemPromos {...parts} />}
            {props.extraElement}
          </View>
        </View>
        <View>{!props.hideButton && <ProductItemButton {...parts} />}</View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  leadingColumn: { width: 100 },
  content: { flex: 1, marginLeft: 10 },
});
