import { saveVenmoPayment } from '@/core/featureFlags';
import { env } from '@/env';
import type { Order } from '@/records/order';
import type { VenmoClientToken } from '@/records/payment';
import { cartPath } from './cart';
import { group, operation, orderPatience, path, publicHeaders, userHeaders } from './operation';
import { placement } from './placement';

/** What the payment kit starts with. */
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
  /** What the shopper has just agreed to, unless an account is saved. */
  nonce?: string;
  /** A saved account. */
  user?: string;
  savePaymentDetails?: boolean;
};

export const placeVenmoOrderApiFactory = placement(
  operation<[payment: VenmoPayment], Order>({
    method: 'post',
    timeout: orderPatience,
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

export const venmoDataSourceFactory = group({ fetchVenmoClientToken: fetchVenmoClientTokenApiFactory });
