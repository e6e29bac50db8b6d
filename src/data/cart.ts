import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsErrorType, type VellsException } from '@/core/errors';
import { runtime } from '@/core/runtime';
import { onlyOnce } from '@/core/waiting';
import { getRegionSpecificData } from '@/env';
import type { Cart, CartEntry } from '@/records/cart';
import { guestIdentity } from './guestIdentity';
import { openLedger } from './ledger';
import { readMerakCart } from './merak/readCart';
import { accountUrl, expiredTokenTypes, operation, path, userHeaders, withErrorHandler } from './operation';
import { type CartOptions, type CartQuery, cartQuery } from './readCart';

const guestCart = guestIdentity('guest_cart_guid');

const carts = (client: VellsClient) => `${accountUrl(client)}/carts`;

// A new token may be that of another person, so it is not these requests that are repeated but all of `fetchCart`.

const readCart = operation<[query: CartQuery], Cart>({
  method: 'get',
  url: (client, { guid }) => carts(client) + path`/${guid}`,
  query: cartQuery,
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

const createCart = operation<[], Cart>({
  method: 'post',
  url: carts,
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

export type CartMerge = { oldCartId: string; toMergeCartGuid: string };

const sendMerge = operation<[merge: CartMerge], Cart>({
  method: 'post',
  url: carts,
  query: (client, merge) => ({ ...merge, fields: 'FULL', refreshCart: false, lang: client.getLanguageCode() }),
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

const fails = (error: VellsException, ...types: VellsErrorType[]) => types.includes(error.errorType);

/** Nothing when the guest's cart has been merged before, or was none. */
export const mergeCartApiFactory = (client: VellsClient) => async (merge: CartMerge) => {
  try {
    return await sendMerge(client)(merge);
  } catch (error) {
    if (fails(error as VellsException, 'InvalidAnonymousCart')) return undefined;
    throw error;
  }
};

/** Reads a cart or replaces one that is gone. What else keeps the back end from reading it may pass when it recalculates. */
async function readOr(replace: () => Promise<Cart>, client: VellsClient, query: CartQuery): Promise<Cart> {
  const read = getRegionSpecificData(readCart, readCart, readMerakCart)(client);
  try {
    return await read(query);
  } catch (error) {
    if (fails(error as VellsException, ...expiredTokenTypes)) throw error;
    return fails(error as VellsException, 'CartNotFound') ? replace() : read({ ...query, recalculateCart: true });
  }
}

/** Whoever calls while the same is under way for the same person shares its outcome. A guest who signs in starts anew. */
export function shared<Arguments extends unknown[], Result>(
  run: (client: VellsClient, ...values: Arguments) => Promise<Result>,
) {
  const runs = { anonymous: onlyOnce(run), current: onlyOnce(run) };
  return (client: VellsClient, ...values: Arguments) => runs[client.getUserRequestPath()](client, ...values);
}

const openCart = shared(async (client) => {
  const isGuest = client.isGuestUser();
  const country = client.getAppCountry();
  const cart = await createCart(client)();
  if (isGuest) await guestCart.set(country, cart.guid);
  return cart;
});

async function fetchGuestCart(client: VellsClient, guid: string, options: CartOptions): Promise<Cart> {
  async function replace() {
    // Others may have met the same gap and filled it.
    const newer = await guestCart.get();
    return newer && newer !== guid ? fetchGuestCart(client, newer, options) : openCart(client);
  }
  const cart = await readOr(replace, client, { ...options, guid });
  // Where the back end finds it by who asks, a guest with a new token has another one.
  if (cart.guid !== guid) await guestCart.set(client.getAppCountry(), cart.guid);
  return cart;
}

/** However many find no cart, they get the same new one, also those who have looked before it was there. */
async function fetchFirstCart(client: VellsClient, options: CartOptions): Promise<Cart> {
  const guid = await guestCart.get();
  return guid ? fetchGuestCart(client, guid, options) : openCart(client);
}

const fetchMemberCart = (client: VellsClient, options: CartOptions) =>
  readOr(() => openCart(client), client, { ...options, guid: 'current' });

/** After a sign-in. What cannot be merged now stays the guest's, for the next fetch to try again. */
const bringGuestCart = shared(async (client, oldCartId: string, options: CartOptions) => {
  const own = await fetchMemberCart(client, options);
  // He may have paid for it: then it must not be in the member's bag as well.
  const paid = await (await openLedger(client)).read();
  if (paid?.guid === oldCartId && paid.answer) return own;
  const merge = () => runtime.mergeCart({ oldCartId, toMergeCartGuid: own.guid });
  try {
    // Who has just signed in to order must not find his things gone.
    const merged = await merge().catch((error) => (isAnswerLost(error) ? merge() : Promise.reject(error)));
    await guestCart.clear(client.getAppCountry());
    // Merged before, perhaps just now by a request that was repeated: what was read until then lacks it.
    return merged ?? (await fetchMemberCart(client, options));
  } catch (error) {
    const failure = createAndLogVellsError({ devNote: 'Merge cart', error });
    if (fails(failure, ...expiredTokenTypes)) throw failure;
    return own;
  }
});

async function findCart(client: VellsClient, options: CartOptions): Promise<Cart | undefined> {
  const { id, copy } = await guestCart.restore(client.getAppCountry());
  const guid = id ?? copy;
  const isGuest = client.isGuestUser();
  if (isGuest && !guid) return fetchFirstCart(client, options);
  try {
    if (!guid) return await fetchMemberCart(client, options);
    return await (isGuest ? fetchGuestCart : bringGuestCart)(client, guid, options);
  } catch (error) {
    if (fails(error as VellsException, ...expiredTokenTypes)) throw error;
    return undefined;
  }
}

/** The cart of the person who uses the app; nothing when there is none to be had. */
export const fetchCartApiFactory = (client: VellsClient) =>
  withErrorHandler(
    async (options: CartOptions = {}) => {
      const cart = await findCart(client, options);
      // An empty bag may come without its list, and would be taken for one that nobody has read yet.
      if (cart && !options.miniCart) cart.entries ??= [];
      for (const entry of cart?.entries ?? []) {
        // What the shop has taken out of its range lies there without a product. It has to be seen to be removed.
        entry.product ??= {} as CartEntry['product'];
        // Some shops only tell of gifts that were refused.
        if (entry.freeGift) entry.fulfilled ??= true;
      }
      return cart;
    },
    client,
    { reloginOnUnauthorized: true },
  );

/** The same for whoever needs one. What keeps it from being read, twice in a row, is the connection, nearly always. */
export async function readBag(client: VellsClient): Promise<Cart> {
  const cart = await fetchCartApiFactory(client)();
  if (!cart) throw createAndLogVellsError({ devNote: 'There is no cart', errorType: 'NetworkErrorNoReport' });
  return cart;
}

/** Tells what has become of a change by what the bag holds then. */
export const inBag =
  <Arguments extends unknown[]>(isDone: (bag: Cart, ...values: Arguments) => unknown) =>
  async (client: VellsClient, ...values: Arguments) =>
    Boolean(isDone(await readBag(client), ...values));

const nameFirstCart = shared(async (client) => {
  const cart = await readBag(client);
  runtime.keepCart(cart);
  return cart.guid;
});

/** What the cart is called in addresses. */
export async function getCartGuid(client: VellsClient): Promise<string> {
  const guests = await guestCart.get();
  const members = runtime.getState().cart.data.guid;
  // Right after a sign-in the store may still hold the guest's cart.
  const guid = client.isGuestUser() ? guests : members !== guests && members;
  return guid || nameFirstCart(client);
}

/** Some requests name the member's path whoever asks. */
export const cartPath = async (client: VellsClient, user: string = client.getUserRequestPath()) =>
  path`/users/${user}/carts/${await getCartGuid(client)}`;

/** The address of something in the cart. */
export const cartUrl = async (client: VellsClient, rest: string, user?: string) =>
  client.getHybrisUrl() + (await cartPath(client, user)) + rest;

/** Most changes are followed by a fetch, so the back end need not calculate the cart for them. */
export const unrefreshed = () => ({ refreshCart: false });

/** For guests who change the country: each country keeps its bag. */
export async function switchGuestCartGuid(from: string, to: string, removeCopy = false) {
  await guestCart.move(from, to);
  if (removeCopy) await guestCart.forgetCopy(to);
}

/** It has become an order: what a guest adds next needs another one. */
export async function leaveCart(client: VellsClient, guid: string) {
  if ((await guestCart.get()) === guid) await guestCart.clear(client.getAppCountry());
}
