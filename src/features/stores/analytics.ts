import { howManyFewerThanFive } from '@/commerce/stores/records';
import { sanitize } from '@/core/analytics';
import { sendEvent as track } from '@/core/analytics/send';
import type { FoundStore } from '@/records/store';

export const trackStoreDetails = (properties: { cta?: string; store?: string }) =>
  track('BOPIS Store Details', properties);

/** Reports the result of a search to analytics. Sends nothing if the address does not contain a town and a state. */
export function trackSearchResults(address: string, distance: number, stores: FoundStore[], inStock: FoundStore[]) {
  const [city, state] = address.split(',');
  if (state === undefined) return;
  const instore_availability = [
    {
      available: String(inStock.length),
      limited: String(howManyFewerThanFive(inStock)),
      unavailable: String(stores.length - inStock.length),
    },
  ];
  track('BOPIS Search Results', { city, state, distance, instore_availability });
}

type ChosenStore = Pick<FoundStore, 'storeName' | 'isCurbsideAllowed' | 'isInstorePickupAllowed'>;

/**
 * Reports the selected store to analytics. If the shopper has selected it on the store's own page, this also reports
 * the services of the store.
 */
export function trackStoreSelection(
  { storeName: store = '', ...offers }: Partial<ChosenStore>,
  distance: number,
  isOnStorePage: boolean,
) {
  const selected = (store_services: string) => track('BOPIS Store Selected', { store, distance, store_services });
  // The misspelling is intentional, because the analytics reports use it.
  if (isOnStorePage && offers.isCurbsideAllowed) selected('crubside');
  if (isOnStorePage && offers.isInstorePickupAllowed) selected('pickup-in-store');
  track('Instore Click', sanitize({ store, click_type: 'add' }));
}
