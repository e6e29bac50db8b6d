import type { VellsClient } from '@/core/client';
import type { CartChangeResult } from '@/records/cart';
import type { Favourites } from '@/records/favourites';
import { getCartGuid, singleFlightPerPerson } from './cart';
import { getGiftCardErrors, isEntryRemoved } from './cartEntries';
import { createGuestIdStorage } from './guestIdStorage';
import { combineFactories, command, operation, path, userHeaders } from './operation';
import { isGuest } from './session';

const guestListId = createGuestIdStorage('guest_favorites_uid');

export const getFavoritesListUid = async (country?: string) => {
  if (!country) return guestListId.get();
  const { id, copy } = await guestListId.activateCopy(country);
  return copy ?? id;
};
/** Guests have one list of favourites per country. Call this when a guest switches to another country. */
export const switchFavoritesListUid = guestListId.switchCountry;

/** The back end finds a guest's list by its id, and a member's list by the access token. */
const listQuery = async (client: VellsClient) => ({
  refreshCart: false,
  favoriteId: client.isGuestUser() ? await guestListId.get() : false,
});

type ListReply = Partial<Pick<Favourites, 'favoriteId'>>;
type FavoriteProduct = { productCode: string };

const hasProduct = ({ entries }: Pick<Favourites, 'entries'>, code: string) =>
  entries.some(({ product }) => product?.code === code);

async function findFavorite(client: VellsClient, { productCode }: FavoriteProduct) {
  const list = await fetchFavoritesApiFactory(client)();
  return hasProduct(list, productCode) && list;
}

const favoritesChangeRequest = {
  method: 'post' as const,
  query: listQuery,
  headers: userHeaders,
  allowedStatuses: [200],
};

let lastAddition: Promise<unknown> = Promise.resolve();

/**
 * Adds a guest's favourites one at a time. If the guest has no list, or the shop has deleted it, the back end creates
 * one for the added product. In parallel, each product would get its own list.
 */
const queueGuestAdditions =
  <Arguments extends unknown[]>(make: (client: VellsClient) => (...values: Arguments) => Promise<ListReply>) =>
  (client: VellsClient) => {
    const send = make(client);
    const sendAndSaveId = async (...values: Arguments) => {
      const savedId = await guestListId.get();
      const reply = await send(...values);
      if (reply.favoriteId && reply.favoriteId !== savedId)
        await guestListId.set(client.getAppCountry(), reply.favoriteId).catch(() => {});
      return reply;
    };
    return async (...values: Arguments): Promise<ListReply> => {
      if (!(await isGuest(client))) return send(...values);
      const addition = lastAddition.then(() => sendAndSaveId(...values));
      lastAddition = addition.catch(() => {});
      return addition;
    };
  };

const sendFavorite = operation<[product: FavoriteProduct], ListReply>({
  ...favoritesChangeRequest,
  url: (client, { productCode }) => client.getConsumerBaseUrl() + path`/favorites/add/${productCode}`,
  // `favoriteId` is the id of the guest's list. Members send it, too, until that list has been merged into their own.
  query: async () => ({ refreshCart: false, favoriteId: await guestListId.get() }),
  recoverLostAnswer: findFavorite,
});
const addFavoriteApiFactory = queueGuestAdditions(sendFavorite);

/** Moves an entry of the cart to the favourites. */
export const addFavoriteFromCartApiFactory = queueGuestAdditions(
  operation<[entry: FavoriteProduct & { cartEntryNumber: number }], ListReply>({
    ...favoritesChangeRequest,
    url: async (client, { productCode, cartEntryNumber }) =>
      client.getConsumerBaseUrl() +
      path`/carts/${await getCartGuid(client)}/favorites/add/${productCode}/entries/${cartEntryNumber}`,
    // After a lost answer the product may be in a new guest list whose id never reached the app. Adding it again puts
    // it into a list that the app knows.
    recoverLostAnswer: async (client, { productCode, cartEntryNumber: cartIndex }) =>
      (await isEntryRemoved(client, { cartIndex })) && sendFavorite(client)({ productCode }),
  }),
);

export const addToCartFromFavoritesApiFactory = command<[product: FavoriteProduct]>({
  ...favoritesChangeRequest,
  url: async (client) =>
    `${client.getConsumerBaseUrl()}${path`/carts/${await getCartGuid(client)}`}/favorites/addtoCart`,
  body: (_client, { productCode }) => ({ product: { code: productCode } }),
  hasErrors: (reply) => getGiftCardErrors(reply as CartChangeResult),
});

const removeFavoriteApiFactory = command<[product: FavoriteProduct]>({
  ...favoritesChangeRequest,
  url: (client, { productCode }) => client.getConsumerBaseUrl() + path`/favorites/remove/${productCode}`,
  recoverLostAnswer: async (client, { productCode }) =>
    !hasProduct(await fetchFavoritesApiFactory(client)(), productCode),
});

const mergeFavorites = command<[listId: string]>({
  ...favoritesChangeRequest,
  url: (client) => `${client.getConsumerBaseUrl()}/favorites/merge`,
  query: (_client, favoriteId) => ({ refreshCart: false, favoriteId }),
});

/**
 * Merges the guest's list into the member's list after a sign-in. If the merge fails, the phone keeps the id of the
 * guest's list, and the next fetch tries the merge again.
 */
const mergeFavoritesHandler = singleFlightPerPerson(async (client) => {
  const id = await guestListId.get();
  if (!id) return;
  try {
    await mergeFavorites(client)(id);
    await guestListId.clear(client.getAppCountry());
  } catch {
    // The member's own list can be read even if the merge fails.
  }
});

const favoritesRequest = {
  method: 'get' as const,
  url: (client: VellsClient) => `${client.getConsumerBaseUrl()}/favorites`,
  headers: userHeaders,
  lists: ['entries' as const],
};

const readFavorites = operation<[], Favourites>({
  ...favoritesRequest,
  query: async (client) => ({ ...(await listQuery(client)), includePC9: true, lang: client.getLanguageCode() }),
});

export const fetchFavoritesApiFactory =
  (client: VellsClient) => async (): Promise<Pick<Favourites, 'entries'> & Partial<Favourites>> => {
    const guests = await getFavoritesListUid(client.getAppCountry());
    const isGuests = await isGuest(client);
    if (isGuests && !guests) return { entries: [] };
    if (!isGuests && guests) await mergeFavoritesHandler(client);
    return readFavorites(client)();
  };

const fetchFavoritesPC9ApiFactory = operation<[], Favourites>({
  ...favoritesRequest,
  query: () => ({ refreshCart: false, includePC9: true }),
});

export const favoritesDataSourceFactory = combineFactories({
  addFavorite: addFavoriteApiFactory,
  addFavoriteFromCart: addFavoriteFromCartApiFactory,
  addToCartFromFavorites: addToCartFromFavoritesApiFactory,
  fetchFavorites: fetchFavoritesApiFactory,
  fetchFavoritesPC9: fetchFavoritesPC9ApiFactory,
  removeFavorite: removeFavoriteApiFactory,
});
