import { filterImages } from '@/commerce/images';
import { storeTime } from '@/commerce/stores/clock';
import { toStoreFinderData } from '@/commerce/stores/records';
import { createAndLogVellsError } from '@/core/errors';
import {
  bopisEnabled,
  pdpEnhancementsEnabled,
  productRecommendationsEnabled,
  reviewsV2Enabled,
} from '@/core/featureFlags';
import { getLocaleLanguage } from '@/core/language';
import { imgRes, SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { fetchRecentReview } from '@/features/reviews';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { showShareProductPopup } from '@/ui/popups';
import { CarouselComponent, isGoldLoopProduct, ProductDisplaySkeleton, ProductSwatches } from '@/ui/products';
import { ProductDisplayReviewSummary, type ReviewedProduct } from '@/ui/reviews';
import { clickShareAnalytics } from '../analytics';
import { featureValues, isGiftCard, isUnavailable, type PageProduct } from '../model/product';
import { shippingOptions } from '../model/shippingOptions';
import { fetchSimilarStyles } from '../page/recommendations';
import type { Places } from '../page/sections';
import { useLoaded } from '../page/useLoaded';
import type { Page } from '../page/usePage';
import type { PageProps } from '../types';
import { PlainDetails, ProductDetailAccordion } from './Details';
import { Gallery } from './Gallery';
import { MySize } from './MySize';
import { CrossSell, ShipDateNote, StoreNotes } from './Notes';
import { ProductInfo } from './ProductInfo';
import { Quantity } from './Quantity';
import { FitInfo, RecentReviews } from './Reviews';
import { ShippingOptions, type StoreChoice } from './ShippingOptions';
import { SizeSection } from './SizeSection';

type Props = PageProps & { page: Page; places: Places; store: StoreChoice };

const ids = automation.id.ProductDisplay;
const texts = trKeys.ProductDisplay;

/** The page from top to bottom. What a list has told of the product is there before the rest. */
export function ProductSections({ page, places, store, componentId, ...opener }: Props) {
  const tr = useTr();
  const { product, isReady, offer, remark } = page;
  const { code: pc9, name = '', colorName = '', galleryImageList } = product;
  const contentLocale = useAppSelector(() => getLocaleLanguage());
  const isGoldLoop = isGoldLoopProduct(
    product,
    useAppSelector(({ user }) => user.data.loyaltyCustomer),
  );
  const hasDrawers = useAppSelector(pdpEnhancementsEnabled);
  const hasShippingOptions = useAppSelector(bopisEnabled);
  const hasReviews = useAppSelector(reviewsV2Enabled);
  const orderThreshold = useAppSelector(({ baseStore }) => baseStore.data.orderThreshold);
  const found = useLoaded(isReady ? pc9 : undefined, (code) => fetchRecentReview(code, 5))?.[0];
  const statistics = found?.filteredStatistics;
  const rating = found && { average: statistics?.averageRating ?? 0, count: statistics?.reviewCount ?? 0 };
  const reviewed: ReviewedProduct = {
    pc9,
    rating: rating?.average,
    reviewCount: rating?.count,
    contentLocale,
    productName: name,
    colorName,
    imageUrl: filterImages(galleryImageList?.galleryImage)[0]?.url ?? '',
  };

  return (
    <>
      <Gallery componentId={componentId} pc9={pc9} gallery={galleryImageList} preview={page.preview} />
      {isGoldLoop && (
        <View style={styles.goldLoop} pointerEvents="none">
          <Image source={imgRes.iconVellLogoGoldLoop} resizeMode="contain" style={styles.goldLoopLogo} />
        </View>
      )}
      {(isReady || page.hasPreview) && (
        <View style={styles.first}>
          {hasDrawers && !isGiftCard(product) && <ModelLine product={product} />}
          {Boolean(colorName) && (
            <Text style={styles.colour} testID={ids.ColorText}>
              {colorName}
            </Text>
          )}
          <ProductSwatches
            swatches={product.swatches ?? []}
            inStock={!isReady || product.purchasable}
            loading={page.isPending}
            handleClick={page.load}
          />
          <ProductInfo
            product={product}
            componentId={componentId}
            contentLocale={contentLocale}
            rating={rating}
            isGoldLoop={isGoldLoop}
            isStoreMode={opener.isStoreMode === true}
            isReady={isReady}
          />
        </View>
      )}
      {!isReady && <ProductDisplaySkeleton hasPicture={false} />}
      {isReady && (
        <>
          <View style={styles.block} onLayout={places.sizes}>
            <SizeSection page={page} />
            {page.shelf && <StoreNotes offer={offer} shelf={page.shelf} />}
            <MySize page={page} componentId={componentId} />
            <CrossSell product={product} componentId={componentId} />
            {hasReviews && !isGiftCard(product) && (
              <FitInfo
                componentId={componentId}
                reviewed={reviewed}
                average={statistics?.dimensionAverages[0]?.averageRating}
              />
            )}
          </View>
          {!isUnavailable(product) && (
            <View style={[styles.block, styles.ruled]} onLayout={places.shipping}>
              <Quantity offer={offer} onPress={page.chooseQuantity} />
              <ShipDateNote offer={offer} />
              {hasShippingOptions && (
                <View style={styles.shipping}>
                  <ShippingOptions
                    {...store}
                    shippingOptions={shippingOptions(
                      offer,
                      {
                        isChecking: page.isCheckingStore,
                        weekOpeningHours: page.store?.weekOpeningHours,
                        storeTime: storeTime(toStoreFinderData(page.store)),
                        orderThreshold,
                        isSizeWanted: remark.isSizeWanted === true,
                      },
                      tr,
                    )}
                    value={offer.fulfilment}
                    onChange={page.chooseFulfilment}
                    onValidate={page.askForSize}
                    preferredStore={page.store}
                    storeInventory={page.storeInventory}
                    cartStore={opener.cartStore}
                  />
                </View>
              )}
            </View>
          )}
          <View style={styles.block}>
            {hasDrawers ? <ProductDetailAccordion product={product} /> : <PlainDetails product={product} />}
            <ProductDisplayReviewSummary
              componentId={componentId}
              pc9={pc9}
              contentLocale={contentLocale}
              rating={rating?.average}
              reviewCount={rating?.count}
              name={name}
              colorName={colorName}
              imageUrl={reviewed.imageUrl}
            />
            {hasReviews && found && found.reviews.length > 0 && (
              <RecentReviews componentId={componentId} reviewed={reviewed} reviews={found.reviews} />
            )}
          </View>
          <Share product={product} imageUrl={reviewed.imageUrl} />
          <Recommended pc9={pc9} componentId={componentId} />
        </>
      )}
    </>
  );
}

function ModelLine({ product }: { product: PageProduct }) {
  const tr = useTr();
  const said = featureValues(product.classifications, tr.string(texts.FIT), 'apparel.fit');
  const line = said.findLast((value) => value.toUpperCase().includes(tr.string(texts.MODEL)));
  return line ? <Text style={styles.model}>{line}</Text> : null;
}

function Share({ product, imageUrl = '' }: { product: PageProduct; imageUrl?: string }) {
  const tr = useTr();
  const share = () => {
    clickShareAnalytics(product);
    showShareProductPopup(product.code, { url: imageUrl }, product.name ?? '', product).catch((error: unknown) => {
      createAndLogVellsError({ error, devNote: 'Error displaying product popup' });
    });
  };
  return (
    <Touchable role="button" testID={ids.ShareLink} style={styles.share} onPress={share}>
      <SvgRes.ShareIcon aria-hidden width={20} height={20} />
      <Text style={typography.meta}>{tr.string(texts.SHARE)}</Text>
    </Touchable>
  );
}

function Recommended({ pc9, componentId }: { pc9: string; componentId: string }) {
  const tr = useTr();
  const isWanted = useAppSelector(productRecommendationsEnabled);
  const products = useLoaded(isWanted ? pc9 : undefined, fetchSimilarStyles);
  if (!products?.length) return null;
  return (
    <CarouselComponent
      title={tr.string(trKeys.Recommendation.STYLE_YOU_LIKE)}
      products={products}
      componentId={componentId}
      maxLength={8}
      bigMargin
      analyticsLocationCall="PDP"
    />
  );
}

const styles = StyleSheet.create({
  first: { paddingHorizontal: 24, paddingTop: 8 },
  block: { paddingHorizontal: 24, paddingBottom: 24 },
  ruled: { paddingTop: 24, borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  goldLoop: { position: 'absolute', top: 360, left: 18, zIndex: 9 },
  goldLoopLogo: { width: 55, height: 55 },
  colour: { ...typography.meta, marginTop: 4 },
  model: typography.info,
  shipping: { marginTop: 24 },
  share: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    height: 72,
    marginBottom: 32,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.rulerGrey,
  },
});
