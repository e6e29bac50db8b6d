import { type ReactNode, useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type ImageURISource,
  images as pictureKit,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button, type ButtonProps } from '../../Button';
import { types, weights } from '../../palette';
import { pictures } from '../../pictures';
import { Swatches, type SwatchesProps } from '../options/Swatches';
import { ReviewIndicator, type ReviewIndicatorProps } from '../reviews/ReviewIndicator';
import { findPicture } from './findPicture';
import { Price, type PriceProps } from './Price';

// Each part of a product card can also be used alone. A render function such as `renderImage` replaces the whole part.

export type ImagePartProps = {
  images?: ImageURISource[];
  /** Used if none of the `images` has a URL. */
  image?: ImageURISource;
  imageStyle?: StyleProp<ImageStyle>;
  imageContainerStyle?: StyleProp<ViewStyle>;
  renderImage?: () => ReactNode;
};

export function ProductItemImage({ images, image, imageStyle, imageContainerStyle, renderImage }: ImagePartProps) {
  if (renderImage) return renderImage();
  const source = findPicture(images) ?? image;
  return source ? <Picture source={source} style={imageStyle} containerStyle={imageContainerStyle} /> : null;
}

type PictureProps = {
  source: ImageURISource;
  style?: StyleProp<ImageStyle>;
  containerStyle?: StyleProp<ViewStyle>;
};

/** Without `style`, the picture is as wide as its container and keeps its aspect ratio. */
function Picture({ source, style, containerStyle }: PictureProps) {
  const [room, setRoom] = useState(0);
  const [natural, setNatural] = useState<{ uri: string; width: number; height: number }>();
  const uri = style ? undefined : source.uri;
  useEffect(() => {
    if (!uri) return;
    pictureKit.size(uri).then((size) => setNatural({ uri, ...size }), ignore);
  }, [uri]);
  const fitting = uri &&
    natural?.uri === uri && { width: room, height: Math.round((room * natural.height) / natural.width) };
  return (
    <View
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
      style={[styles.imageContainer, containerStyle]}
    >
      <Image resizeMode="contain" source={source} style={[styles.image, fitting, style]} />
    </View>
  );
}

export type VariantPartProps = {
  variantText?: string;
  variantTextStyle?: StyleProp<TextStyle>;
  renderVariantText?: () => ReactNode;
};

export function ProductItemVariant({ variantText, variantTextStyle, renderVariantText }: VariantPartProps) {
  if (renderVariantText) return renderVariantText();
  return variantText ? <Text style={[styles.variant, variantTextStyle]}>{variantText}</Text> : null;
}

export type SwatchesPartProps = {
  swatchItems?: SwatchesProps['items'];
  swatchStyle?: StyleProp<ViewStyle>;
  swatchesProps?: Partial<SwatchesProps>;
  renderSwatches?: () => ReactNode;
};

export function ProductItemSwatches({ swatchItems, swatchStyle, swatchesProps, renderSwatches }: SwatchesPartProps) {
  if (renderSwatches) return renderSwatches();
  return swatchItems ? (
    <Swatches items={swatchItems} style={[styles.spaceBelow, swatchStyle]} {...swatchesProps} />
  ) : null;
}

export type BrandPartProps = { brand?: string; brandStyle?: StyleProp<TextStyle>; renderBrand?: () => ReactNode };

export function ProductItemBrand({ brand, brandStyle, renderBrand }: BrandPartProps) {
  if (renderBrand) return renderBrand();
  return brand ? <Text style={[styles.brand, brandStyle]}>{brand.toUpperCase()}</Text> : null;
}

export type TitlePartProps = { title?: string; titleStyle?: StyleProp<TextStyle>; renderTitle?: () => ReactNode };

export function ProductItemTitle({ title, titleStyle, renderTitle }: TitlePartProps) {
  if (renderTitle) return renderTitle();
  return title ? <Text style={[styles.title, titleStyle]}>{title}</Text> : null;
}

export type PricePartProps = Omit<PriceProps, 'originalPriceFirst'> & { renderPrice?: () => ReactNode };

export function ProductItemPrice({ price, originalPrice, renderPrice, ...looks }: PricePartProps) {
  if (renderPrice) return renderPrice();
  return (
    <View style={styles.priceRow}>
      <Price
        price={price}
        originalPrice={originalPrice}
        originalPriceFirst
        originalPriceStyle={[styles.originalPrice, looks.originalPriceStyle]}
        priceStyle={[styles.price, looks.priceStyle]}
        salePriceStyle={[styles.price, styles.salePrice, looks.salePriceStyle]}
      />
    </View>
  );
}

