import { appScanToLearn, reviewsV2Enabled } from '@/core/featureFlags';
import { imgRes } from '@/design/resources';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AfterpayPriceBreakdown } from '@/platform/payments';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { isGoldLoopProduct, ProductPrice, ProductSwatches } from '@/ui/products';
import { RatingView } from '@/ui/reviews';
import { getFeatureValues, isComingSoon, isSoldOut, type PageProduct } from '../model/product';
import type { SectionProps } from './section';

const testIds = automation.id.ProductDisplay;
const texts = trKeys.ProductDisplay;

/** Shows which size the model in the pictures wears. */
export function ModelSize({ page: { product } }: SectionProps) {
  const tr = useTr();
  const fitValues = getFeatureValues(product.classifications, tr.string(texts.FIT), 'apparel.fit');
  const line = fitValues.findLast((value) => value.toUpperCase().includes(tr.string(texts.MODEL)));
  return line ? <Text style={typography.info}>{line}</Text> : null;
}

export const ColourName = ({ page: { product } }: SectionProps) =>
  product.colorName ? (
    <Text style={styles.colour} testID={testIds.ColorText}>
      {product.colorName}
    </Text>
  ) : null;

export const Colours = ({ page }: SectionProps) => (
  <ProductSwatches
    swatches={page.product.swatches ?? []}
    inStock={!page.isReady || page.product.purchasable}
    loading={page.isPending}
    handleClick={page.changeColour}
  />
);

export const Title = ({ page: { product } }: SectionProps) => (
  <View testID={testIds.ProductTitleContainer}>
    {Boolean(product.merchantBadge) && (
      <Text style={styles.badge} testID={testIds.MerchantBadge}>
        {product.merchantBadge}
      </Text>
    )}
    <Text role="heading" aria-level={1} style={styles.title} testID={testIds.ProductTitle}>
      {product.name?.toUpperCase()}
    </Text>
  </View>
);

export function Price({ page: { product, reviews }, componentId }: SectionProps) {
  const hasReviews = useAppSelector(reviewsV2Enabled);
  const { price } = product;
  const { rating, reviewCount, contentLocale } = reviews.reviewed;
  return (
    <View style={styles.row}>
      {hasReviews && rating !== undefined && (
        <RatingView
          componentId={componentId}
          contentLocale={contentLocale}
          pc9={product.code}
          rating={rating}
          reviewCount={reviewCount}
          automationId={testIds.RatingView}
          style={styles.rating}
        />
      )}
      {price && (
        <ProductPrice
          price={price}
          index={0}
          priceContainerStyle={priceStyles.prices}
          priceStyle={priceStyles.price}
          originalPriceStyle={priceStyles.oldPrice}
        />
      )}
    </View>
  );
}

export const Instalments = ({ page: { product } }: SectionProps) =>
  product.price?.value ? (
    <AfterpayPriceBreakdown
      totalAmount={String(product.price.value)}
      colorScheme="WHITE_ON_BLACK"
      testID={testIds.AfterPay}
      style={styles.instalments}
    />
  ) : null;

/** Labels such as preorder, promotion, coming soon and sold out. */
export function Labels({ page: { product, isReady }, isStoreMode = false }: SectionProps) {
  const tr = useTr();
  const isInStore = useAppSelector(appScanToLearn) && isStoreMode;
  return (
    <>
      {product.preOrder && <Text style={styles.strongLabel}>{tr.string(texts.PRE_ORDER)}</Text>}
      {Boolean(product.promotionalBadge) && (
        <Text style={styles.promotion} testID={testIds.PromoBadge}>
          {product.promotionalBadge}
        </Text>
      )}
      {/* Waits for the full product. Until then, the sizes are unknown, and every product would look sold out. */}
      {isReady && <Availability product={product} />}
      {isInStore && <Text style={styles.promotion}>{tr.string(texts.IN_STORE_PRICING_NOTE)}</Text>}
    </>
  );
}

function Availability({ product }: { product: PageProduct }) {
  const tr = useTr();
  const isComing = isComingSoon(product);
  if (!isComing && !isSoldOut(product)) return null;
  return (
    <Text style={[styles.strongLabel, !isComing && styles.soldOut]} testID={testIds.ProductAvailabilityLabel}>
      {tr.string(isComing ? texts.COMING_SOON : texts.SOLD_OUT)}
    </Text>
  );
}

/** Whether to show the badge of the loyalty programme, which only its members see. */
const useHasGoldLoopBadge = (product: PageProduct) =>
  useAppSelector(({ user }) => isGoldLoopProduct(product, user.data.loyaltyCustomer));

export const GoldLoopBadge = ({ page }: SectionProps) =>
  useHasGoldLoopBadge(page.product) ? (
    <View style={styles.goldLoopBadge} pointerEvents="none">
      <Image source={imgRes.iconVellLogoGoldLoop} resizeMode="contain" style={styles.badgeLogo} />
    </View>
  ) : null;

export function GoldLoopLabel({ page }: SectionProps) {
  const tr = useTr();
  if (!useHasGoldLoopBadge(page.product)) return null;
  return (
    <View style={styles.goldLoop}>
      <Image source={imgRes.iconVellLogoGoldLoop} resizeMode="contain" style={styles.logo} />
      <Text style={styles.goldLoopText}>{tr.string(texts.GOLD_LOOP_LABEL)}</Text>
    </View>
  );
}

export const priceStyles = StyleSheet.create({
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 16, flexShrink: 1 },
  price: { fontFamily: fontFamily.arial, fontSize: 20, lineHeight: 24, letterSpacing: 1.25, color: palette.black },
  oldPrice: {
    fontFamily: fontFamily.arial,
    fontSize: 16,
    lineHeight: 24,
    letterSpacing: 1,
    color: palette.grey,
    textDecorationLine: 'line-through',
  },
});

const styles = StyleSheet.create({
  colour: { ...typography.meta, marginTop: 4 },
  badge: { ...typography.meta, color: palette.grey, marginBottom: 4 },
  title: { ...typography.header3, fontSize: 18, lineHeight: 24, letterSpacing: 1 },
  // The row is reversed: the rating comes first for screen readers, although it is on the right.
  row: { flexDirection: 'row-reverse', alignItems: 'center', justifyContent: 'flex-end', minHeight: 40 },
  rating: { minHeight: 40, marginLeft: 'auto' },
  instalments: { alignSelf: 'flex-start', marginTop: 10 },
  strongLabel: { ...typography.paragraphBold, marginTop: 8 },
  soldOut: { color: palette.red },
  promotion: { ...typography.paragraph, color: palette.red, marginTop: 8 },
  goldLoopBadge: { position: 'absolute', top: 360, left: 18, zIndex: 9 },
  badgeLogo: { width: 55, height: 55 },
  goldLoop: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 12 },
  logo: { width: 35, height: 35 },
  goldLoopText: { ...typography.meta, flex: 1 },
});
