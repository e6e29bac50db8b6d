import { vellsDataSource } from '@/data';
import { removeAbandonmentPDP } from '../abandonment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { favoritesActionCreators } from '../slices/member';
import { fetchCartChainActionCreator } from './cart';

export const fetchFavoritesChainActionCreator = flow({
  request: favoritesActionCreators.fetchFavorites,
  call: () => vellsDataSource.favorites.fetchFavorites(),
  result: ({ entries }) => {
    const codes = entries.flatMap(({ product }) => product?.code || []);
    return { entries, productCodes: Object.fromEntries(codes.map((code) => [code, code])) };
  },
  data: (favorites) => favorites,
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
