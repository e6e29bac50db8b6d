import type { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { env, isVka } from '@/env';
import type { Order, PlacedOrder } from '@/records/order';
import type { PaymentInfo } from '@/records/payment';
import { cartUrl, skipCartRefresh } from './cart';
import { combineFactories, operation, orderTimeout, userHeaders } from './operation';
import { readPlacedOrder, withOrderLookup } from './placedOrders';

const paypalUrl = (client: VellsClient, step: string) => cartUrl(client, `/checkout/payment/cybersource/paypal${step}`);

const getReturnUrl = (result: 'return' | 'cancel') =>
  `${env.app.webPages.mainSite}/_ui/responsive/theme-vell/images/loading.gif?result=${result}`;

/**
 * At the end, PayPal redirects to the return URL or to the cancel URL. The screen that shows PayPal closes when a
 * page's address starts with one of them.
 */
export const paypalReturnUrl = () => getReturnUrl('return');
export const paypalCancelUrl = () => getReturnUrl('cancel');

/**
 * Returns the token that opens PayPal's pages. `isExpress` means that the shopper pays from the bag, and not only for
 * products to pick up.
 */
const startPaypalFlowApiFactory = operation<[flow?: { isExpress?: boolean }], string>({
  method: 'post',
  expects: 'text',
  url: (client, { isExpress } = {}) => paypalUrl(client, isExpress ? '/start-flow/express' : '/start-flow'),
  query: () => ({ refreshCart: false, returnUrl: paypalReturnUrl(), cancelUrl: paypalCancelUrl() }),
  headers: userHeaders,
  allowedStatuses: [200],
});

type PaypalApproval = { token: string; payerId: string };

/** Informs the back end which PayPal account will pay. The reply may contain details of that account. */
export const handlePaypalResponseApiFactory = operation<[agreed: PaypalApproval], Partial<PaymentInfo> | undefined>({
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
  query: skipCartRefresh,
  headers: userHeaders,
});

const placePaypalOrderApiFactory = withOrderLookup(
  operation<[payment: { token: string }], Order, PlacedOrder>({
    method: 'post',
    timeout: orderTimeout,
    url: (client) => paypalUrl(client, '/place-order'),
    query: (client, { token }) => ({
      refreshCart: false,
      token,
      isAppOrder: true,
      // Only the American shop expects a language in this request.
      lang: isVka ? client.getLanguageCode() : undefined,
    }),
    headers: userHeaders,
    allowedStatuses: [200],
    hasKeys: ['guid'],
    // The reply may contain only the cart's id. The order is then read by the number that was reserved for the cart.
    read: (order, client) =>
      order.allocatedOrderNumber
        ? order
        : readPlacedOrder(client, runtime.getState().cart.data.allocatedOrderNumber ?? ''),
  }),
  (order) => order,
);

export const paypalDataSourceFactory = combineFactories({
  startPaypalFlow: startPaypalFlowApiFactory,
  handlePaypalResponse: handlePaypalResponseApiFactory,
  cancelPaypalFlow: cancelPaypalFlowApiFactory,
  placePaypalOrder: placePaypalOrderApiFactory,
});
