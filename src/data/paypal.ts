import type { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { env } from '@/env';
import type { Order, PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { cartUrl, unrefreshed } from './cart';
import { group, operation, orderPatience, userHeaders } from './operation';
import { placement, readPlacedOrder } from './placement';

const paypalUrl = (client: VellsClient, step: string) => cartUrl(client, `/checkout/payment/cybersource/paypal${step}`);

const backTo = (result: 'return' | 'cancel') =>
  `${env.app.webPages.mainSite}/_ui/responsive/theme-vell/images/loading.gif?result=${result}`;

/** Where PayPal's pages end: whoever shows them closes them at an address that begins like one of these. */
export const paypalReturnUrl = () => backTo('return');
export const paypalCancelUrl = () => backTo('cancel');

/** Gives the token that PayPal's pages open with. `isExpress`: straight from the bag. */
const startPaypalFlowApiFactory = operation<[flow?: { isExpress?: boolean }], string>({
  method: 'post',
  expects: 'text',
  url: (client, { isExpress } = {}) => paypalUrl(client, isExpress ? '/start-flow/express' : '/start-flow'),
  query: () => ({ refreshCart: false, returnUrl: paypalReturnUrl(), cancelUrl: paypalCancelUrl() }),
  headers: userHeaders,
  allowedStatuses: [200],
});

type Agreement = { token: string; payerId: string };

/** Tells the back end who has agreed to pay. It may say whose account that is. */
export const handlePaypalResponseApiFactory = operation<[agreed: Agreement], Partial<PaymentInfo> | undefined>({
  method: 'get',
  expects: 'anything',
  url: (client) => paypalUrl(client, '/handle-response'),
  query: (_client, { token, payerId }) => ({ refreshCart: false, token, PayerID: payerId }),
  headers: userHeaders,
  allowedStatuses: [200],
});

const cancelPaypalFlowApiFactory = operation<[], unknown>({
  method: 'get',
  expects: 'anything',
  url: (client) => paypalUrl(client, '/cancel'),
  query: unrefreshed,
  headers: userHeaders,
});

const placePaypalOrderApiFactory = placement(
  operation<[payment: { token: string }], Order, PlacedOrder>({
    method: 'post',
    timeout: orderPatience,
    url: (client) => paypalUrl(client, '/place-order'),
    query: (client, { token }) => ({ refreshCart: false, token, isAppOrder: true, lang: client.getLanguageCode() }),
    headers: userHeaders,
    allowedStatuses: [200],
    hasKeys: ['guid'],
    // It may name only the bag that it was.
    read: (order, client) =>
      order.allocatedOrderNumber
        ? order
        : readPlacedOrder(client, runtime.getState().cart.data.allocatedOrderNumber ?? ''),
  }),
  (order) => order,
);

export const paypalDataSourceFactory = group({
  startPaypalFlow: startPaypalFlowApiFactory,
  handlePaypalResponse: handlePaypalResponseApiFactory,
  cancelPaypalFlow: cancelPaypalFlowApiFactory,
  placePaypalOrder: placePaypalOrderApiFactory,
});
