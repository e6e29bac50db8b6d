import partition from 'lodash/partition';
import type { CartEntry } from '@/records/cart';

export const PHYSICAL_CARD_PDPID = 'PhysicalGiftCard';
export const ELECTRONIC_CARD_PDPID = 'vellgiftcards';
/** The values of `giftCardType`. */
export const PHYSICAL_GIFT_CARD_TYPE = 'PHYSICAL_GIFTCARD';
export const ELECTRONIC_GIFTCARD_TYPE = 'ELECTRONIC_GIFTCARD';
/** The `entryNumber` of the cart entry for gift wrap and the gift message. */
export const GIFT_CART_ENTRY_NUMBER = 995;
/**
 * The back end lists gift wrap as an entry, although it is not a product: the shopper has not added it, and it cannot
 * sell out.
 */
export const isGiftWrap = (entry?: { entryNumber: number }) => entry?.entryNumber === GIFT_CART_ENTRY_NUMBER;

/** Whether the entries of a bag are shipped, picked up in a store, or both. An empty bag counts as shipped. */
export const CART_TYPE = { MIXED_CART: 'mixedCart', BOPIS_ONLY: 'bopisOnly', SHIP_ONLY: 'shipOnly' } as const;
export type CartType = (typeof CART_TYPE)[keyof typeof CART_TYPE];

type DeliveryEntry = { deliveryMode?: { code?: string }; deliveryPointOfService?: { name?: string } };
type EntryWithStock = { product: Partial<Pick<CartEntry['product'], 'preOrder' | 'backOrder' | 'stock'>> };
type EntryWithStyle = { product: { pdpGroupId?: string } };

const isForPickup = ({ deliveryMode }: DeliveryEntry) => deliveryMode?.code === 'pickup-in-store';

/** BOPIS means "buy online, pick up in store". */
export const isBopisCartItem = (entry: DeliveryEntry) => Boolean(entry.deliveryPointOfService) || isForPickup(entry);
/**
 * True if the entry's delivery mode is for shipping. If such an entry has a store, `isBopisCartItem` is true as well.
 */
export const isShipCartItem = (entry: DeliveryEntry) => !isForPickup(entry);

export const isBopisOnlyCart = (entries?: DeliveryEntry[]) => entries?.every(isBopisCartItem) ?? false;
/** @public The app uses `getCartType` instead. */
export const isShipOnlyCart = (entries?: DeliveryEntry[]) => entries?.every(isShipCartItem) ?? false;
/** Unlike in `getCartType`, a shipped entry with a store counts as both. @public */
export const isMixedCart = (entries: DeliveryEntry[] = []) =>
  entries.some(isBopisCartItem) && entries.some(isShipCartItem);

export function filterCartAsBopis<T extends DeliveryEntry>(entries: T[] = []): [shipped: T[], pickedUp: T[]] {
  const [pickedUp, shipped] = partition(entries, isBopisCartItem);
  return [shipped, pickedUp];
}

export function getCartType(entries?: DeliveryEntry[]): CartType {
  const [shipped, pickedUp] = filterCartAsBopis(entries);
  if (pickedUp.length === 0) return CART_TYPE.SHIP_ONLY;
  return shipped.length > 0 ? CART_TYPE.MIXED_CART : CART_TYPE.BOPIS_ONLY;
}

export const extractStoreIdFromCartItem = (entry: DeliveryEntry) => entry.deliveryPointOfService?.name;
export const getCartPreferredStoreId = (entries: DeliveryEntry[] = []) =>
  entries.map(extractStoreIdFromCartItem).find(Boolean);
/** @public For requests that expect an empty text if there is no store. */
export const filterStoreId = (entries?: DeliveryEntry[]) => getCartPreferredStoreId(entries) ?? '';

type EntryKeyFields = { product: { code?: string }; freeGift?: boolean; egiftCardExtraInfo?: object } & DeliveryEntry;

/**
 * Identifies an entry by its product, store and e-gift card details, because the shop changes the entry numbers when an
 * entry is removed. The key also says whether the entry is a free gift, because the bag may contain the same product
 * twice.
 */
export const getEntryKey = ({
  product,
  freeGift,
  deliveryPointOfService: store,
  egiftCardExtraInfo = {},
}: EntryKeyFields) =>
  JSON.stringify([product.code, Boolean(freeGift), store?.name, ...Object.values(egiftCardExtraInfo)]);

export const isPreOrderItem = ({ product }: EntryWithStock) => product.preOrder === true;
/**
 * True if the product is sold out, but more units are on their way to the warehouse. Without `asnQty`, the app assumes
 * that they are.
 */
export const isBackOrderItem = ({ product: { backOrder, stock } }: EntryWithStock) =>
  backOrder === true && stock?.stockLevel === 0 && stock.asnQty !== 0;
export const isPreOrderBackOrderCart = (entries: EntryWithStock[] = []) =>
  entries.some((entry) => isPreOrderItem(entry) || isBackOrderItem(entry));

/** True for a plastic gift card. For an e-gift card, use `isEGiftCardItem`. */
export const isGiftCardItem = (product?: EntryWithStyle['product']) => product?.pdpGroupId === PHYSICAL_CARD_PDPID;
export const isEGiftCardItem = (product?: EntryWithStyle['product']) => product?.pdpGroupId === ELECTRONIC_CARD_PDPID;
export const isCartContainsGiftCard = (entries: EntryWithStyle[] = []) =>
  entries.some(({ product }) => isGiftCardItem(product));
export const isCartContainsEGiftCard = (entries: EntryWithStyle[] = []) =>
  entries.some(({ product }) => isEGiftCardItem(product));
export const isCartContainsOnlyGiftCard = (entries: EntryWithStyle[] = []) =>
  entries.length > 0 && entries.every(({ product }) => isGiftCardItem(product));
/**
 * True if the bag contains an e-gift card and other products. It cannot be checked out then, because e-gift cards must
 * be ordered on their own.
 */
export const cartWithEGCWithOtherItem = (entries: EntryWithStyle[] = []) =>
  entries.length > 1 && isCartContainsEGiftCard(entries);

export const getCartTotalItemCount = (entries: { quantity?: number }[] = []) =>
  entries.reduce((count, { quantity = 0 }) => count + quantity, 0);
