import type { Shop } from '../http/call.ts';

/** The place from which parcels are sent. */
export const warehouse = 'DC';

/** Returns how many pieces of a size are reserved. They count as sold, even for the shopper who reserved them. */
export function reservedQuantity(code: string, place: string, { clock, heldStock, reservations }: Shop): number {
  // India's reservations are always in the warehouse.
  const inWarehouse = place === warehouse ? [...reservations.values()] : [];
  return [...heldStock.filter((one) => one.place === place), ...inWarehouse]
    .filter((one) => one.code === code && one.expires > clock.now())
    .reduce((sum, { quantity }) => sum + quantity, 0);
}
