import type { VellsClient } from '@/core/client';
import { env } from '@/env';
import { rsaOaep256 } from '@/platform/crypto';
import type { Address } from '@/records/address';
import type { Order } from '@/records/order';
import type { CardKey, CardToken, PaymentInfo } from '@/records/payment';
import { cartUrl, createBagCheck, skipCartRefresh } from './cart';
import { command, operation, orderTimeout, userHeaders } from './operation';
import { withOrderLookup } from './placedOrders';

const flexUrl = (client: VellsClient, step: string) =>
  cartUrl(client, `/checkout/payment/cybersource/flex${step}`, 'current');

const fetchEncryptionKey = operation<[], CardKey>({
  method: 'get',
  url: (client) => flexUrl(client, '/key'),
  query: () => ({ refreshCart: false, originUrl: env.app.webPages.mainSite }),
  headers: userHeaders,
  hasKeys: ['jwk'],
});

export type NewCard = { cardNumber: string; cardType: string; expiryMonth: string; expiryYear: string };

/** The card service belongs to another company, so the request must not contain the shopper's access token. */
const createCardToken = operation<[key: CardKey, card: NewCard], CardToken>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.cybersourceFlexUrl,
  query: skipCartRefresh,
  headers: async () => ({}),
  body: (_client, { keyId, jwk }, { cardNumber, cardType, expiryMonth, expiryYear }) => ({
    keyId,
    cardInfo: {
      cardNumber: rsaOaep256(jwk, cardNumber),
      cardExpirationMonth: expiryMonth,
      cardExpirationYear: expiryYear,
      cardType,
    },
  }),
});

const verifyCardToken = operation<[key: CardKey, token: CardToken], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => flexUrl(client, '/verify-response'),
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, key, token) => ({ key, tokenizationResponse: JSON.stringify(token) }),
});

/** Exchanges a card number for a token, so that the shop never sees the number. */
export const addFlexPaymentApiFactory =
  (client: VellsClient) =>
  async ({ ccInfo }: { ccInfo: NewCard }): Promise<CardToken> => {
    const key = await fetchEncryptionKey(client)();
    const token = await createCardToken(client)(key, ccInfo);
    await verifyCardToken(client)(key, token);
    return token;
  };

export type FlexCard = {
  tokenInfo: Pick<CardToken, 'token' | 'maskedPan' | 'cardType'>;
  cardHolderName: string;
  expiryMonth: string;
  expiryYear: string;
  defaultPayment?: boolean;
  saved?: boolean;
  billingAddress?: Partial<Address>;
};

const orderQuery = (client: VellsClient) => ({ refreshCart: false, isAppOrder: true, lang: client.getLanguageCode() });
const identity = (order: Order) => order;

export const placeFlexOrderApiFactory = withOrderLookup(
  operation<[payment: { flexCCInfo: FlexCard }], Order>({
    method: 'post',
    timeout: orderTimeout,
    url: (client) => cartUrl(client, '/checkout/payment/cybersource/flex/place-order'),
    query: orderQuery,
    headers: userHeaders,
    body: (_client, { flexCCInfo: { tokenInfo, ...card } }) => ({
      subscriptionId: tokenInfo.token,
      accountHolderName: card.cardHolderName,
      cardNumber: tokenInfo.maskedPan,
      cardType: { code: tokenInfo.cardType },
      expiryMonth: card.expiryMonth,
      expiryYear: card.expiryYear,
      defaultPayment: card.defaultPayment,
      saved: card.saved,
      billingAddress: card.billingAddress,
    }),
    hasKeys: ['allocatedOrderNumber'],
  }),
  identity,
);

/**
 * Pays with the saved card that was chosen for the cart. The back end expects the card's security code in the query.
 */
export const placeExpressOrderApiFactory = withOrderLookup(
  operation<[card: { cvNumber: string }], Order>({
    method: 'post',
    timeout: orderTimeout,
    url: (client) => cartUrl(client, '/checkout/payment/cybersource/token/authorization'),
    query: (client, { cvNumber }) => ({ ...orderQuery(client), cvNumber }),
    headers: userHeaders,
    hasKeys: ['allocatedOrderNumber'],
  }),
  identity,
);

const paymentUrl = (client: VellsClient) => cartUrl(client, '/paymentdetails');

export const setNewPaymentInfoFactory = command<[payment: { paymentInfo: Partial<PaymentInfo> }]>({
  method: 'post',
  url: paymentUrl,
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, { paymentInfo }) => ({ paymentInfo }),
});

export const setSavedPaymentInfoFactory = command<[payment: { paymentInfoId: string }]>({
  method: 'put',
  url: paymentUrl,
  query: (_client, { paymentInfoId }) => ({ refreshCart: false, paymentDetailsId: paymentInfoId }),
  headers: userHeaders,
  recoverLostAnswer: createBagCheck(({ paymentInfo }, { paymentInfoId }) => paymentInfo?.id === paymentInfoId),
});
