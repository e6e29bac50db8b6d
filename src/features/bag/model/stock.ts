import sumBy from 'lodash/sumBy';
import { filterInventoryAsProductCode, getMaxOrderQuantity } from '@/commerce/availability';
import { isBackOrderItem, isBopisCartItem, isGiftCardItem, isPreOrderItem } from '@/commerce/entries';
import type { VellsException } from '@/core/errors';
import type { CartEntry } from '@/records/cart';
import type { Bag } from './bag';

/**
 * How many units can be shipped, and how many can be picked up in the store. Undefined until the stock has been
 * checked, and always undefined outside the Americas.
 */
export function getEntryStock({ product }: CartEntry, { availabilities }: Bag) {
  const { dcInventory, storeInventory } = filterInventoryAsProductCode(product.code, availabilities);
  return { toShip: dcInventory, inStore: storeInventory };
}

export type EntryStock = ReturnType<typeof getEntryStock>;

export const isPreOrderOrBackOrder = (entry: CartEntry) =>
  isPreOrderItem(entry) || (isBackOrderItem(entry) && !isBopisCartItem(entry));

/** The stock in the product record. It is used for pre-orders and back orders, and if the stock was not checked. */
const getProductStock = (entry: CartEntry) => {
  const { stockLevelStatus, stockLevel, asnQty } = entry.product.stock ?? {};
  if (isPreOrderOrBackOrder(entry)) return asnQty ?? 0;
  return stockLevelStatus === 'inStock' || stockLevelStatus === 'lowStock' ? (stockLevel ?? 0) : 0;
};

/** The maximum applies to all gift cards of an order together, whatever their amounts. */
function getMaxGiftCards({ quantity, product }: CartEntry, entries: CartEntry[]) {
  const inBag = sumBy(entries, (entry) => (isGiftCardItem(entry.product) ? entry.quantity : 0));
  return quantity + Math.max(0, (product.maxOrderQuantity ?? 0) - inBag);
}

/** The highest quantity that the shopper can choose. Depends on whether the entry is shipped or picked up. */
export function getMaxQuantity(
  entry: CartEntry,
  { toShip, inStore }: EntryStock,
  entries: CartEntry[],
  limit?: number,
) {
  const { product, quantity } = entry;
  const checkedStock = isBopisCartItem(entry) ? inStore : isPreOrderOrBackOrder(entry) ? undefined : toShip;
  const stock = isGiftCardItem(product) ? getMaxGiftCards(entry, entries) : (checkedStock ?? getProductStock(entry));
  const room = limit === undefined ? undefined : limit - quantity;
  return Math.max(
    0,
    getMaxOrderQuantity(quantity, product.maxOrderQuantity, room, () => stock),
  );
}

export function hasFewUnitsLeft(entry: CartEntry, { toShip, inStore }: EntryStock) {
  if (isPreOrderOrBackOrder(entry)) return false;
  const left = isBopisCartItem(entry) ? (inStore ?? 0) : (toShip ?? getProductStock(entry));
  return left > 0 && left < 5;
}

/**
 * Free gifts come from the warehouse, so the stock of a store does not matter. The list may have a record for the
 * warehouse and another one for a store. The warehouse comes first, so `find` returns its record.
 */
export const isGiftOutOfStock = ({ product }: CartEntry, { availabilities }: Bag) =>
  availabilities.find(({ itemName }) => itemName === product.code)?.atcStatus === 'Out of Stock';

/**
 * True if the shop has refused an order because it has too few units of a product. The error does not say which product
 * it is, but after another stock check the bag shows it.
 */
export const isStockRefusal = ({ errorType }: Partial<VellsException>) =>
  errorType === 'OutOfStock' || errorType === 'ReservationFailed';
