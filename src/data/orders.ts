import type { VellsClient } from '@/core/client';
import { isRecord } from '@/core/isRecord';
import type { CancelReply, Order, OrderDetails, OrderList, StorePurchase, StorePurchaseList } from '@/records/order';
import { encodeForm, formHeaders } from './form';
import { GLOBAL } from './global';
import { accountUrl, combineFactories, operation, path, userHeaders } from './operation';
import { outcomeUnknown } from './outcome';

const fetchOrderHistoryApiFactory = operation<[options?: { currentPage?: number }], OrderList>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/omniOrderList`,
  query: (_client, { currentPage } = {}) => ({ currentPage, pageSize: 20, fields: 'FULL' }),
  headers: userHeaders,
  lists: ['orders'],
});

type OrderCode = { code: string };

export const fetchOrderApi = operation<[order: OrderCode], Order>({
  method: 'get',
  url: (client, { code }) => accountUrl(client) + path`/orders/${code}`,
  query: (client) => ({
    fields: GLOBAL.orderHistory.defaultQueryParams.fields,
    lang: client.getLanguageCode(),
  }),
  headers: userHeaders,
  hasKeys: ['code'],
});

const fetchOrderDetailsApiFactory = operation<[order: { email: string; orderNumber: string }], OrderDetails>({
  method: 'post',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/orderDetails`,
  headers: userHeaders,
  body: (_client, order) => order,
});

const storeOrdersRequest = {
  method: 'post' as const,
  headers: async (client: VellsClient) => ({
    ...(await client.userRequestHeadersForRetailHistory()),
    'Content-Type': 'application/json',
  }),
};

/** The service answers "not found" for members without store purchases. They get an empty history instead. */
const fetchRetailOrderHistoryApiFactory = operation<[member: { email: string }], StorePurchaseList>({
  ...storeOrdersRequest,
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/storeorder/v1/history`,
  body: (_client, { email }) => ({ email_id: email }),
  hasKeys: ['purchase_history'],
  recover: (refusal) =>
    isRecord(refusal) && refusal.message === 'Resource NOT Found' ? { email_id: '', purchase_history: [] } : undefined,
  read: (history, _client, { email }) => ({ ...history, email_id: email }),
});

const fetchRetailOrderDetailsApiFactory = operation<[purchase: { orderId: string }], StorePurchase>({
  ...storeOrdersRequest,
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/storeorder/v1/details`,
  body: (_client, { orderId }) => ({ unique_transaction_id: orderId }),
});

export type Cancellation = { orderId: string; cancelReason: string; cancelReasonOther?: string };

/** `orderId` is the `guid` of the order. */
export const cancelOrderApi = operation<[cancellation: Cancellation], CancelReply>({
  method: 'patch',
  url: (client, { orderId }) => client.getRestUrl() + path`/orders/${orderId}/cancel`,
  headers: async (client) => ({
    ...(await formHeaders(client)),
    Authorization: `Bearer ${client.getHybrisAccessToken()}`,
  }),
  body: (_client, { cancelReason, cancelReasonOther = '' }) => encodeForm({ cancelReason, cancelReasonOther }),
  hasKeys: ['canceled'],
  recoverLostAnswer: outcomeUnknown,
});

export const orderDataSourceFactory = combineFactories({
  fetchOrderHistory: fetchOrderHistoryApiFactory,
  fetchOrder: fetchOrderApi,
  fetchRetailOrder: fetchOrderApi,
  fetchOrderDetails: fetchOrderDetailsApiFactory,
  fetchRetailOrderHistory: fetchRetailOrderHistoryApiFactory,
  fetchRetailOrderDetails: fetchRetailOrderDetailsApiFactory,
  cancelOrder: cancelOrderApi,
});
