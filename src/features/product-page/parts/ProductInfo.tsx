import { afterPayEnabled, appScanToLearn, reviewsV2Enabled } from '@/core/featureFlags';
import { imgRes } from '@/design/resources';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AfterpayPriceBreakdown } from '@/platform/payments';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ProductPrice } from '@/ui/products';
import { RatingView } from '@/ui/reviews';
import { isComingSoon, isSoldOut, type PageProduct } from '../model/product';

type Props = {
  product: PageProduct;
  componentId: string;
  contentLocale: string;
  /** Absent until the reviews have told. */
  rating?: { average: number; count: number };
  isGoldLoop: boolean;
  isStoreMode: boolean;
  /** What a list knows is not enough to say that something is sold out. */
  isReady: boolean;
};

const ids = automation.id.ProductDisplay;
const texts = trKeys.ProductDisplay;

/** What it is, what it costs, and what is special about it. */
export function ProductInfo({ product, rating, isGoldLoop, isStoreMode, isReady, ...screen }: Props) {
  const tr = useTr();
  const hasReviews = useAppSelector(reviewsV2Enabled);
  const hasInstalments = useAppSelector(afterPayEnabled);
  const isInStore = useAppSelector(appScanToLearn) && isStoreMode;
  const { merchantBadge, name = '', price, promotionalBadge } = product;
  return (
    <View>
      <View testID={ids.ProductTitleContainer}>
        {Boolean(merchantBadge) && (
          <Text style={styles.badge} testID={ids.MerchantBadge}>
            {merchantBadge}
          </Text>
        )}
        <Text role="heading" aria-level={1} style={styles.title} testID={ids.ProductTitle}>
          {name.toUpperCase()}
        </Text>
      </View>
      <View style={styles.row}>
        {hasReviews && rating && (
          <RatingView
            {...screen}
            pc9={product.code}
            rating={rating.average}
            reviewCount={rating.count}
            automationId={ids.RatingView}
            style={styles.rating}
          />
        )}
        {price && (
          <ProductPrice
            price={price}
            index={0}
            priceContainerStyle={styles.prices}
            priceStyle={[styles.price, Boolean(price.softPrice || price.hardPrice) && styles.reduced]}
            originalPriceStyle={styles.oldPrice}
          />
        )}
      </View>
      {hasInstalments && price && (
        <AfterpayPriceBreakdown
          totalAmount={String(price.value)}
          colorScheme="BLACK_ON_WHITE"
          testID={ids.AfterPay}
          style={styles.instalments}
        />
      )}
      {product.preOrder && <Text style={styles.strongLabel}>{tr.string(texts.PRE_ORDER)}</Text>}
      {Boolean(promotionalBadge) && (
        <Text style={styles.promotion} testID={ids.PromoBadge}>
          {promotionalBadge}
        </Text>
      )}
      {isReady && <Availability product={product} />}
      {isInStore && <Text style={styles.promotion}>{tr.string(texts.IN_STORE_PRICING_NOTE)}</Text>}
      {isGoldLoop && (
        <View style={styles.goldLoop}>
          <Image source={imgRes.iconVellLogoGoldLoop} resizeMode="contain" style={styles.logo} />
          <Text style={styles.goldLoopText}>{tr.string(texts.GOLD_LOOP_LABEL)}</Text>
        </View>
      )}
    </View>
  );
}

function Availability({ product }: { product: PageProduct }) {
  const tr = useTr();
  if (isComingSoon(product))
    return (
      <Text style={styles.strongLabel} testID={ids.ProductAvailabilityLabel}>
        {tr.string(texts.COMING_SOON)}
      </Text>
    );
  if (!isSoldOut(product)) return null;
  return (
    <Text style={[styles.strongLabel, styles.soldOut]} testID={ids.ProductAvailabilityLabel}>
      {tr.string(texts.SOLD_OUT)}
    </Text>
  );
}

const styles = StyleSheet.create({
  badge: { ...typography.meta, color: palette.grey, marginBottom: 4 },
  title: { ...typography.header3, fontSize: 18, lineHeight: 24, letterSpacing: 1 },
  // The rating is read before the price, which stands in front of it.
  row: { flexDirection: 'row-reverse', alignItems: 'center', justifyContent: 'flex-end', minHeight: 40 },
  rating: { height: 40, marginLeft: 'auto' },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 12, flexShrink: 1 },
  price: { fontFamily: fontFamily.arialBold, fontSize: 18, lineHeight: 24, letterSpacing: 0.5, color: palette.black },
  reduced: { color: palette.red },
  oldPrice: {
    fontFamily: fontFamily.arial,
    fontSize: 15,
    lineHeight: 24,
    letterSpacing: 0.5,
    color: palette.grey,
    textDecorationLine: 'line-through',
  },
  instalments: { alignSelf: 'flex-start', marginLeft: -8 },
  strongLabel: { ...typography.paragraphBold, marginTop: 8 },
  soldOut: { color: palette.red },
  promotion: { ...typography.meta, color: palette.red, marginTop: 8 },
  goldLoop: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 12 },
  logo: { width: 35, height: 35 },
  goldLoopText: { ...typography.meta, flex: 1 },
});
