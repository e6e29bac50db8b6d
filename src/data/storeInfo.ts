import type { Coordinates } from '@/platform/geofencing';
import type { StoreInventoryList } from '@/records/product';
import type { FoundStores, Store, StoreInventory } from '@/records/store';
import { getApiKeyHeader } from './inventory';
import { combineFactories, operation, path, userHeaders } from './operation';

const fetchStoreDetailsApiFactory = operation<[store: { storeId: string; fields: string }], Store>({
  method: 'get',
  url: (client, { storeId }) => client.getHybrisUrl() + path`/stores/${storeId}`,
  query: (_client, { fields }) => ({ fields }),
  headers: userHeaders,
  allowedStatuses: [200],
  hasKeys: ['storeId'],
});

const fetchStoreInventoryApiFactory = operation<[query: { pc9: string; storeId: string }], StoreInventory>({
  method: 'get',
  url: (client) => `${client.getHybrisUrl()}/storeInventory`,
  query: (_client, { pc9, storeId }) => ({ productCode: pc9, storeId }),
  headers: userHeaders,
  allowedStatuses: [200],
  // A size that the store has never sold comes without a quantity, so it is left out.
  read: ({ storeStockData = [] }) => ({
    storeStockData: storeStockData.filter(({ stockData }) => stockData?.stockData),
  }),
});

export type StoreSearch = {
  radius: number;
  /** A place that the shopper typed. */
  query?: string;
  latLong?: Partial<Coordinates>;
};

function toPlaceQuery({ radius, query, latLong: { latitude, longitude } = {} }: StoreSearch) {
  const position = latitude && longitude ? { latitude, longitude } : {};
  return { radius, query: query || undefined, ...position };
}

/** `pc13` and `upc` are "0" for a search without a product. */
export type StoreStockSearch = StoreSearch & { pc13: string; upc: string };

const fetchNearByStoresWithInventoryApiFactory = operation<[search: StoreStockSearch], FoundStores>({
  method: 'get',
  url: (client, { pc13 }) => client.getStoreLocatorUrl() + path`/storeInventory/${pc13}`,
  query: (_client, { upc, ...place }) => ({ upc, ...toPlaceQuery(place) }),
  headers: userHeaders,
  allowedStatuses: [200],
  read: ({ storeStockData = [] }) => ({ storeStockData }),
});

const fetchNearByStoresApiFactory = operation<[place: StoreSearch], FoundStores>({
  method: 'get',
  url: (client) => `${client.getHybrisUrl()}/stores`,
  query: (_client, place) => toPlaceQuery(place),
  headers: userHeaders,
  allowedStatuses: [200],
  read: ({ storeStockData = [] }) => ({ storeStockData }),
});

export type StoreInventoryQuery = { itemId: string; itemType: string; location: string };

export const fetchStoreInventoryListApiFactory = operation<[query: StoreInventoryQuery], StoreInventoryList>({
  method: 'get',
  url: ({ apiConfig }) => `${apiConfig.vellsBaseDomain}/api/inventory-acc/v1/vell/inventory`,
  query: (client, { itemId, itemType, location }) => ({
    countryCode: client.getAppCountry(),
    itemId,
    itemType,
    location,
  }),
  headers: async () => getApiKeyHeader(),
  hasKeys: ['inventoryItems'],
  reloginOnUnauthorized: false,
});

export const storeInfoDataSourceFactory = combineFactories({
  fetchStoreDetails: fetchStoreDetailsApiFactory,
  fetchStoreInventory: fetchStoreInventoryApiFactory,
  fetchNearByStoresWithInventory: fetchNearByStoresWithInventoryApiFactory,
  fetchNearByStores: fetchNearByStoresApiFactory,
  fetchStoreInventoryList: fetchStoreInventoryListApiFactory,
});
