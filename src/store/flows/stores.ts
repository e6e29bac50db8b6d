import { vellsDataSource } from '@/data';
import type { StoreInventoryQuery, StoreSearch, StoreStockSearch } from '@/data/storeInfo';
import { flow } from '../flow';
import { shopTheStoreActionCreators, storeInfoActionCreators } from '../slices/stores';

export const fetchStoreDetailsChainActionCreator = flow({
  request: storeInfoActionCreators.fetchStoreDetails,
  call: (store: { storeId: string; fields: string }) => vellsDataSource.storeInfo.fetchStoreDetails(store),
  data: (storeDetails) => ({ storeDetails }),
});

/** Stores the product code with the stock, so that the page of another product does not show this stock. */
export const fetchStoreInventoryChainActionCreator = flow({
  request: storeInfoActionCreators.fetchStoreInventory,
  call: (query: { pc9: string; storeId: string }) => vellsDataSource.storeInfo.fetchStoreInventory(query),
  result: (inventory, _dispatch, [{ pc9, storeId }]) => ({ ...inventory, pc9, storeId }),
  data: (storeInventory) => ({ storeInventory }),
});

export const removeStoreInventoryChainActionCreator = flow({
  request: storeInfoActionCreators.removeStoreInventory,
  call: () => {},
  data: () => ({ storeInventory: undefined }),
});

/** Shares the request name `fetchStoreDetails`, so the two requests have only one status. */
export const fetchNearByStoresWithInventoryChainActionCreator = flow({
  request: storeInfoActionCreators.fetchStoreDetails,
  call: (search: StoreStockSearch) => vellsDataSource.storeInfo.fetchNearByStoresWithInventory(search),
  data: (nearByStoresWithInventory) => ({ nearByStoresWithInventory }),
});

export const fetchNearByStoresChainActionCreator = flow({
  request: storeInfoActionCreators.fetchNearByStores,
  call: (place: StoreSearch) =>
    vellsDataSource.storeInfo.fetchNearByStoresWithInventory({ ...place, pc13: '0', upc: '0' }),
  data: (nearByStores) => ({ nearByStores }),
});

export const fetchStoreInventoryListChainActionCreator = flow({
  request: storeInfoActionCreators.fetchStoreInventoryList,
  call: (query: StoreInventoryQuery) => vellsDataSource.storeInfo.fetchStoreInventoryList(query),
  data: (storeInventoryList) => ({ storeInventoryList }),
});

type StoreId = { storeId: string };

export const shopTheStorePreferredStoreChainActionCreator = flow({
  request: shopTheStoreActionCreators.fetchPreferredStore,
  call: () => vellsDataSource.shopTheStore.fetchShopTheStorePreferredStore(),
  data: (preferredStore) => ({ preferredStore }),
});

export const shopTheStoreUpdatePreferredStoreChainActionCreator = flow({
  request: shopTheStoreActionCreators.updatePreferredStore,
  call: (store: StoreId) => vellsDataSource.shopTheStore.updateShopTheStorePreferredStore(store),
});

export const shopTheStoreDeletePreferredStoreChainActionCreator = flow({
  request: shopTheStoreActionCreators.deletePreferredStore,
  call: (store: StoreId) => vellsDataSource.shopTheStore.deleteShopTheStorePreferredStore(store),
});

export const shopTheStoreUpdateCartChainActionCreators = flow({
  request: shopTheStoreActionCreators.updateCartPreferredStore,
  call: (store: StoreId) => vellsDataSource.shopTheStore.updateCartShopTheStore(store),
});
