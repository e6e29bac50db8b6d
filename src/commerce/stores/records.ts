import type { CartEntry } from '@/records/cart';
import type { FoundStore, FoundStores, Store } from '@/records/store';
import { isBopisCartItem } from '../entries';

type Address = Store['address'];

/** A store in the format of the commerce API. Stores that come from other services lack some fields. */
export type PartialStore = Partial<Omit<Store, 'address' | 'geoPoint'>> & {
  address?: Partial<Omit<Address, 'region'>> & { region?: Partial<Address['region']> };
  geoPoint?: Partial<Store['geoPoint']>;
};

/** Converts a store from the format of the commerce API to that of the store finder. */
export function toStoreFinderData(store?: PartialStore) {
  if (!store) return undefined;
  const { address, geoPoint } = store;
  return {
    storeId: store.storeId,
    storeName: store.displayName,
    latitude: geoPoint?.latitude,
    longitude: geoPoint?.longitude,
    phone: address?.phone,
    hrsOfOperation: store.weekOpeningHours,
    todaysHrsOfOperation: store.todayOpeningHours,
    isBopis: store.bopisStore,
    isCurbsideAllowed: store.curbsidePickupAllowed,
    isShopByAppointment: store.isShopByAppointment,
    addLine1: address?.line1 ?? '',
    addLine2: address?.line2 ?? '',
    state: address?.region?.isocode ?? '',
    city: address?.town ?? '',
    postcode: address?.postalCode ?? '',
  };
}

/** Converts a store from the format of the store finder to that of the commerce API. */
export function getRecommendedStore(store?: Partial<FoundStore>) {
  if (!store) return undefined;
  const { addLine1, addLine2, city, country, state, latitude, longitude } = store;
  return {
    storeId: store.storeId,
    displayName: store.storeName,
    address: {
      line1: addLine1,
      line2: addLine2,
      region: { countryIso: country, name: city, isocode: state, isocodeShort: state },
      town: city,
      postalCode: store.postcode,
    },
    geoPoint: { latitude, longitude },
    weekOpeningHours: store.hrsOfOperation,
  };
}

/**
 * Returns the first store with an id. Pass the shopper's preferred store, the bag's store and a recommended store, in
 * this sequence.
 */
export const choosePickupStore = <Known extends { storeId?: string }>(...stores: (Known | undefined)[]) =>
  stores.find((store) => store?.storeId);

/** Returns the store where the bag is picked up. In the bag, the store's `name` contains its id. */
export function convertCartObjectToStoreDetails(
  entries: Pick<CartEntry, 'deliveryMode' | 'deliveryPointOfService'>[] = [],
) {
  const store = entries.find(isBopisCartItem)?.deliveryPointOfService;
  return store && { ...store, storeId: store.name, storeName: store.displayName };
}

export const howManyFewerThanFive = (stores: Pick<FoundStore, 'stockData'>[]) =>
  stores.filter(({ stockData }) => (stockData?.stockData?.quantity ?? 0) < 5).length;

export const getStoreInfoWithoutStock = (stores?: Partial<FoundStores>) => ({
  ...stores,
  storeStockData: stores?.storeStockData?.map(({ stockData, ...store }) => store),
});