type Rating = { averageRating?: number | null; reviewCount?: number | null };
export type Review = { statistics?: Rating; summary?: Rating };

export type ReviewsPartProps = {
  review?: Review;
  /** `reviewValue` and `reviewCount` are used if the review has no statistics. */
  reviewValue?: number | null;
  reviewCount?: number | null;
  showReviewCount?: boolean;
  reviewStyle?: StyleProp<ViewStyle>;
  reviewCountStyle?: StyleProp<TextStyle>;
  reviewIndicatorProps?: ReviewIndicatorProps;
  renderReviews?: () => ReactNode;
};

export function ProductItemReviews({ review, showReviewCount = true, renderReviews, ...props }: ReviewsPartProps) {
  if (renderReviews) return renderReviews();
  const value = review?.statistics?.averageRating || props.reviewValue;
  const count = review?.statistics?.reviewCount || props.reviewCount;
  if (!value) return null;
  return (
    <View style={[styles.reviews, props.reviewStyle]}>
      <ReviewIndicator value={value} {...props.reviewIndicatorProps} />
      {showReviewCount && count ? (
        <Text style={[styles.reviewCount, props.reviewCountStyle]}>{`(${count})`}</Text>
      ) : null}
    </View>
  );
}

export type PromosPartProps = {
  promotions?: string[];
  /** An older name of `promotions`, used only if `promotions` is missing. */
  promos?: string[];
  promoStyle?: StyleProp<TextStyle>;
  promoContainerStyle?: StyleProp<ViewStyle>;
  renderPromos?: () => ReactNode;
};

export function ProductItemPromos({ promos = [], promotions = promos, renderPromos, ...looks }: PromosPartProps) {
  if (renderPromos) return renderPromos();
  if (!promotions.length) return null;
  return (
    <View style={[styles.spaceBelow, looks.promoContainerStyle]}>
      {promotions.map((promotion, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two promotions may have the same text
        <Text key={at} style={[styles.promotion, looks.promoStyle]}>
          {promotion}
        </Text>
      ))}
    </View>
  );
}

export type ButtonPartProps = {
  buttonText?: string;
  onButtonPress?: () => void;
  buttonStyle?: StyleProp<ViewStyle>;
  buttonTextStyle?: StyleProp<TextStyle>;
  buttonProps?: ButtonProps;
  renderButton?: () => ReactNode;
};

export function ProductItemButton({ buttonText, onButtonPress, renderButton, ...props }: ButtonPartProps) {
  if (renderButton) return renderButton();
  if (!buttonText || !onButtonPress) return null;
  return (
    <Button
      full
      title={buttonText}
      titleStyle={props.buttonTextStyle}
      onPress={onButtonPress}
      style={[styles.button, props.buttonStyle]}
      {...props.buttonProps}
    />
  );
}

type FavoritePartProps = {
  onFavButtonPress?: () => void;
  favButtonImage?: ImageSourcePropType;
  renderFavButton?: () => ReactNode;
};

export function ProductItemFavoriteButton({ onFavButtonPress, favButtonImage, renderFavButton }: FavoritePartProps) {
  if (renderFavButton) return renderFavButton();
  if (!onFavButtonPress) return null;
  return (
    <TouchableOpacity
      accessibilityLabel="Toggle Favorite"
      accessibilityRole="button"
      hitSlop={7}
      onPress={onFavButtonPress}
      style={styles.favorite}
    >
      <Image resizeMode="contain" source={favButtonImage ?? pictures.heartImage} style={styles.favoriteImage} />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  imageContainer: { alignItems: 'center' },
  image: { marginBottom: 10 },
  variant: { fontSize: 12 },
  spaceBelow: { marginBottom: 10 },
  brand: { ...types.caption, marginBottom: 4 },
  title: { ...types.regular, fontWeight: weights.medium, marginBottom: 7 },
  priceRow: { flexDirection: 'row', alignItems: 'flex-end', marginBottom: 7 },
  originalPrice: {
    ...types.small,
    fontWeight: weights.regular,
    textDecorationLine: 'line-through',
    color: '#ccc',
  },
  price: { ...types.small, fontWeight: weights.medium },
  salePrice: { marginLeft: 7 },
  reviews: { flexDirection: 'row', alignItems: 'center', marginBottom: 10 },
  reviewCount: { fontSize: 12, lineHeight: 18, marginTop: 2, marginLeft: 6 },
  promotion: { ...types.caption, fontWeight: weights.light, fontStyle: 'italic' },
  button: { marginTop: 7, marginBottom: 10 },
  favorite: { position: 'absolute', top: 5, right: 5 },
  favoriteImage: { width: 30, height: 30 },
});
