import type { Shop } from '../http/call.ts';

/** The place code of the warehouse. All other places are store ids. */
export const warehouse = 'DC';

/**
 * Returns how many pieces of a product size are reserved in a place. Product records and availability checks subtract
 * them from the stock, even if this shopper has reserved them.
 */
export function reservedQuantity(code: string, place: string, { clock, heldStock, reservations }: Shop): number {
  // India's reservations have no place, because all of them are in the warehouse.
  const inWarehouse = place === warehouse ? [...reservations.values()] : [];
  return [...heldStock.filter((reservation) => reservation.place === place), ...inWarehouse]
    .filter((reservation) => reservation.code === code && reservation.expires > clock.now())
    .reduce((sum, { quantity }) => sum + quantity, 0);
}
