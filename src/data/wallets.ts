import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsErrorType } from '@/core/errors';
import { env } from '@/env';
import type { PlacedOrder } from '@/records/order';
import type { ApplePaySheet, GooglePaySheet, WalletAuthorisation } from '@/records/payment';
import { cartPath, cartUrl, skipCartRefresh } from './cart';
import { encodeForm, formHeaders } from './form';
import { operation, orderTimeout, path, userHeaders } from './operation';
import { readPlacedOrder, withOrderLookup } from './placedOrders';

const getAppOrderQuery = () => ({ refreshCart: false, isAppOrder: true });

/**
 * The shop refuses a wallet's payment with status 200 and a message instead of the order code. If the reply has
 * neither, the outcome is unknown.
 */
const createRefusalCheck =
  (words: string, errorType: VellsErrorType, devNote: string) =>
  ({ errorMessage, orderCode }: Partial<WalletAuthorisation>) => {
    if (errorMessage?.toLowerCase().includes(words)) throw createAndLogVellsError({ devNote, errorType });
    if (errorMessage && !orderCode) throw createAndLogVellsError({ devNote: 'Missing orderCode' });
    return orderCode ? [] : ['Missing orderCode'];
  };

const applePayUrl = (client: VellsClient, step: string) => cartUrl(client, `/checkout/payment/applepay${step}`);
/** A bag without parcels has no shipping methods. */
const sheetFields = {
  hasKeys: ['lineItems' as const, 'currencyCode' as const, 'total' as const],
  lists: ['shippingMethods' as const],
};

const applePayRequestDataApiFactory = operation<[], ApplePaySheet>({
  method: 'post',
  url: (client) => applePayUrl(client, '/requestdata'),
  query: getAppOrderQuery,
  headers: userHeaders,
  ...sheetFields,
});

/** `address` is a JSON string. The back end expects it without URL encoding. */
const applePayCalculateTaxApiFactory = operation<[contact: { address: string }], ApplePaySheet>({
  method: 'post',
  url: (client) => applePayUrl(client, '/calculate-tax'),
  query: skipCartRefresh,
  headers: formHeaders,
  body: (_client, { address }) => `addressObject=${address}`,
  ...sheetFields,
});

const applePayCalculateShippingTaxApiFactory = operation<[method: { shippingIdentifier: string }], ApplePaySheet>({
  method: 'post',
  url: (client) => applePayUrl(client, '/calculate-shipping-tax'),
  query: skipCartRefresh,
  headers: formHeaders,
  body: (_client, { shippingIdentifier }) => `shippingIdentifier=${shippingIdentifier}`,
  ...sheetFields,
});

const applePayValidateMerchantApiFactory = operation<[], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => applePayUrl(client, '/validate-merchant'),
  query: skipCartRefresh,
  headers: formHeaders,
  body: () =>
    encodeForm({
      url: `${env.app.applePay.sessionGateway}/paymentservices/startSession`,
      domainName: env.app.applePay.merchantDomain,
    }),
});

/** `paymentObject` is a JSON string. */
export type ApplePayment = { paymentObject: string; avsVerified?: boolean };

/** The part of an Apple Pay authorisation that is the same in the Americas and in Europe. */
export const applePayAuthorisation = {
  method: 'post' as const,
  timeout: orderTimeout,
  headers: formHeaders,
  body: (_client: VellsClient, { paymentObject }: ApplePayment) => encodeForm({ paymentObject }),
  hasErrors: createRefusalCheck('out of stock', 'ReservationFailed', 'Applepay reservation error.'),
};

const applePayAuthorizePaymentApiFactory = operation<[payment: ApplePayment], WalletAuthorisation>({
  ...applePayAuthorisation,
  url: (client) => cartUrl(client, '/checkout/payment/applepay/authorize-payment', 'current'),
  query: (_client, { avsVerified }) => ({ refreshCart: false, makeReservation: false, avsVerified }),
});

type PaidOrder = { orderCode: string; avsVerified?: boolean };

const placePaidOrder = operation<[order: PaidOrder], unknown>({
  method: 'post',
  expects: 'anything',
  timeout: orderTimeout,
  url: (client, { orderCode }) => applePayUrl(client, path`/place-order/${orderCode}`),
  query: (client, { avsVerified }) => ({ ...getAppOrderQuery(), avsVerified, lang: client.getLanguageCode() }),
  headers: userHeaders,
});

/** The reply does not contain the order, so the order is read afterwards. */
const applePayPlaceOrderApiFactory = withOrderLookup(
  (client) =>
    async (order: PaidOrder): Promise<PlacedOrder> => {
      await placePaidOrder(client)(order);
      return readPlacedOrder(client, order.orderCode);
    },
  (order) => order,
);

const googlePayUrl = async (client: VellsClient, step: string) =>
  `${client.getGooglePayUrl()}${await cartPath(client, 'current')}/checkout/payment/googlepay${step}`;

const googlePayRequestDataApiFactory = operation<[], GooglePaySheet>({
  method: 'post',
  url: (client) => googlePayUrl(client, '/requestdata'),
  query: getAppOrderQuery,
  headers: userHeaders,
  allowedStatuses: [200],
  hasKeys: ['transactionInfo'],
});

const googlePayAddShippingAddressApiFactory = operation<[address: object], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => googlePayUrl(client, '/updateaddress'),
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, address) => address,
  allowedStatuses: [200],
});

export type GooglePayment = { paymentObject: object; avsVerified?: boolean };

/** Pays and places the order in one request. */
const googlePayAuthorizePaymentApiFactory = withOrderLookup(
  operation<[payment: GooglePayment], WalletAuthorisation>({
    method: 'post',
    timeout: orderTimeout,
    url: (client) => googlePayUrl(client, '/authorizepayment'),
    query: (_client, { avsVerified }) => ({ ...getAppOrderQuery(), makeReservation: false, avsVerified }),
    headers: userHeaders,
    body: (_client, { paymentObject }) => paymentObject,
    hasErrors: createRefusalCheck(
      'the shipping contact information is not valid.',
      'GooglePayInvalidShipping',
      'Googlepay Shipping Invalid',
    ),
  }),
  (order) => ({ orderCode: order.code, orderData: order }),
);

/** The cart operations for the payment sheets of Apple Pay and Google Pay. */
export const walletOperations = {
  applePayRequestData: applePayRequestDataApiFactory,
  applePayCalculateTax: applePayCalculateTaxApiFactory,
  applePayCalculateShippingTax: applePayCalculateShippingTaxApiFactory,
  applePayValidateMerchant: applePayValidateMerchantApiFactory,
  applePayAuthorizePayment: applePayAuthorizePaymentApiFactory,
  applePayPlaceOrder: applePayPlaceOrderApiFactory,
  googlePayRequestData: googlePayRequestDataApiFactory,
  googlePayAddShippingAddress: googlePayAddShippingAddressApiFactory,
  googlePayAuthorizePayment: googlePayAuthorizePaymentApiFactory,
};
