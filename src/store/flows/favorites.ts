import { vellsDataSource } from '@/data';
import { removeAbandonmentPDP } from '../abandonment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { favoritesActionCreators } from '../slices/member';
import { fetchCartChainActionCreator } from './cart';

let asked = 0;
let shown = 0;

/** Answers need not come in order, and what has been removed must not come back with an older one. */
export async function inOrder<Favorites extends object>(read: () => Promise<Favorites>) {
  asked += 1;
  const turn = asked;
  const favorites = await read();
  const isNewest = turn > shown;
  if (isNewest) shown = turn;
  return { favorites, isNewest };
}

export const fetchFavoritesChainActionCreator = flow({
  request: favoritesActionCreators.fetchFavorites,
  call: () => inOrder(vellsDataSource.favorites.fetchFavorites),
  result: ({ favorites: { entries } }) => {
    const codes = entries.flatMap(({ product }) => product?.code || []);
    return { entries, productCodes: Object.fromEntries(codes.map((code) => [code, code])) };
  },
  data: (favorites, { isNewest }) => (isNewest ? favorites : undefined),
});

const refresh = (_reply: unknown, dispatch: Dispatch) => fetchFavoritesChainActionCreator(dispatch);

export const addFavoriteChainActionCreator = flow({
  request: favoritesActionCreators.addFavorite,
  call: (productCode: string) => vellsDataSource.favorites.addFavorite({ productCode }),
  result: refresh,
  after: (_favorites, dispatch, [productCode]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(productCode)),
});

export const removeFavoriteChainActionCreator = flow({
  request: favoritesActionCreators.removeFavorite,
  call: (productCode: string) => vellsDataSource.favorites.removeFavorite({ productCode }),
  result: refresh,
});

async function refreshBothLists(_reply: unknown, dispatch: Dispatch) {
  const [favorites] = await Promise.all([
    fetchFavoritesChainActionCreator(dispatch),
    fetchCartChainActionCreator(dispatch),
  ]);
  return favorites;
}

export const addFavoriteFromCartChainActionCreator = flow({
  request: favoritesActionCreators.addFavoriteFromCart,
  call: (productCode: string, cartEntryNumber: number) =>
    vellsDataSource.favorites.addFavoriteFromCart({ productCode, cartEntryNumber }),
  result: refreshBothLists,
});

export const addToCartFromFavoritesChainActionCreator = flow({
  request: favoritesActionCreators.addToCartFromFavorites,
  call: (productCode: string) => vellsDataSource.favorites.addToCartFromFavorites({ productCode }),
  result: refreshBothLists,
});
