import { useEffect, useEffectEvent } from 'react';
import { formatCurrencyValue } from '@/core/money';
import { didAppearListener } from '@/core/navigation';
import { Card } from '@/design/lapis/components/Card';
import { Carousel } from '@/design/lapis/components/Carousel';
import { Image } from '@/design/lapis/components/Image';
import { Text } from '@/design/lapis/components/text';
import { ThemeProvider } from '@/design/lapis/theme/ThemeProvider';
import { palette, typography } from '@/design/theme';
import { StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import type { ProductPrice } from '@/records/product';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { pushProductDisplayScreen } from '@/ui/links';
import { trackRecommendationClicks, trackRecommendationImpressions } from './recommendations';
import { ProductListSkeleton } from './skeletons';

/** Each recommendation service uses different names for the same fields. */
export type RecommendedProduct = {
  key?: string;
  product_id?: string;
  id?: string;
  description?: string;
  title?: string;
  product_name?: string;
  bgImg?: string;
  image_link?: string;
  image_url?: string;
  /** Only for analytics. */
  link?: string;
  color?: string;
  regular_price?: number;
  soft_mark_price?: number | null;
  hard_mark_price?: number | null;
  data?: { price?: Partial<ProductPrice> };
};

type Props = {
  products?: readonly RecommendedProduct[];
  title?: string;
  analyticsTitle?: string;
  /** The screen that contains the carousel. */
  componentId: string;
  /** Currency of the prices. Defaults to the currency of each product. */
  isocode?: string;
  maxLength?: number;
  /**
   * Set it if the products come from a recommendation service and not from the shop. Then the prices are read from
   * other fields, and the title gets a larger margin.
   */
  bigMargin?: boolean;
  fullScreen?: boolean;
  analyticsLocationCall: string;
};

const testIds = automation.id.Recommendation;

/** Returns the prices from the lowest to the highest: the current price first, then the previous ones. */
export function getRecommendedPrices(product: RecommendedProduct, isFromService: boolean): number[] {
  const { regular_price, soft_mark_price, hard_mark_price, data } = product;
  const { regularPrice, softPrice, hardPrice } = data?.price ?? {};
  const prices = isFromService
    ? [regular_price, soft_mark_price, hard_mark_price]
    : [regularPrice, softPrice, hardPrice];
  return prices
    .map((price) => price ?? 0)
    .filter((price) => price > 0)
    .sort((a, b) => a - b);
}

/** A row of recommended products. */
export function CarouselComponent({
  products = [],
  title,
  analyticsTitle = title,
  componentId,
  isocode,
  maxLength,
  bigMargin = false,
  fullScreen,
  analyticsLocationCall,
}: Props) {
  const { fontScale } = useWindowDimensions();
  const reportImpression = useEffectEvent(() => {
    if (products.length > 0) trackRecommendationImpressions(analyticsLocationCall, products, analyticsTitle);
  });
  useEffect(() => {
    const sub = didAppearListener(() => reportImpression());
    return () => sub.remove();
  }, []);

  const open = (product: RecommendedProduct, id: string | undefined, name: string | undefined) => {
    pushProductDisplayScreen(componentId, id, name);
    trackRecommendationClicks(product.key || product.product_id, product, analyticsTitle);
  };

  return (
    <ThemeProvider>
      {title !== undefined && (
        <Text
          role="heading"
          aria-level={2}
          style={bigMargin ? styles.carouselBigMargin : styles.carousel}
          testID={testIds.Title}
        >
          {title}
        </Text>
      )}
      <View style={[styles.box, { maxHeight: maxPictureHeight + maxTextHeight * fontScale }]}>
        {products.length === 0 ? (
          <ProductListSkeleton fillAmount={2} />
        ) : (
          <Carousel fullScreen={fullScreen}>
            {products.slice(0, maxLength || undefined).map((product, at) => {
              const id = product.key || product.product_id || product.id;
              const name = product.description || product.title || product.product_name;
              const currency = isocode || product.data?.price?.currencyIso;
              const prices = getRecommendedPrices(product, bigMargin).map((price) =>
                formatCurrencyValue(price, currency),
              );
              return (
                <Touchable
                  key={id ?? at}
                  role="link"
                  aria-label={[name, ...prices].filter(Boolean).join(', ')}
                  testID={format(testIds.RecommendProduct, { index: product.key ?? '' })}
                  onPress={() => open(product, id, name)}
                >
                  <Tile product={product} name={name} prices={prices} />
                </Touchable>
              );
            })}
          </Carousel>
        )}
      </View>
    </ThemeProvider>
  );
}

type TileProps = { product: RecommendedProduct; name?: string; prices: string[] };

const Tile = ({ product, name = '', prices: [now, ...before] }: TileProps) => (
  <Card w={232} mr="sm" mb="md">
    <Image
      source={{ uri: product.bgImg || product.image_link || product.image_url }}
      w={232}
      h={280}
      mb="sm"
      testID={format(testIds.RecommendedItemImage, { index: product.key ?? '' })}
    />
    <Text fontSize="sm" mb="xs" testID={format(testIds.RecommendedItemName, { index: name })}>
      {name}
    </Text>
    <View
      style={styles.priceContainer}
      testID={format(testIds.RecommendedItemPrice, {
        index: product.description || product.title || product.regular_price || '',
      })}
    >
      {now !== undefined && (
        <Text fontSize="md" fontWeight="bold">
          {now}
        </Text>
      )}
      {before.map((price, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two prices may be equal, and prices never change places
        <Text key={at} style={styles.strikeThrough}>
          {price}
        </Text>
      ))}
    </View>
  </Card>
);

/** Maximum heights of a slide's picture and texts. Without them, the slides would be as high as the window. */
const maxPictureHeight = 300;
const maxTextHeight = 130;

const titleStyle = {
  ...typography.header5,
  color: palette.black,
  fontWeight: 'bold',
  marginLeft: 16,
  marginBottom: 8,
} as const;

const styles = StyleSheet.create({
  carousel: titleStyle,
  carouselBigMargin: { ...titleStyle, marginTop: 32 },
  box: { width: '100%' },
  priceContainer: { flexDirection: 'row' },
  strikeThrough: {
    ...typography.info,
    marginHorizontal: 4,
    alignSelf: 'center',
    textDecorationLine: 'line-through',
  },
});
