import type { Fulfilment } from '@/commerce/variantStock';
import type { FoundStore, Store } from '@/records/store';
import type { StyledScreenProps } from '@/ui/screen';

/** What an opener may tell the page. Only the code is needed. */
type Opener = {
  /** Of a colour, or of one of its sizes. */
  productId: string;
  selectedShippingOption?: Fulfilment;
  /** Where the bag is picked up, and what the store finder suggests: used while the member has no store of his own. */
  cartStore?: Partial<Store>;
  recommendedStore?: Partial<FoundStore>;
  /** In the list that it was opened from. */
  position?: string;
  /** Sent once the page is complete. */
  secondaryAnalytics?: { name?: string; args?: object };
  /** Opened by a scan in a store. */
  isStoreMode?: boolean;
  baseOptions?: { selected?: { displaySizeDescription?: string } }[];
  /** Opened in place of search results, which want to know how it went. */
  fromRedirect?: boolean;
  onFinished?: (isError: boolean, componentId: string) => void;
};

export type PageProps = StyledScreenProps & Opener;
