import isMatch from 'lodash/isMatch';
import { giftWrapExtraInfo } from '@/commerce/gifts';
import type { VellsClient } from '@/core/client';
import type { EGiftCardDetails, GiftMessage } from '@/records/cart';
import type { GiftCardBalance } from '@/records/giftCard';
import type { Order } from '@/records/order';
import type { GiftCardType, Product, SwatchData } from '@/records/product';
import { cartPath, cartUrl, createBagCheck, skipCartRefresh } from './cart';
import { command, operation, orderTimeout, path, userHeaders } from './operation';
import { withOrderLookup } from './placedOrders';

const paymentRequest = {
  method: 'post' as const,
  query: () => ({ refreshCart: false, fields: 'FULL' }),
  headers: userHeaders,
  allowedStatuses: [200],
};

const paymentUrl = async (client: VellsClient, step: string) =>
  `${client.getPaymentBaseUrl()}${await cartPath(client)}/checkout/payment/giftcard${step}`;

/** Both fields are secret and must not be logged. */
export type GiftCardCredentials = { giftCardNumber: string; pin: string };

export const applyGiftCardApiFactory = command<[card: GiftCardCredentials]>({
  ...paymentRequest,
  url: (client) => paymentUrl(client, '/apply'),
  body: (_client, { giftCardNumber, pin }) => ({ giftCardNumber, pin }),
  recoverLostAnswer: createBagCheck(({ additionalPaymentInfos }, { giftCardNumber }) => {
    const lastDigits = giftCardNumber.slice(-4);
    return additionalPaymentInfos?.some(({ number, maskedNumber }) =>
      (maskedNumber ?? number ?? lastDigits).endsWith(lastDigits),
    );
  }),
});

const emptyJsonBody = {
  headers: async (client: VellsClient) => ({ ...(await userHeaders(client)), 'Content-Type': 'application/json' }),
  body: () => ({}),
};

export const removeGiftCardApiFactory = command<[]>({
  ...paymentRequest,
  ...emptyJsonBody,
  url: (client) => paymentUrl(client, '/remove'),
  recoverLostAnswer: createBagCheck(({ additionalPaymentInfos }) => !additionalPaymentInfos?.length),
});

/** Places an order that the gift card covers in full. */
export const placeGiftCardOrderApiFactory = withOrderLookup(
  operation<[], Order>({
    ...paymentRequest,
    ...emptyJsonBody,
    url: (client) => paymentUrl(client, '/place-order'),
    timeout: orderTimeout,
    hasKeys: ['allocatedOrderNumber'],
  }),
  (order) => order,
);

export const checkGiftCardApiBalanceFactory = operation<[card: GiftCardCredentials], GiftCardBalance>({
  ...paymentRequest,
  url: (client) => `${client.getPaymentBaseUrl()}/giftcard/check-balance`,
  query: skipCartRefresh,
  body: (_client, { giftCardNumber, pin }) => ({ giftCardNumber, pin }),
  // Some services send the balance as text. A text that is not a number is an error, because the app cannot show a
  // balance then.
  hasErrors: ({ giftCardBalance = 0 }) => (Number.isFinite(Number(giftCardBalance)) ? [] : [giftCardBalance]),
  read: ({ giftCardBalance = 0, ...reply }) => ({ ...reply, giftCardBalance: Number(giftCardBalance) }),
});

const productRequest = { method: 'get' as const, headers: userHeaders, allowedStatuses: [200] };

export const giftCardFactory = operation<[card: { giftCardType: GiftCardType }], Product>({
  ...productRequest,
  url: (client) => `${client.getHybrisUrl()}/products/getGiftCardDetail`,
  query: (_client, { giftCardType }) => ({ giftCardType, fields: 'ZOZ' }),
  hasKeys: ['code'],
});

/** `pc_9` is the code of a gift card design. */
type Design = { pc_9: string };

export const eGiftCardDetailsPc9Factory = operation<[design: Design], Product>({
  ...productRequest,
  url: (client, { pc_9 }) => client.getHybrisUrl() + path`/products/${pc_9}`,
  query: (client) => ({ lang: client.getLanguageCode(), fields: 'ZOZ' }),
  hasKeys: ['code'],
});

/** Gift card designs have only English texts, so the URL always asks for English. */
export const eGiftCardSwatchesFactory = operation<[design: Design], SwatchData>({
  ...productRequest,
  url: (client, { pc_9 }) => `${client.getHybrisUrl()}${path`/products/${pc_9}`}/swatchdata?fields=FULL&lang=en_US`,
});

const giftWrapUrl = (client: VellsClient) => cartUrl(client, '/update-giftwrap');

export type GiftOptions = Required<GiftMessage> & { hasGiftWrap: boolean };

export const addGiftWrapAndMessageApiFactory = operation<[options: GiftOptions], unknown>({
  method: 'post',
  expects: 'anything',
  url: giftWrapUrl,
  query: (_client, { hasGiftWrap }) => ({ hasGiftWrap, hasGiftMessageOnly: !hasGiftWrap }),
  headers: userHeaders,
  body: (_client, { fromName, message, toName }) => ({ fromName, message, toName }),
  recoverLostAnswer: createBagCheck(
    ({ entries, hasGiftWrapEntry }, { hasGiftWrap, ...message }) =>
      hasGiftWrapEntry === hasGiftWrap && isMatch(giftWrapExtraInfo(entries), message),
  ),
  allowedStatuses: [200],
});

/** Removes the gift message. `hasGiftWrap` says whether the gift wrap stays. */
export const updateRemoveGiftWrapAndMessageApiFactory = operation<[options: { hasGiftWrap: boolean }], unknown>({
  method: 'put',
  expects: 'anything',
  url: giftWrapUrl,
  query: (_client, { hasGiftWrap }) => ({ hasGiftWrap, hasGiftMessageOnly: false }),
  headers: userHeaders,
  recoverLostAnswer: createBagCheck(
    ({ entries, hasGiftWrapEntry }, { hasGiftWrap }) =>
      hasGiftWrapEntry === hasGiftWrap && !Object.values(giftWrapExtraInfo(entries)).some(Boolean),
  ),
  allowedStatuses: [200],
});

export type GreetingChange = { entryNumber: number; egiftCardExtraInfo: EGiftCardDetails };

/** Changes the greetings of e-gift cards in the cart. */
export const updateGCDetailsInCartApiFactory = command<[greetings: { entries: GreetingChange[] }]>({
  method: 'post',
  url: (client) => cartUrl(client, '/updateCart', 'current'),
  query: () => ({ fields: 'FULL', refreshCart: false, lang: 'en_US' }),
  headers: userHeaders,
  body: (_client, greetings) => greetings,
  recoverLostAnswer: createBagCheck((bag, { entries }) =>
    entries.every((greeting) => bag.entries.some((entry) => isMatch(entry, greeting))),
  ),
  allowedStatuses: [200],
});
