import { saveVenmoPayment } from '@/core/featureFlags';
import { env } from '@/env';
import type { Order } from '@/records/order';
import type { VenmoClientToken } from '@/records/payment';
import { cartPath } from './cart';
import { combineFactories, operation, orderTimeout, path, publicHeaders, userHeaders } from './operation';
import { withOrderLookup } from './placedOrders';

/** The token that starts the payment SDK. */
const fetchVenmoClientTokenApiFactory = operation<[], VenmoClientToken>({
  method: 'post',
  url: (client) =>
    client.getPaymentBaseUrl() + path`/users/${client.getUserRequestPath()}/payment/venmo/createClientToken`,
  headers: publicHeaders,
  body: () => ({ clientToken: { merchantAccountId: env.app.venmo.merchantAccountId || '' } }),
  allowedStatuses: [200],
  hasKeys: ['data'],
});

export type VenmoPayment = {
  deviceData: string;
  /** Proves that the shopper has just approved the payment. Not needed for a saved account. */
  nonce?: string;
  /** The id of a saved Venmo account. */
  user?: string;
  savePaymentDetails?: boolean;
};

export const placeVenmoOrderApiFactory = withOrderLookup(
  operation<[payment: VenmoPayment], Order>({
    method: 'post',
    timeout: orderTimeout,
    url: async (client) =>
      `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/braintree/place-order`,
    query: (client) => ({ isAppOrder: true, lang: client.getLanguageCode() }),
    headers: userHeaders,
    body: (_client, { deviceData, nonce, user, savePaymentDetails = saveVenmoPayment() }) =>
      user ? { deviceData, venmoUserId: user } : { deviceData, nonce, savePaymentDetails },
    allowedStatuses: [200],
    hasKeys: ['allocatedOrderNumber'],
  }),
  (order) => order,
);

export const venmoDataSourceFactory = combineFactories({ fetchVenmoClientToken: fetchVenmoClientTokenApiFactory });
