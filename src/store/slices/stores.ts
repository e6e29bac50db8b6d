import type { BaseStore } from '@/records/baseStore';
import type { StoreInventoryList } from '@/records/product';
import type { FoundStores, PickupLocation, Store, StoreInventory } from '@/records/store';
import { createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

export const baseStoreRequestNames = { fetchBaseStore: 'FETCH_BASE_STORE' } as const;
export const { actionCreators: baseStoreActionCreators, reducer: baseStoreReducer } = createSlice({
  prefix: storePrefixes.baseStore,
  requestNames: baseStoreRequestNames,
  data: {} as Partial<BaseStore>,
});

type StoreInfoData = {
  storeDetails?: Store;
  storeInventory?: StoreInventory & { pc9: string; storeId: string };
  nearByStoresWithInventory?: FoundStores;
  nearByStores?: FoundStores;
  storeInventoryList?: StoreInventoryList;
};
export const storeInfoRequestNames = {
  fetchStoreDetails: 'FETCH_STORE_DETAILS',
  fetchNearByStores: 'FETCH_NEARBY_STORES',
  fetchStoreInventory: 'FETCH_STORE_INVENTORY',
  removeStoreInventory: 'REMOVE_STORE_INVENTORY',
  fetchNearByStoresWithInventory: 'FETCH_NEARBY_STORES_WITH_INVENTORY',
  fetchStoreInventoryList: 'FETCH_STORE_INVENTORY_LIST',
} as const;
export const { actionCreators: storeInfoActionCreators, reducer: storeInfoReducer } = createSlice({
  prefix: storePrefixes.storeInfo,
  requestNames: storeInfoRequestNames,
  data: {} as StoreInfoData,
});

/** This slice stores the member's preferred store. */
export const shopTheStoreRequestNames = {
  fetchPreferredStore: 'FETCH_PREFERRED_STORE',
  updatePreferredStore: 'UPDATE_PREFERRED_STORE',
  deletePreferredStore: 'DELETE_PREFERRED_STORE',
  updateCartPreferredStore: 'UPDATE_CART_PREFERRED_STORE',
} as const;
export const { actionCreators: shopTheStoreActionCreators, reducer: shopTheStoreReducer } = createSlice({
  prefix: storePrefixes.shopTheStore,
  requestNames: shopTheStoreRequestNames,
  data: {} as { preferredStore?: Store },
});

export const cncRequestNames = {
  fetchPickupLocations: 'FETCH_PICK_UP_LOCATIONS',
  setSearchString: 'SET_SEARCH_STRING',
} as const;
export const { actionCreators: cncActionCreators, reducer: cncReducer } = createSlice({
  prefix: storePrefixes.cnc,
  requestNames: cncRequestNames,
  data: { pickUpLocations: [] as PickupLocation[], searchString: '' },
});

export const pickupContactInfoRequestNames = { addPickupContactInfo: 'ADD_PICKUP_CONTACT_INFO' } as const;
export const { actionCreators: pickupContactInfoActionCreators, reducer: pickupContactInfoReducer } = createSlice({
  prefix: storePrefixes.pickupContactInfo,
  requestNames: pickupContactInfoRequestNames,
  data: {},
});
