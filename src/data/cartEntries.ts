import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import type { CartChange, EGiftCardDetails } from '@/records/cart';
import { cartUrl, unrefreshed } from './cart';
import { form, formHeaders } from './form';
import { operation, path, userHeaders } from './operation';

/** Too many gift cards are refused with status 200. */
export const giftCardRefusals = (reply?: { statusCode?: string }) =>
  reply?.statusCode === 'giftCardMaxOrderQuantityExceeded' ? [reply.statusCode] : [];

export type NewEntry = {
  /** A size of a colour. */
  variantCode: string;
  quantity: number;
  /** Where it is picked up; otherwise it is sent. */
  storeId?: string;
  eGiftCardExtraInfo?: EGiftCardDetails;
};

const newEntry = {
  method: 'post' as const,
  url: (client: VellsClient) => cartUrl(client, '/entries'),
  query: unrefreshed,
  headers: userHeaders,
  body: (_client: VellsClient, { variantCode, quantity, storeId, eGiftCardExtraInfo }: NewEntry) => ({
    product: { code: variantCode },
    quantity,
    deliveryPointOfService: storeId ? { storeId } : undefined,
    egiftCardExtraInfo: eGiftCardExtraInfo,
  }),
  hasErrors: giftCardRefusals,
};

const addProduct = operation<[entry: NewEntry], CartChange>({ ...newEntry, hasKeys: ['entry'] });
const addEGiftCard = operation<[entry: NewEntry], CartChange>({ ...newEntry, hasKeys: ['statusCode'] });

export const addCartItemApiFactory = (client: VellsClient) => {
  const [product, eGiftCard] = [addProduct(client), addEGiftCard(client)];
  return (entry: NewEntry) => (entry.eGiftCardExtraInfo ? eGiftCard : product)(entry);
};

/** `cartIndex` is the entry's number. */
type EntryIndex = { cartIndex: number };

const entryUrl = (client: VellsClient, { cartIndex }: EntryIndex) => cartUrl(client, path`/entries/${cartIndex}`);

export const changeCartItemQtyApiFactory = operation<
  [change: EntryIndex & { newQty: number }],
  Partial<CartChange> | undefined,
  void
>({
  method: 'patch',
  expects: 'anything',
  url: entryUrl,
  query: unrefreshed,
  headers: userHeaders,
  body: (_client, { cartIndex, newQty }) => ({ entry: { entryNumber: cartIndex }, quantity: newQty }),
  hasErrors: giftCardRefusals,
  read: ignore,
});

export type EntryReplacement = EntryIndex & { newQty: number; productCode: string; storeId?: string };

/** Has an entry sent or, with a store, picked up there. */
export const changeCartItemsApiFactory = operation<[entry: EntryReplacement], unknown, void>({
  method: 'put',
  expects: 'anything',
  url: entryUrl,
  query: unrefreshed,
  headers: formHeaders,
  body: (_client, { storeId, productCode, newQty }) =>
    form({ ...(storeId && { pickupStore: storeId }), code: productCode, quantity: String(newQty) }),
  read: ignore,
});

export const removeCartItemApiFactory = operation<[entry: EntryIndex], unknown, void>({
  method: 'delete',
  expects: 'anything',
  url: entryUrl,
  headers: userHeaders,
  read: ignore,
});

/** Takes or declines a free gift. */
export const giftWithPurchaseOptinApiFactory = operation<[gift: EntryIndex & { optin: boolean }], unknown, void>({
  method: 'patch',
  expects: 'anything',
  url: entryUrl,
  query: unrefreshed,
  headers: userHeaders,
  body: (_client, { cartIndex, optin }) => ({ entry: { entryNumber: cartIndex }, fulfilled: optin }),
  allowedStatuses: [200],
  read: ignore,
});
