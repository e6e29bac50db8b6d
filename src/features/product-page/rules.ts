import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { RecommendedProduct } from '@/ui/products';
import type { LimitPer } from './model/offer';
import type { PageProduct } from './model/product';
import type { ArrangedSizes } from './model/sizes';

/**
 * Resolves to the products that the shop recommends on a product page, each with the currency of its price. `productId`
 * is the code that the page was opened with.
 */
export type FetchRecommendations = (
  product: PageProduct,
  bag: CartEntry[],
  productId: string,
) => Promise<RecommendedProduct[]>;

/** The rules by which an edition sells products. */
export type EditionRules = {
  limitPer: LimitPer;
  /** If the shopper changes the colour, the selected size stays selected. */
  keepsSize: boolean;
  /** Preorders and back orders are possible. */
  acceptsAdvanceOrders: boolean;
  canPickUp: () => boolean;
  hasFavorites: () => boolean;
  hasScanner: boolean;
  /** The app shows the size guides itself. Otherwise they are pages of the web shop. */
  hasSizeGuides: boolean;
  /** The page uses the shopper's preferred store. Europe uses this store only for analytics events. */
  hasStores: boolean;
  /**
   * If the shop gives a reason why a product cannot be added to the bag, the reason appears next to the delivery mode
   * and not in a popup.
   */
  showsRefusalsOnPage?: boolean;
  /** The button shows a tick if the member waits for a notification. */
  showsNotificationTick?: boolean;
  /** Additional analytics events: where the shopper came from, changes of favourites, and shared links. */
  extraEvents: readonly ('origin' | 'favourites' | 'sharing')[];
  /** The texts about delivery and returns. */
  deliveryPromises: TextKey[];
  arrangeSizes: (product: PageProduct, letters: string[]) => ArrangedSizes;
  fetchRecommendations: FetchRecommendations;
  /** If true, the recommendations depend on the bag and the colour. If false, they are requested once for each page. */
  recommendsForBag: boolean;
  /** If this is absent, all recommended products are shown. */
  maxRecommended?: number;
  isRecommendedInCapitals?: boolean;
};
