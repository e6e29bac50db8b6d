import type { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { cartPath } from './cart';
import { operation, orderTimeout, userHeaders } from './operation';
import { withOrderLookup } from './placedOrders';

const afterpayUrl = async (client: VellsClient, step: string) =>
  `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/afterpay${step}`;

/** `merchantReference` is the order code. */
export type AfterpayCapture = { merchantReference: string };

const capturePayment = operation<[payment: { token: string }], Partial<AfterpayCapture>>({
  method: 'get',
  timeout: orderTimeout,
  url: (client) => afterpayUrl(client, '/capture-payment'),
  query: (_client, { token }) => ({ token, refreshCart: false, isAppOrder: true }),
  headers: userHeaders,
  allowedStatuses: [200],
});

/** Captures the payment that the shopper has approved, and places the order. */
export const afterPayCapturePaymentApiFactory = withOrderLookup(
  (client) =>
    async (payment: { token: string }): Promise<AfterpayCapture> => {
      const { merchantReference } = await capturePayment(client)(payment);
      // Without an order number, the answer counts as lost, so that the app looks for the order.
      if (!merchantReference) throw createAndLogVellsError({ devNote: 'No order', errorType: 'NetworkErrorNoReport' });
      return { merchantReference };
    },
  ({ code }) => ({ merchantReference: code }),
);
