import type { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { cartPath } from './cart';
import { operation, orderPatience, userHeaders } from './operation';
import { placement } from './placement';

const afterpayUrl = async (client: VellsClient, step: string) =>
  `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/afterpay${step}`;

/** The code of the order. */
export type AfterpayCapture = { merchantReference: string };

const capture = operation<[payment: { token: string }], Partial<AfterpayCapture>>({
  method: 'get',
  timeout: orderPatience,
  url: (client) => afterpayUrl(client, '/capture-payment'),
  query: (_client, { token }) => ({ token, refreshCart: false, isAppOrder: true }),
  headers: userHeaders,
  allowedStatuses: [200],
});

/** Takes the money that the shopper has agreed to, and orders. */
export const afterPayCapturePaymentApiFactory = placement(
  (client) =>
    async (payment: { token: string }): Promise<AfterpayCapture> => {
      const { merchantReference } = await capture(client)(payment);
      // An empty answer is none.
      if (!merchantReference) throw createAndLogVellsError({ devNote: 'No order', errorType: 'NetworkErrorNoReport' });
      return { merchantReference };
    },
  ({ code }) => ({ merchantReference: code }),
);
