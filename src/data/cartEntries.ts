import sumBy from 'lodash/sumBy';
import { nameOfEntry } from '@/commerce/entries';
import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import type { CartChange, EGiftCardDetails } from '@/records/cart';
import { cartUrl, inBag, readBag, unrefreshed } from './cart';
import { form, formHeaders } from './form';
import { command, operation, path, userHeaders } from './operation';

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

/** How many the shop has of an entry. */
async function unitsOf(client: VellsClient, { cartIndex }: EntryIndex): Promise<number> {
  const { entries: known = [] } = runtime.getState().cart.data;
  const entry = known.find(({ entryNumber }) => entryNumber === cartIndex);
  if (!entry) throw new Error('The app does not know the entry');
  const { entries = [] } = await readBag(client);
  return sumBy(entries, (one) => (nameOfEntry(one) === nameOfEntry(entry) ? one.quantity : 0));
}

type Quantity = EntryIndex & { newQty: number };

/** What became of a change in any edition. */
export const findQuantity = async (client: VellsClient, change: Quantity) =>
  (await unitsOf(client, change)) === change.newQty && {};
export const findRemoval = async (client: VellsClient, entry: EntryIndex) => (await unitsOf(client, entry)) === 0;

const entryUrl = (client: VellsClient, { cartIndex }: EntryIndex) => cartUrl(client, path`/entries/${cartIndex}`);

export const changeCartItemQtyApiFactory = operation<[change: Quantity], Partial<CartChange> | undefined, void>({
  method: 'patch',
  expects: 'anything',
  url: entryUrl,
  query: unrefreshed,
  headers: userHeaders,
  body: (_client, { cartIndex, newQty }) => ({ entry: { entryNumber: cartIndex }, quantity: newQty }),
  hasErrors: giftCardRefusals,
  find: findQuantity,
  read: ignore,
});

export type EntryReplacement = Quantity & { productCode: string; storeId?: string };

/** Has an entry sent or, with a store, picked up there. */
export const changeCartItemsApiFactory = command<[entry: EntryReplacement]>({
  method: 'put',
  url: entryUrl,
  query: unrefreshed,
  headers: formHeaders,
  body: (_client, { storeId, productCode, newQty }) =>
    form({ ...(storeId && { pickupStore: storeId }), code: productCode, quantity: String(newQty) }),
  // It has left the place where it was, and may have joined the same thing in the other one.
  find: findRemoval,
});

export const removeCartItemApiFactory = command<[entry: EntryIndex]>({
  method: 'delete',
  url: entryUrl,
  headers: userHeaders,
  find: findRemoval,
});

/** Takes or declines a free gift. */
export const giftWithPurchaseOptinApiFactory = command<[gift: EntryIndex & { optin: boolean }]>({
  method: 'patch',
  url: entryUrl,
  query: unrefreshed,
  headers: userHeaders,
  body: (_client, { cartIndex, optin }) => ({ entry: { entryNumber: cartIndex }, fulfilled: optin }),
  find: inBag(({ entries }, { optin }) => entries.some(({ freeGift, fulfilled }) => freeGift && fulfilled === optin)),
  allowedStatuses: [200],
});
