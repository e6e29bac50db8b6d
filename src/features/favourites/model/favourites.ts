import { getSellableInventory } from '@/commerce/inventory';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { getShippableUnits } from '@/commerce/variantStock';
import type { CartProduct } from '@/records/cart';
import type { ChannelInventory, ProductImage } from '@/records/product';
import type { RootState } from '@/store';

/** A favourite product. It was saved with a size, or only with a colour. */
export type Favourite = CartProduct & { galleryImageList?: { galleryImage: ProductImage[] } };
type FavouritesData = RootState['favorites']['data'];

const noFavourites: never[] = [];

/** India's shop has several lists of favourites. The app uses the first one. */
export const getFavourites = ({ entries, data }: FavouritesData): readonly { product?: Favourite }[] =>
  entries ?? data?.[0]?.entries ?? noFavourites;

export const findFavourite = (data: FavouritesData, code: string) =>
  getFavourites(data).find(({ product }) => product?.code === code)?.product;

/** How many units can be shipped. If the inventory service reports no units, the stock data in the product is used. */
export function getAvailableUnits(
  favourite: Pick<Favourite, 'code' | 'stock' | 'giftCardType'>,
  items: ChannelInventory['inventoryItems'] = [],
) {
  const colour = extractPC9FromPC13(favourite.code);
  const item = items.find(({ itemId }) => itemId === colour);
  return getShippableUnits(favourite, item && getSellableInventory([favourite], item.channels));
}
