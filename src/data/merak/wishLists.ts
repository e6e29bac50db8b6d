import type { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import type { WishList, WishLists } from '@/records/india';
import { singleFlightPerPerson } from '../cart';
import { operation, path, withErrorHandler } from '../operation';
import { amaHeaders, getShopperId, memberUrl } from './customer';

function getNewListBody() {
  const { uid, firstName, lastName } = runtime.getState().user.data;
  return {
    creationDate: new Date().toISOString(),
    description: 'My favorites',
    public: false,
    name: 'My favorites',
    registrant: { email: uid, firstName, lastName, role: 'customer' },
    type: 'wish_list',
  };
}

const listItemsUrl = async (client: VellsClient, id: string) =>
  (await memberUrl(client)) + path`/product-lists/${id}/items`;

const listCreationRequest = {
  method: 'post' as const,
  body: getNewListBody,
  allowedStatuses: [200],
  hasKeys: ['id' as const],
};

export const createWishlistApiFactory = operation<[], WishList>({
  ...listCreationRequest,
  url: async (client) => `${await memberUrl(client)}/product-lists`,
  headers: amaHeaders,
});

/** Creates the wish list of a member who has none. This service takes the site from a header instead of the URL. */
const createFirstList = operation<[], WishList>({
  ...listCreationRequest,
  url: async (client) => client.apiConfig.vellsApiBaseUrl + path`/users/${await getShopperId(client)}/product-lists`,
  headers: async (client) => ({ ...(await amaHeaders(client)), siteId: client.getBaseSiteID() }),
});

const readLists = operation<[], Pick<WishLists, 'data'> & Partial<WishLists>>({
  method: 'get',
  url: async (client) => `${await memberUrl(client)}/product-data`,
  query: () => ({ allImages: false }),
  headers: amaHeaders,
  allowedStatuses: [200],
  lists: ['data'],
});

const readList = async (client: VellsClient) => (await readLists(client)()).data[0];

/** If concurrent calls find no list, the first one creates it and the others use it. */
const findOrCreateList = singleFlightPerPerson(async (client): Promise<WishList> => {
  const list = await readList(client);
  return list?.id ? list : createFirstList(client)();
});

/** Fetches the member's wish list, and creates it if there is none. */
export const fetchWishlistApiFactory = (client: VellsClient) =>
  withErrorHandler(async (): Promise<WishLists> => {
    const { data, limit = 1, total = data.length } = await readLists(client)();
    return data[0]?.id ? { data, limit, total } : { limit: 1, data: [await findOrCreateList(client)], total: 1 };
  }, client);

const readWishes = async (client: VellsClient) => (await readList(client))?.entries ?? [];

export type Wish = { wishlistId: string; productCode: string; Qty: number };

export const addFavoriteMerakApiFactory = operation<[wish: Wish], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client, { wishlistId }) => listItemsUrl(client, wishlistId),
  headers: amaHeaders,
  body: (_client, { productCode, Qty }) => ({
    priority: 0,
    productId: productCode,
    public: true,
    purchasedQuantity: 0,
    quantity: Qty,
    type: 'product',
  }),
  recoverLostAnswer: async (client, { productCode }) =>
    (await readWishes(client)).some(({ productId }) => productId === productCode),
  allowedStatuses: [200],
});

/** Both ids come from the wish list. */
export type SavedWish = { wishlistId: string; productWishlistId: string };

export const removeFavoriteMerakApiFactory = operation<[wish: SavedWish], unknown>({
  method: 'delete',
  expects: 'anything',
  url: async (client, { wishlistId, productWishlistId }) =>
    (await listItemsUrl(client, wishlistId)) + path`/${productWishlistId}`,
  recoverLostAnswer: async (client, { productWishlistId }) =>
    (await readWishes(client)).every(({ id }) => id !== productWishlistId),
  headers: amaHeaders,
  allowedStatuses: [200],
});
