import type { BaseStore as Store } from '@/records/baseStore';

let baseStore: Partial<Store> | undefined;

/** The last fetched base store: the settings and features of the shop in one country. */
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
