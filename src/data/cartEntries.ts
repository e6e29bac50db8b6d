import sumBy from 'lodash/sumBy';
import { getEntryKey } from '@/commerce/entries';
import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import type { CartChangeResult, EGiftCardDetails } from '@/records/cart';
import { cartUrl, createBagCheck, fetchCartOrThrow, skipCartRefresh } from './cart';
import { encodeForm, formHeaders } from './form';
import { command, operation, path, userHeaders } from './operation';

/**
 * If an order would contain too many gift cards, the back end refuses them with status 200. So the body must be
 * checked.
 */
export const getGiftCardErrors = (reply?: { statusCode?: string }) =>
  reply?.statusCode === 'giftCardMaxOrderQuantityExceeded' ? [reply.statusCode] : [];

export type NewEntry = {
  /** The code of one size in one colour. */
  variantCode: string;
  quantity: number;
  /** The store for pickup. Without it the product is shipped. */
  storeId?: string;
  eGiftCardExtraInfo?: EGiftCardDetails;
};

const newEntryRequest = {
  method: 'post' as const,
  url: (client: VellsClient) => cartUrl(client, '/entries'),
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client: VellsClient, { variantCode, quantity, storeId, eGiftCardExtraInfo }: NewEntry) => ({
    product: { code: variantCode },
    quantity,
    deliveryPointOfService: storeId ? { storeId } : undefined,
    egiftCardExtraInfo: eGiftCardExtraInfo,
  }),
  hasErrors: getGiftCardErrors,
};

const addProduct = operation<[entry: NewEntry], CartChangeResult>({ ...newEntryRequest, hasKeys: ['entry'] });
const addEGiftCard = operation<[entry: NewEntry], CartChangeResult>({ ...newEntryRequest, hasKeys: ['statusCode'] });

export const addCartItemApiFactory = (client: VellsClient) => {
  const [product, eGiftCard] = [addProduct(client), addEGiftCard(client)];
  return (entry: NewEntry) => (entry.eGiftCardExtraInfo ? eGiftCard : product)(entry);
};

/** `cartIndex` is the entry's `entryNumber`. */
type EntryIndex = { cartIndex: number };

/** Finds an entry in the app state, and resolves to the quantity of the same product in the newly fetched bag. */
async function fetchQuantity(client: VellsClient, { cartIndex }: EntryIndex): Promise<number> {
  const { entries: storedEntries = [] } = runtime.getState().cart.data;
  const entry = storedEntries.find(({ entryNumber }) => entryNumber === cartIndex);
  if (!entry) throw new Error('The app does not know the entry');
  const { entries = [] } = await fetchCartOrThrow(client);
  return sumBy(entries, (fetchedEntry) =>
    getEntryKey(fetchedEntry) === getEntryKey(entry) ? fetchedEntry.quantity : 0,
  );
}

type QuantityChange = EntryIndex & { newQty: number };

/**
 * `isQuantityChanged` and `isEntryRemoved` find out, after a lost answer, whether the change was made. All editions use
 * them.
 */
export const isQuantityChanged = async (client: VellsClient, change: QuantityChange) =>
  (await fetchQuantity(client, change)) === change.newQty && {};
export const isEntryRemoved = async (client: VellsClient, entry: EntryIndex) =>
  (await fetchQuantity(client, entry)) === 0;

const entryUrl = (client: VellsClient, { cartIndex }: EntryIndex) => cartUrl(client, path`/entries/${cartIndex}`);

export const changeCartItemQtyApiFactory = operation<
  [change: QuantityChange],
  Partial<CartChangeResult> | undefined,
  void
>({
  method: 'patch',
  expects: 'anything',
  url: entryUrl,
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, { cartIndex, newQty }) => ({ entry: { entryNumber: cartIndex }, quantity: newQty }),
  hasErrors: getGiftCardErrors,
  recoverLostAnswer: isQuantityChanged,
  read: ignore,
});

export type EntryReplacement = QuantityChange & { productCode: string; storeId?: string };

/** Switches an entry to shipping or, with `storeId`, to pickup in that store. */
export const changeCartItemsApiFactory = command<[entry: EntryReplacement]>({
  method: 'put',
  url: entryUrl,
  query: skipCartRefresh,
  headers: formHeaders,
  body: (_client, { storeId, productCode, newQty }) =>
    encodeForm({ ...(storeId && { pickupStore: storeId }), code: productCode, quantity: String(newQty) }),
  // The request replaces the entry, or merges it into another entry for the same product. So if the old entry is gone,
  // the request has worked.
  recoverLostAnswer: isEntryRemoved,
});

export const removeCartItemApiFactory = command<[entry: EntryIndex]>({
  method: 'delete',
  url: entryUrl,
  headers: userHeaders,
  recoverLostAnswer: isEntryRemoved,
});

/** Accepts or declines a free gift. */
export const giftWithPurchaseOptinApiFactory = command<[gift: EntryIndex & { optin: boolean }]>({
  method: 'patch',
  url: entryUrl,
  query: skipCartRefresh,
  headers: userHeaders,
  body: (_client, { cartIndex, optin }) => ({ entry: { entryNumber: cartIndex }, fulfilled: optin }),
  recoverLostAnswer: createBagCheck(({ entries }, { optin }) =>
    entries.some(({ freeGift, fulfilled }) => freeGift && fulfilled === optin),
  ),
  allowedStatuses: [200],
});
