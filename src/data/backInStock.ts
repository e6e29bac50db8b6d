import type { VellsClient } from '@/core/client';
import { accountUrl, operation, path, userHeaders } from './operation';

/** The request of a shopper who wants an e-mail when this size is back in stock. */
export type BackInStockRequest = { productId: string; email: string };

const getLanguageQuery = (client: VellsClient) => ({ lang: client.getLanguageCode() });

export const fetchProductInStockNotificationApiFactory = operation<[notice: BackInStockRequest], unknown>({
  method: 'get',
  expects: 'anything',
  url: (client, { productId }) => accountUrl(client) + path`/products/${productId}/notify`,
  query: (client, { email }) => ({ email, ...getLanguageQuery(client) }),
  headers: userHeaders,
  allowedStatuses: [200],
});

export const saveProductInStockNotificationApiFactory = operation<[notice: BackInStockRequest], unknown>({
  method: 'put',
  expects: 'anything',
  url: (client, { productId, email }) => accountUrl(client) + path`/products/${productId}/notify/${email}/`,
  recoverLostAnswer: (client, notice) => fetchProductInStockNotificationApiFactory(client)(notice),
  query: getLanguageQuery,
  headers: userHeaders,
  allowedStatuses: [200],
});

/** The service finds back-in-stock requests by e-mail address, so the user in the URL is always "anonymous". */
export const fetchAllProductInStockApiFactory = operation<[member: { email: string }], string[]>({
  method: 'get',
  expects: 'list',
  url: (client) => `${client.getRestUrl()}/users/anonymous/notify`,
  query: (client, { email }) => ({ email, ...getLanguageQuery(client) }),
  headers: userHeaders,
  allowedStatuses: [200],
});
