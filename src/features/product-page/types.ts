import type { Fulfilment } from '@/commerce/variantStock';
import type { FoundStore, Store } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/** What other screens can pass to the product page. Only `productId` is required. */
type ProductPageParameters = {
  /** The code of a colour, or of a size in that colour. */
  productId: string;
  selectedShippingOption?: Fulfilment;
  /** The pickup store of the bag, and a store near the shopper. They are used if the shopper has no preferred store. */
  cartStore?: Partial<Store>;
  recommendedStore?: Partial<FoundStore>;
  /** The position of the product in the list from which the page was opened. */
  position?: string;
  /** An analytics event to send when the product has loaded. */
  secondaryAnalytics?: { name?: string; args?: object };
  /** The shopper may be in a store, so the page can show notes about its stock and prices. */
  isStoreMode?: boolean;
  baseOptions?: { selected?: { displaySizeDescription?: string } }[];
  /**
   * True if a search has redirected to this page. The page must then report to the search screen whether the product
   * has loaded.
   */
  fromRedirect?: boolean;
  onFinished?: (isError: boolean, componentId: string) => void;
};

export type PageProps = StyledScreenProps & ProductPageParameters;
