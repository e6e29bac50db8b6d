import type { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import type { AfterpayOrder } from '@/records/payment';
import { cartPath } from './cart';
import { operation, orderTimeout, userHeaders } from './operation';
import { withOrderLookup } from './placedOrders';

const afterpayUrl = async (client: VellsClient, step: string) =>
  `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/afterpay${step}`;

/**
 * When the shopper has paid or cancelled, Afterpay redirects to one of these pages, and the app continues. The pages
 * are the same for all countries.
 */
const afterPayPayload = ({ apiConfig }: VellsClient) => {
  const pages = `${apiConfig.vellsBaseDomain}/US/en_US/checkout/payment/afterpay`;
  return {
    merchant: {
      redirectCancelUrl: `${pages}/cancelAfpResponse`,
      redirectConfirmUrl: `${pages}/handleAfpResponse`,
    },
  };
};

export const afterPayCreateOrderFactory = operation<[], AfterpayOrder>({
  method: 'post',
  url: (client) => afterpayUrl(client, '/create-order'),
  query: () => ({ refreshCart: false, isAppOrder: true }),
  headers: userHeaders,
  body: afterPayPayload,
  allowedStatuses: [200],
  hasKeys: ['token'],
});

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
