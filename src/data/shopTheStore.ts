import type { VellsClient } from '@/core/client';
import { isRecord } from '@/core/isRecord';
import type { Store } from '@/records/store';
import { createBagCheck, getCartGuid } from './cart';
import { combineFactories, command, operation, path, userHeaders } from './operation';

type StoreId = { storeId: string };

const getPreferredStoreUrl = (client: VellsClient) =>
  `${client.apiConfig.shopTheStoreBaseUrl}/${client.getUserRequestPath()}/preferredStore`;

/** If the member has no preferred store, the reply is an empty record or has no body, so both are accepted. */
export const fetchShopTheStorePreferredStoreApiFactory = operation<[], unknown, Store>({
  method: 'get',
  expects: 'anything',
  url: getPreferredStoreUrl,
  headers: userHeaders,
  allowedStatuses: [200],
  read: (store) => (isRecord(store) ? store : {}) as Store,
});

export const updateShopTheStorePreferresStoreApiFactory = command<[store: StoreId]>({
  method: 'patch',
  url: (client, { storeId }) => getPreferredStoreUrl(client) + path`/${storeId}`,
  recoverLostAnswer: async (client, { storeId }) =>
    (await fetchShopTheStorePreferredStoreApiFactory(client)()).storeId === storeId,
  headers: userHeaders,
  allowedStatuses: [200],
});

export const deleteShopTheStorePreferredStoreApiFactory = operation<[store: StoreId], unknown>({
  method: 'delete',
  expects: 'anything',
  url: (client, { storeId }) => getPreferredStoreUrl(client) + path`/${storeId}`,
  recoverLostAnswer: async (client) => !(await fetchShopTheStorePreferredStoreApiFactory(client)()).storeId,
  headers: userHeaders,
  allowedStatuses: [200],
});

/** The service expects the misspelt "preferedStore". */
export const updateCartStoreShopTheStoreApiFactory = operation<[store: StoreId], unknown>({
  method: 'patch',
  expects: 'anything',
  url: async (client, { storeId }) =>
    client.apiConfig.shopTheStoreCartBaseUrl +
    path`/${client.getUserRequestPath()}/carts/${await getCartGuid(client)}/preferedStore/${storeId}`,
  recoverLostAnswer: createBagCheck(({ entries }, { storeId }) =>
    entries.every(({ deliveryPointOfService: store }) => !store || store.name === storeId),
  ),
  headers: userHeaders,
  allowedStatuses: [200],
});

export const shopTheStoreDataSourceFactory = combineFactories({
  fetchShopTheStorePreferredStore: fetchShopTheStorePreferredStoreApiFactory,
  updateShopTheStorePreferredStore: updateShopTheStorePreferresStoreApiFactory,
  deleteShopTheStorePreferredStore: deleteShopTheStorePreferredStoreApiFactory,
  updateCartShopTheStore: updateCartStoreShopTheStoreApiFactory,
});
