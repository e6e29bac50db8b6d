import { getPDPAnalyticsProps } from '@/commerce/productAnalytics';
import { getGlobalProperties } from '@/core/analytics';
import { sendNamedEvent, sendScreenView, sendEvent as track } from '@/core/analytics/send';
import { bopisEnabled, pdpPremiumVideosEnabled } from '@/core/featureFlags';
import { isMerak, isVka, isVke } from '@/env';
import { trackAddItemToCart } from '@/features/bag';
import type { Properties } from '@/platform/analytics';
import type { ProductTile } from '@/records/product';
import type { Store } from '@/records/store';
import type { PageProduct } from './model/product';

const getProductEventProps = (product: PageProduct): Properties => ({
  name: product.name,
  pdpGroupId: product.baseProduct,
  product_id: product.code,
  category: product.department,
  variant: product.colorName,
  price: product.price?.regularPrice,
  currency: product.price?.currencyIso,
  url: product.url,
});

type PickupStore = { displayName?: string; address?: Partial<Store['address']> | object } & Partial<
  Pick<Store, 'curbsidePickupAllowed' | 'isShopByAppointment'>
>;

function getStoreProps(store?: PickupStore, available?: number): Properties {
  if (!store) return {};
  return {
    store: store.displayName,
    store_services: {
      crubSide: store.curbsidePickupAllowed,
      callStore: (store.address as Partial<Store['address']> | undefined)?.phone,
      getDirections: store.address,
      scheduleAppointment: store.isShopByAppointment,
    },
    bopis_availability: [{ available, limited: (available ?? 0) < 5, unavailable: !available }],
  };
}

export const trackPdpScreenview = (product: PageProduct, part: '' | '/description' = '') =>
  sendScreenView(`productdetail${product.url ?? ''}${part}`, {
    ...getProductEventProps(product),
    ...getGlobalProperties(),
  });

/** Sends "Product Viewed" for each colour that the page shows, including the first one. */
export function trackColorSwatchChange(
  product: PageProduct,
  quantity: number,
  store?: PickupStore,
  storeStock?: number,
): void {
  const hasFilms = pdpPremiumVideosEnabled();
  sendNamedEvent('Product Viewed', {
    ...getProductEventProps(product),
    ...getGlobalProperties(),
    ...getStoreProps(store, storeStock),
    badge_type: isMerak ? [] : undefined,
    premium_video: hasFilms && product.galleryImageList?.videos?.length,
    value: quantity * (product.price?.regularPrice || -1),
    quantity,
    pdp_feature: hasFilms ? 'premium video' : '',
  });
}

type TappedSize = { waist?: string; length?: string; size?: string };

export function trackSizeTile(
  product: PageProduct,
  tapped: TappedSize,
  store?: PickupStore,
  stockLevel?: number,
): void {
  const { waist, length, size } = tapped;
  sendNamedEvent('Size Tile Click', {
    ...getPDPAnalyticsProps(product),
    size_type: size ? 'single' : 'double',
    selected_size: size ?? (waist ? `waist:${waist}` : `inseam:${length}`),
    ...getGlobalProperties(),
    ...getStoreProps(store, stockLevel),
  });
}

/** In the Americas, the event is sent only if pickup is available. Europe sends no `bopis_type`. */
export function sendAnalyticsAddTobag(
  bopis_type: 'ship' | 'pickup',
  { product, variantCode, quantity, cartId }: AddedProduct,
): void {
  if (isVka && !bopisEnabled()) return;
  const { price, department } = product;
  trackAddItemToCart({
    bopis_type: isVke ? undefined : bopis_type,
    products: product,
    product_department: isMerak ? undefined : department,
    // Rounded to cents, because 5 * 19.99 gives 99.94999999999999.
    product_added_value: price?.value ? String(Math.round(price.value * 100 * quantity) / 100) : '',
    pdpGroupId: product.baseProduct,
    vka_productId: variantCode,
    quantity,
    sku: variantCode,
    cartId,
    product_id: variantCode,
    category: department,
    name: product.name,
    variant: product.colorName,
    price: price?.value ?? 0,
    url: product.url,
  });
}

type AddedProduct = { product: PageProduct; variantCode: string; quantity: number; cartId?: string };

export const clickShareAnalytics = (product: PageProduct) =>
  track('Product Share Started', {
    product_category: product.vkcoBreadcrumbs?.[0]?.categoryCode,
    product_department: product.merchantBadge,
    product_shared_value: product.name,
    pdpGroupId: product.baseProduct,
    product_id: product.code,
    ...getGlobalProperties(),
  });

export const imageInteractionAnalytics = (action_detail: 'Full Screen' | 'Pinch' | 'Zoom', image_number: number) =>
  track('Image Interaction', { action_detail, image_number, ...getGlobalProperties() });

type LoadEvent = { name?: string; args?: object };

export const pdpLoadComplete = ({ name = '', args }: LoadEvent, openedId: string, product: PageProduct, quantity = 1) =>
  track(name, {
    products: {
      product_id: openedId,
      category: product.productType?.code,
      name: product.name,
      price: product.price?.regularPrice ?? 0,
      quantity,
      currency: product.price?.currencyIso ?? 0,
      value: product.price?.value,
    },
    ...args,
    ...getGlobalProperties(),
  });

export const trackFitClick = (product_id: string) =>
  sendNamedEvent('Product Interaction', { ...getGlobalProperties(), action_detail: 'Fit copy', product_id });

export function productDetailInteraction(
  action_detail: 'expand' | 'collapse',
  drawer_title: string,
  product: PageProduct,
) {
  const { code: product_id, baseProduct: pdpGroupId } = product;
  if (product_id && pdpGroupId)
    track('Product Detail Interaction', {
      action_detail,
      drawer_title,
      product_id,
      pdpGroupId,
      ...getGlobalProperties(),
    });
}

export const trackPremiumVideoPDP = (pc9: string, action_detail: 'play' | 'pause' | 'fullscreen') =>
  track('Premium Video Interaction', {
    action_detail,
    pdpGroupId: pc9.slice(0, 5),
    product_id: pc9,
    ...getGlobalProperties(),
  });

export const trackPremiumVideoProgress = (action_detail: string) => track('Video Milestone', { action_detail });

const createSizeGuideTracker = (action_detail: string) => (): void =>
  track('Size Guide Click', { action_detail, ...getGlobalProperties() });
export const trackSizeGuidePressed = createSizeGuideTracker('Size Guide');
export const trackHowToMeasurePressed = createSizeGuideTracker('How to Measure');

const createCrossSellTracker = (event: string) => (source_pc9?: string, link_id?: string) =>
  track(event, { source_pc9, link_id });
export const trackCrossSellImpression = createCrossSellTracker('Cross Sell Container Impression');
export const trackCrossSellClick = createCrossSellTracker('Cross Sell Container Click');

export const trackProductPageEvent = (event: string, product?: PageProduct) =>
  track(event, product && { products: { ...product } });

type ClickedProduct = PageProduct & Partial<Pick<ProductTile, 'preferredCategory'>>;

export const sendProductClickedAnalytics = (product: ClickedProduct, position: string) =>
  track('Product Clicked', {
    product_id: String(product.code),
    category: String(product.preferredCategory),
    name: String(product.name),
    variant: String(product.colorGroup),
    price: product.price?.value?.toFixed(2) ?? '',
    position,
  });
