import type { BaseStore as Store } from '@/records/baseStore';

let baseStore: Partial<Store> | undefined;

/** The base store as last fetched: the country's shop and its features. */
export const BaseStore = {
  get baseStore() {
    return baseStore;
  },
  setBaseStore(store: Partial<Store> | undefined) {
    baseStore = store;
  },
  getLoyaltySystem: () => baseStore?.loyaltySystem || '',
  getCountry: () => baseStore?.country,
};
