import type { VellsClient } from '@/core/client';
import { cartPath } from './cart';
import { operation, orderPatience, userHeaders } from './operation';
import { placement } from './placement';

const afterpayUrl = async (client: VellsClient, step: string) =>
  `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/afterpay${step}`;

/** `merchantReference` is the code of the order. */
export type AfterpayCapture = { merchantReference?: string; status?: string };

const capture = placement(
  operation<[payment: { token: string }], AfterpayCapture>({
    method: 'get',
    timeout: orderPatience,
    url: (client) => afterpayUrl(client, '/capture-payment'),
    query: (_client, { token }) => ({ token, refreshCart: false, isAppOrder: true }),
    headers: userHeaders,
    allowedStatuses: [200],
    hasKeys: ['status'],
  }),
  ({ code }) => ({ merchantReference: code }),
  ({ status }) => status !== 'DECLINED',
);

const captured = new Map<string, AfterpayCapture>();

/** Takes the money that the shopper has agreed to, and orders. Whoever asks again, to read the order, pays no more. */
export const afterPayCapturePaymentApiFactory =
  (client: VellsClient) =>
  async (payment: { token: string }): Promise<AfterpayCapture> => {
    const reply = captured.get(payment.token) ?? (await capture(client)(payment));
    captured.set(payment.token, reply);
    return reply;
  };
