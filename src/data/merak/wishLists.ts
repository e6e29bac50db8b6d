import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { runtime } from '@/core/runtime';
import type { WishList, WishLists } from '@/records/india';
import { shared } from '../cart';
import { operation, path, withErrorHandler } from '../operation';
import { amaHeaders, memberUrl } from './customer';

function newList() {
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

const listUrl = async (client: VellsClient, id: string) => (await memberUrl(client)) + path`/product-lists/${id}/items`;

export const createWishlistApiFactory = operation<[], WishList>({
  method: 'post',
  url: async (client) => `${await memberUrl(client)}/product-lists`,
  headers: amaHeaders,
  body: newList,
  allowedStatuses: [200],
  hasKeys: ['id'],
});

const readLists = operation<[], Partial<WishLists>>({
  method: 'get',
  url: async (client) => `${await memberUrl(client)}/product-data`,
  query: () => ({ allImages: false }),
  headers: amaHeaders,
  allowedStatuses: [200],
});

const readList = async (client: VellsClient) => (await readLists(client)()).data?.[0];

/** Several may find that there is none: the later ones get the list that the first one has opened. */
const openList = shared(async (client): Promise<WishList> => {
  const known = await readList(client);
  if (known?.id) return known;
  const opened = await createWishlistApiFactory(client)();
  // A connection that sends that twice by itself opens two, and only the first one is read from then on.
  return (await readList(client).catch(ignore)) ?? opened;
});

/** Who has no list yet gets one. */
export const fetchWishlistApiFactory = (client: VellsClient) =>
  withErrorHandler(async (): Promise<WishLists> => {
    const { data = [], limit = 1, total = data.length } = await readLists(client)();
    return data[0]?.id ? { data, limit, total } : { limit: 1, data: [await openList(client)], total: 1 };
  }, client);

const readWishes = async (client: VellsClient) => (await readList(client))?.entries ?? [];

export type Wish = { wishlistId: string; productCode: string; Qty: number };

export const addFavoriteMerakApiFactory = operation<[wish: Wish], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client, { wishlistId }) => listUrl(client, wishlistId),
  headers: amaHeaders,
  body: (_client, { productCode, Qty }) => ({
    priority: 0,
    productId: productCode,
    public: true,
    purchasedQuantity: 0,
    quantity: Qty,
    type: 'product',
  }),
  find: async (client, _failure, { productCode }) =>
    (await readWishes(client)).some(({ productId }) => productId === productCode),
  allowedStatuses: [200],
});

/** Both are ids that the list has given. */
export type GrantedWish = { wishlistId: string; productWishlistId: string };

export const removeFavoriteMerakApiFactory = operation<[wish: GrantedWish], unknown>({
  method: 'delete',
  expects: 'anything',
  url: async (client, { wishlistId, productWishlistId }) =>
    (await listUrl(client, wishlistId)) + path`/${productWishlistId}`,
  find: async (client, _failure, { productWishlistId }) =>
    (await readWishes(client)).every(({ id }) => id !== productWishlistId),
  headers: amaHeaders,
  allowedStatuses: [200],
});
