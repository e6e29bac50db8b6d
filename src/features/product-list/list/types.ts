import type { ProductListQuery } from '@/data/product';
import type { FoundStore, Store } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/** Without a query it is the search screen. */
export type ProductListProps = StyledScreenProps & {
  query?: ProductListQuery;
  isSearchMode?: boolean;
  isScanMode?: boolean;
  /** In a store a search may be the number under a barcode. */
  isStoreMode?: boolean;
  /** Opened in place of the results of a search, which hears how it went. */
  fromRedirect?: boolean;
  onFinished?: (isError: boolean, componentId: string) => void;
};

type CartStore = Partial<Store> & { storeName?: string };

/** What a product page wants to know of the list that it was opened from. */
export type ShoppingContext = {
  selectedShippingOption: 'bopis' | 'ship';
  recommendedStore?: Partial<FoundStore>;
  cartStore?: CartStore;
};
