import type { TextKey } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import type { RecommendedProduct } from '@/ui/products';
import type { LimitPer } from './model/offer';
import type { PageProduct } from './model/product';
import type { ArrangedSizes } from './model/sizes';

/** What a shop recommends beside a product, each with the currency of its price. */
export type Recommend = (product: PageProduct, bag: CartEntry[]) => Promise<RecommendedProduct[]>;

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
  /** What the shop promises about delivery and returns. */
  promises: TextKey[];
  arrangeSizes: (product: PageProduct, letters: string[]) => ArrangedSizes;
  recommend: Recommend;
  /** Recommendations depend on what is in the bag. */
  recommendsForBag: boolean;
};
