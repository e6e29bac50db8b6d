import { getSellableInventory } from '@/commerce/inventory';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { unitsToShip } from '@/commerce/variantStock';
import type { CartProduct } from '@/records/cart';
import type { ChannelInventory, ProductImage } from '@/records/product';
import type { RootState } from '@/store';

/** Something that was saved in a size, or only in a colour. */
export type Favourite = CartProduct & { galleryImageList?: { galleryImage: ProductImage[] } };
type Data = RootState['favorites']['data'];

const nothing: never[] = [];

/** India's shop keeps several lists, of which the app uses the first. */
export const favouritesOf = ({ entries, data }: Data): readonly { product?: Favourite }[] =>
  entries ?? data?.[0]?.entries ?? nothing;

export const findFavourite = (data: Data, code: string) =>
  favouritesOf(data).find(({ product }) => product?.code === code)?.product;

/** How many can be sent, as the inventory service counts them; where it counts none, the product says it. */
export function unitsOf(
  favourite: Pick<Favourite, 'code' | 'stock' | 'giftCardType'>,
  items: ChannelInventory['inventoryItems'] = [],
) {
  const colour = extractPC9FromPC13(favourite.code);
  const item = items.find(({ itemId }) => itemId === colour);
  return unitsToShip(favourite, item && getSellableInventory([favourite], item.channels));
}
