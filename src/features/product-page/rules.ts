import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { RecommendedProduct } from '@/ui/products';
import type { LimitPer } from './model/offer';
import type { PageProduct } from './model/product';
import type { ArrangedSizes } from './model/sizes';

/**
 * Resolves to what the shop recommends beside a product, each with the currency of its price. `productId` is the code that
 * the page was opened with.
 */
export type Recommend = (product: PageProduct, bag: CartEntry[], productId: string) => Promise<RecommendedProduct[]>;

/** What a shop sells by. */
export type Rules = {
  limitPer: LimitPer;
  /** The chosen size is looked for in another colour, too. */
  keepsSize: boolean;
  /** What the warehouse does not have yet can be ordered. */
  ordersAhead: boolean;
  canPickUp: () => boolean;
  hasFavorites: () => boolean;
  hasScanner: boolean;
  /** Elsewhere each size guide is a page of the web shop. */
  hasSizeGuides: boolean;
  /** The page knows the shopper's store, if only for its reports. */
  hasStores: boolean;
  /** Why the shop refuses something stands on the page, beside its way to the shopper, and not in a popup. */
  refusesInPlace?: boolean;
  /** The button shows that a reminder is set. */
  ticksReminders?: boolean;
  /** What is told of the page beside the visit itself: where somebody came from, hearts, and what becomes of a shared link. */
  reports: readonly ('origin' | 'favourites' | 'sharing')[];
  /** What the shop promises about delivery and returns. */
  promises: TextKey[];
  arrangeSizes: (product: PageProduct, letters: string[]) => ArrangedSizes;
  recommend: Recommend;
  /** Recommendations depend on the bag and the colour. Otherwise they are requested once for each page. */
  recommendsForBag: boolean;
  /** Without a number, all of them. */
  mostRecommended?: number;
  isRecommendedInCapitals?: boolean;
};
