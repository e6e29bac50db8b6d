import defaults from 'lodash/defaults';
import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsErrorType, type VellsException } from '@/core/errors';
import { runtime } from '@/core/runtime';
import { singleFlight } from '@/core/waiting';
import { getRegionSpecificData } from '@/env';
import type { Cart, CartEntry } from '@/records/cart';
import { createGuestIdStorage } from './guestIdStorage';
import { readMerakCart } from './merak/readCart';
import { accountUrl, expiredTokenTypes, operation, path, userHeaders, withErrorHandler } from './operation';
import { getOpenPaymentRecord } from './paymentRecord';
import { type CartOptions, type CartQuery, cartQuery } from './readCart';

const guestCartId = createGuestIdStorage('guest_cart_guid');

const getCartsUrl = (client: VellsClient) => `${accountUrl(client)}/carts`;

// The requests below do not renew an expired token. `fetchCart` renews it and then looks for the cart again, because a
// guest may have signed in and then has another cart.

const readCart = operation<[query: CartQuery], Cart>({
  method: 'get',
  url: (client, { guid }) => getCartsUrl(client) + path`/${guid}`,
  query: cartQuery,
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

const createCart = operation<[], Cart>({
  method: 'post',
  url: getCartsUrl,
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

export type CartMerge = { oldCartId: string; toMergeCartGuid: string };

const sendMerge = operation<[merge: CartMerge], Cart>({
  method: 'post',
  url: getCartsUrl,
  query: (client, merge) => ({ ...merge, fields: 'FULL', refreshCart: false, lang: client.getLanguageCode() }),
  headers: userHeaders,
  hasKeys: ['guid'],
  reloginOnUnauthorized: false,
});

const hasErrorType = (error: VellsException, ...types: VellsErrorType[]) => types.includes(error.errorType);

/** Resolves to the merged cart, or to `undefined` if the guest cart was merged before or never existed. */
export const mergeCartApiFactory = (client: VellsClient) => async (merge: CartMerge) => {
  try {
    return await sendMerge(client)(merge);
  } catch (error) {
    if (hasErrorType(error as VellsException, 'InvalidAnonymousCart')) return undefined;
    throw error;
  }
};

/**
 * Reads a cart, or replaces it if it no longer exists. After any other failure except an expired token, the cart is
 * read again with a recalculation, which may fix the problem.
 */
async function readOrReplaceCart(replace: () => Promise<Cart>, client: VellsClient, query: CartQuery): Promise<Cart> {
  const readCurrentCart = getRegionSpecificData(readCart, readCart, readMerakCart)(client);
  try {
    return await readCurrentCart(query);
  } catch (error) {
    if (hasErrorType(error as VellsException, ...expiredTokenTypes)) throw error;
    return hasErrorType(error as VellsException, 'CartNotFound')
      ? replace()
      : readCurrentCart({ ...query, recalculateCart: true, isRetry: true });
  }
}

/** Concurrent calls for the same person share one run. After a guest has signed in, the next call starts a new run. */
export function singleFlightPerPerson<Arguments extends unknown[], Result>(
  run: (client: VellsClient, ...values: Arguments) => Promise<Result>,
) {
  const runs = { anonymous: singleFlight(run), current: singleFlight(run) };
  return (client: VellsClient, ...values: Arguments) => runs[client.getUserRequestPath()](client, ...values);
}

const createCartOnce = singleFlightPerPerson(async (client) => {
  const isGuest = client.isGuestUser();
  const country = client.getAppCountry();
  const cart = await createCart(client)();
  if (isGuest) await guestCartId.set(country, cart.guid);
  return cart;
});

async function fetchGuestCart(client: VellsClient, guid: string, options: CartOptions): Promise<Cart> {
  async function replace() {
    // A concurrent fetch may already have replaced the cart.
    const newer = await guestCartId.get();
    return newer && newer !== guid ? fetchGuestCart(client, newer, options) : createCartOnce(client);
  }
  const cart = await readOrReplaceCart(replace, client, { ...options, guid });
  // India's back end finds the cart by token, so a guest with a new token gets another cart. Its id must be stored.
  if (cart.guid !== guid) await guestCartId.set(client.getAppCountry(), cart.guid);
  return cart;
}

/**
 * Fetches or creates the cart of a guest who had no cart id. Reads the id again, because a concurrent fetch may have
 * created a cart by now.
 */
async function findOrCreateGuestCart(client: VellsClient, options: CartOptions): Promise<Cart> {
  const guid = await guestCartId.get();
  return guid ? fetchGuestCart(client, guid, options) : createCartOnce(client);
}

const fetchMemberCart = (client: VellsClient, options: CartOptions) =>
  readOrReplaceCart(() => createCartOnce(client), client, { ...options, guid: 'current' });

/**
 * Merges the guest cart into the member's cart after a sign-in. If the merge fails, the phone keeps the id of the guest
 * cart, and the next fetch tries the merge again.
 */
const mergeGuestCart = singleFlightPerPerson(async (client, oldCartId: string, options: CartOptions) => {
  const memberCart = await fetchMemberCart(client, options);
  // If the bank has answered, the guest may have paid for the guest cart. Its products must then not be added to the
  // member's cart.
  const paid = await (await getOpenPaymentRecord(client)).read();
  if (paid?.guid === oldCartId && paid.answer) return memberCart;
  const merge = () => runtime.mergeCart({ oldCartId, toMergeCartGuid: memberCart.guid });
  try {
    // A merge with a lost answer is retried at once: a shopper who has just signed in to order must not find an empty
    // bag.
    const merged = await merge().catch((error) => (isAnswerLost(error) ? merge() : Promise.reject(error)));
    await guestCartId.clear(client.getAppCountry());
    // `undefined` means that the carts were merged before, perhaps by the first attempt above. `memberCart` was read
    // before the merge, so the member's cart is read again.
    return merged ?? (await fetchMemberCart(client, options));
  } catch (error) {
    const failure = createAndLogVellsError({ devNote: 'Merge cart', error });
    if (hasErrorType(failure, ...expiredTokenTypes)) throw failure;
    return memberCart;
  }
});

async function findCart(client: VellsClient, options: CartOptions): Promise<Cart | undefined> {
  const { id, copy } = await guestCartId.activateCopy(client.getAppCountry());
  const guid = id ?? copy;
  const isGuest = client.isGuestUser();
  if (isGuest && !guid) return findOrCreateGuestCart(client, options);
  try {
    if (!guid) return await fetchMemberCart(client, options);
    return await (isGuest ? fetchGuestCart : mergeGuestCart)(client, guid, options);
  } catch (error) {
    if (hasErrorType(error as VellsException, ...expiredTokenTypes)) throw error;
    return undefined;
  }
}

/** The shop leaves out empty lists. Without `entries`, the app would take an empty cart for one that was never loaded. */
const createEmptyLists = () => ({
  entries: [],
  appliedVouchers: [],
  appliedOrderPromotions: [],
  appliedProductPromotions: [],
  potentialOrderPromotions: [],
  potentialProductPromotions: [],
  deliveryOrderGroups: [],
});

/**
 * Resolves to the current shopper's cart, and creates it if there is none. If that fails, it usually resolves to
 * `undefined`. It rejects if an expired token cannot be renewed, or if a guest has no cart yet.
 */
export const fetchCartApiFactory = (client: VellsClient) =>
  withErrorHandler(
    async (options: CartOptions = {}) => {
      const cart = await findCart(client, options);
      if (cart && !options.miniCart) defaults(cart, createEmptyLists());
      for (const entry of cart?.entries ?? []) {
        // A discontinued product comes as an entry without `product`. The entry must be shown so that the shopper can
        // remove it.
        entry.product ??= {} as CartEntry['product'];
        // Some shops send `fulfilled` only for declined gifts, so a gift without it counts as accepted.
        if (entry.freeGift) entry.fulfilled ??= true;
      }
      return cart;
    },
    client,
    { reloginOnUnauthorized: true },
  );

/**
 * Returns the result of `fetchCart`, or throws a network error if there is none. `fetchCart` creates a missing cart, so
 * the cause is nearly always the connection.
 */
export function requireCart(cart?: Cart): Cart {
  if (cart) return cart;
  throw createAndLogVellsError({ devNote: 'There is no cart', errorType: 'NetworkErrorNoReport' });
}

export const fetchCartOrThrow = async (client: VellsClient) => requireCart(await fetchCartApiFactory(client)());

/**
 * Returns a function for `recoverLostAnswer`: it reads the bag again, and resolves to true if `isDone` finds the change
 * in it.
 */
export const createBagCheck =
  <Arguments extends unknown[]>(isDone: (bag: Cart, ...values: Arguments) => unknown) =>
  async (client: VellsClient, ...values: Arguments) =>
    Boolean(isDone(await fetchCartOrThrow(client), ...values));

const fetchFirstCartGuid = singleFlightPerPerson(async (client) => {
  const cart = await fetchCartOrThrow(client);
  runtime.setCart(cart);
  return cart.guid;
});

export async function getCartGuid(client: VellsClient): Promise<string> {
  const guestGuid = await guestCartId.get();
  const storedGuid = runtime.getState().cart.data.guid;
  // For a member, the guest's cart id is ignored: right after a sign-in, the app state may still contain the guest's
  // cart.
  const guid = client.isGuestUser() ? guestGuid : storedGuid !== guestGuid && storedGuid;
  return guid || fetchFirstCartGuid(client);
}

/**
 * Resolves to the URL path of the cart. Some requests need the path of a member even for a guest: they pass "current"
 * as `user`.
 */
export const cartPath = async (client: VellsClient, user: string = client.getUserRequestPath()) =>
  path`/users/${user}/carts/${await getCartGuid(client)}`;

export const cartUrl = async (client: VellsClient, rest: string, user?: string) =>
  client.getHybrisUrl() + (await cartPath(client, user)) + rest;

/**
 * The query for most changes of the cart: the app fetches the cart afterwards, so the back end need not recalculate it
 * for each change.
 */
export const skipCartRefresh = () => ({ refreshCart: false });

/** Guests have one cart per country. Call this when a guest switches to another country. */
export async function switchGuestCartGuid(from: string, to: string, removeCopy = false) {
  await guestCartId.switchCountry(from, to);
  if (removeCopy) await guestCartId.forgetCopy(to);
}

/**
 * Deletes the stored id of a guest cart that has become an order, so that the next added product goes into a new cart.
 */
export async function forgetOrderedCart(client: VellsClient, guid: string) {
  if ((await guestCartId.get()) === guid) await guestCartId.clear(client.getAppCountry());
}
