import sumBy from 'lodash/sumBy';
import { filterInventoryAsProductCode, getMaxOrderQuantity } from '@/commerce/availability';
import { isBackOrderItem, isBopisCartItem, isGiftCardItem, isPreOrderItem } from '@/commerce/entries';
import type { CartEntry } from '@/records/cart';
import type { Bag } from './bag';

/** How many there are to be sent, and in the store. Unknown until somebody has asked. */
export function stockFor({ product }: CartEntry, { availabilities }: Bag) {
  const { dcInventory, storeInventory } = filterInventoryAsProductCode(product.code, availabilities);
  return { toShip: dcInventory, inStore: storeInventory };
}

export type EntryStock = ReturnType<typeof stockFor>;

export const isIncoming = (entry: CartEntry) =>
  isPreOrderItem(entry) || (isBackOrderItem(entry) && !isBopisCartItem(entry));

/** As the product itself tells it. */
const ownStock = (entry: CartEntry) => {
  const { stockLevelStatus, stockLevel, asnQty } = entry.product.stock ?? {};
  if (isIncoming(entry)) return asnQty ?? 0;
  return stockLevelStatus === 'inStock' || stockLevelStatus === 'lowStock' ? (stockLevel ?? 0) : 0;
};

/** An order has a few gift cards at most, whatever their amounts. */
function roomForGiftCards({ quantity, product }: CartEntry, entries: CartEntry[]) {
  const inBag = sumBy(entries, (entry) => (isGiftCardItem(entry.product) ? entry.quantity : 0));
  return quantity + Math.max(0, (product.maxOrderQuantity ?? 0) - inBag);
}

/** The largest quantity that can be chosen: only what the shop can deliver the way the shopper wants it. */
export function mostOf(entry: CartEntry, { toShip, inStore }: EntryStock, entries: CartEntry[], limit?: number) {
  const { product, quantity } = entry;
  const known = isBopisCartItem(entry) ? inStore : isIncoming(entry) ? undefined : toShip;
  const stock = isGiftCardItem(product) ? roomForGiftCards(entry, entries) : (known ?? ownStock(entry));
  const room = limit === undefined ? undefined : limit - quantity;
  return Math.max(
    0,
    getMaxOrderQuantity(quantity, product.maxOrderQuantity, room, () => stock),
  );
}

export function isNearlyGone(entry: CartEntry, { toShip, inStore }: EntryStock) {
  if (isIncoming(entry)) return false;
  const left = isBopisCartItem(entry) ? (inStore ?? 0) : (toShip ?? ownStock(entry));
  return left > 0 && left < 5;
}

/** Free gifts come from the warehouse, which is asked first; what a store has of them does not matter. */
export const hasRunOut = ({ product }: CartEntry, { availabilities }: Bag) =>
  availabilities.find(({ itemName }) => itemName === product.code)?.atcStatus === 'Out of Stock';
