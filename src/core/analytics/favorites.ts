import { isMerak } from '@/env';
import type { Properties } from '@/platform/analytics';
import type { FavouriteEntry } from '@/records/favourites';
import { ignore } from '../ignore';
import { runtime } from '../runtime';
import { sanitize, segmentClient } from '.';

/** Values of the event property `action_detail`: where in the app a favourite was added or removed. */
export const actionDetailTypes = {
  ADD_TO_BAG: 'Add to Bag',
  ADDED_FROM_CART: 'Cart',
  TOGGLED_FROM_PDP: 'PDP',
  REMOVED_WITH_HEART: 'X',
  REMOVED_WITH_SWIPE: 'Swipe',
} as const;

type FavoriteItem = {
  code?: string;
  name?: string;
  itemType?: string;
  colorName?: string;
  price?: { value?: number };
  swatchAvailabilities?: { code: string }[];
};

type Product = {
  code?: string;
  name?: string;
  colorName?: string;
  preferredCategory?: string;
  price?: { regularPrice?: number };
};

const track = (event: string, properties: Properties = {}) => segmentClient.track(event, sanitize(properties));

const getRegularPrice = (product: Product) => (product.price?.regularPrice ?? 0).toFixed(2);

const getWishlistProperties = (product?: Product): Properties =>
  product
    ? {
        category: product.preferredCategory,
        name: product.name,
        price: getRegularPrice(product),
        product_id: product.code,
        variant: product.colorName,
      }
    : {};

export const trackFavoritesButtonClicks = (event: string, link_id: string) => track(event, { link_id }).catch(ignore);

export function trackFavoritesScreen() {
  const { data } = runtime.getState().favorites;
  // In India, a member can have several lists of favourites, but the app only uses the first one.
  const entries = ((isMerak ? data.data?.[0]?.entries : data.entries) ?? []) as Partial<FavouriteEntry>[];
  const isInStock = ({ product }: Partial<FavouriteEntry>) =>
    ['inStock', 'lowStock'].includes(product?.stock?.stockLevelStatus ?? '');
  const in_stock = entries.filter(isInStock).length;
  const counts = { total_items: entries.length, in_stock, out_of_stock: entries.length - in_stock };
  return segmentClient.screen('Favorites', counts).catch(ignore);
}

export const trackFavoritesItemMoved = (item: FavoriteItem, event: string, action_detail: string) =>
  track(event, {
    product_id: isMerak ? item.swatchAvailabilities?.[0]?.code : item.code,
    action_detail,
    category: item.itemType,
    name: item.name,
    variant: item.colorName,
    price: item.price?.value ?? 0,
  }).catch(ignore);

type ProductListItem = { categoryName?: string; product: Product };

const createProductListTracker = (event: string) => async (item?: ProductListItem) => {
  if (!item) return;
  const { category, ...product } = getWishlistProperties(item.product);
  await track(event, { ...product, category: item.categoryName, action_detail: 'PLP' });
};

export const trackPLPFavoritesAdded = createProductListTracker('Product Added to Wishlist');
export const trackPLPFavoritesRemoved = createProductListTracker('Product Removed from Wishlist');

export const trackAddToBagPLPImpression = (product?: Product) =>
  track('Wishlist Add to Bag Impression', getWishlistProperties(product));

export const trackAddToBagCloseButton = (product?: Product) =>
  track('Wishlist Add to Bag Close', getWishlistProperties(product));

export async function trackPLPAddToBag(product: Product | undefined, variantCode: string | number) {
  if (!product) return;
  await track('Wishlist Product Added to Cart', {
    ...getWishlistProperties(product),
    action_detail: 'Add to Bag - PC9',
    product_id: String(variantCode),
  });
}

export async function trackSwatchClickPLPFavorite(product: Product | undefined, previousSwatch: string | number) {
  if (!product) return;
  await track('Wishlist Swatch Click', { ...getWishlistProperties(product), previous_swatch: String(previousSwatch) });
}

const createSizeTracker = (size_type: 'single' | 'double', prefix: string) => async (size?: string | number) => {
  if (size === undefined || size === '') return;
  await segmentClient.track('Size Tile Click', {
    action_detail: 'Favorite',
    size_type,
    selected_size: `${prefix}${size}`,
  });
};

export const trackLengthClicked = createSizeTracker('double', 'inseam:');
export const trackWidthClicked = createSizeTracker('double', 'waist:');
export const trackSingleSizeClicked = createSizeTracker('single', '');
