import type { Shop } from '../http/call.ts';

/** Where parcels are sent from. */
export const warehouse = 'DC';

/** Returns how many pieces of a size wait for an order. They count as sold, also for the shopper who reserved them. */
export function reservedOf(code: string, place: string, { clock, held, reservations }: Shop): number {
  // India's reservations are always in the warehouse.
  const inWarehouse = place === warehouse ? [...reservations.values()] : [];
  return [...held.filter((one) => one.place === place), ...inWarehouse]
    .filter((one) => one.code === code && one.expires > clock.now())
    .reduce((sum, { quantity }) => sum + quantity, 0);
}
