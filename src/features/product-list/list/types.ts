import type { ProductListQuery } from '@/data/product';
import type { FoundStore, Store } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/** The props of the product list. Without `query`, it shows the search screen. */
export type ProductListProps = StyledScreenProps & {
  query?: ProductListQuery;
  isSearchMode?: boolean;
  isScanMode?: boolean;
  /** The shopper is in a store, so a search text may be the number under a barcode. */
  isStoreMode?: boolean;
  /**
   * True if a search has redirected to this list. The list must then report to the search screen whether it has loaded.
   */
  fromRedirect?: boolean;
  onFinished?: (isError: boolean, componentId: string) => void;
};

type CartPickupStore = Partial<Store> & { storeName?: string };

/** What a list passes to the product page that it opens. */
export type ShoppingContext = {
  selectedShippingOption: 'bopis' | 'ship';
  recommendedStore?: Partial<FoundStore>;
  cartStore?: CartPickupStore;
};
