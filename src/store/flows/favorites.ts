import omit from 'lodash/omit';
import { createRaceGuard } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { removeAbandonmentPDP } from '../abandonment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { favoritesActionCreators } from '../slices/member';
import { getState } from '../state';
import { fetchCartChainActionCreator } from './cart';

type FavouritesData = ReturnType<typeof getState>['favorites']['data'];

const registerReading = createRaceGuard();

export const createFavouritesReadGuard = () => registerReading().acceptAnswer;

const withFavourite = ({ productCodes }: FavouritesData, code: string): FavouritesData => ({
  productCodes: { ...productCodes, [code]: code },
});

const withoutFavourite = ({ entries, data, productCodes }: FavouritesData, code: string): FavouritesData => ({
  ...(entries && { entries: entries.filter(({ product }) => product?.code !== code) }),
  ...(data && {
    data: data.map((list) => ({ ...list, entries: list.entries?.filter(({ productId }) => productId !== code) })),
  }),
  productCodes: omit(productCodes, code),
});

/**
 * Creates the `result` step for a change of the favourites. It updates the heart buttons at once, and then reads the
 * list again for the product details. If that fails, the list is read when the shopper opens it.
 */
const createUpdateStep =
  (change: (data: FavouritesData, code: string) => FavouritesData) =>
  (fetchList: (dispatch: Dispatch) => Promise<FavouritesData>) =>
  (_reply: unknown, dispatch: Dispatch, [code]: [code: string, ...others: unknown[]]): Promise<FavouritesData> => {
    // From now on, answers to reads that started before the change are ignored.
    registerReading().acceptAnswer();
    favoritesActionCreators.forceUpdate(dispatch, change(getState().favorites.data, code));
    return fetchList(dispatch).catch(() => getState().favorites.data);
  };
export const updateAfterAddition = createUpdateStep(withFavourite);
export const updateAfterRemoval = createUpdateStep(withoutFavourite);

export const fetchFavoritesChainActionCreator = flow({
  request: favoritesActionCreators.fetchFavorites,
  call: () => vellsDataSource.favorites.fetchFavorites(),
  raceGuard: createFavouritesReadGuard,
  result: ({ entries }) => {
    const codes = entries.flatMap(({ product }) => product?.code || []);
    return { entries, productCodes: Object.fromEntries(codes.map((code) => [code, code])) };
  },
  data: (favorites) => favorites,
});

export const addFavoriteChainActionCreator = flow({
  request: favoritesActionCreators.addFavorite,
  call: (productCode: string) => vellsDataSource.favorites.addFavorite({ productCode }),
  result: updateAfterAddition(fetchFavoritesChainActionCreator),
  after: (_favorites, dispatch, [productCode]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(productCode)),
});

export const removeFavoriteChainActionCreator = flow({
  request: favoritesActionCreators.removeFavorite,
  call: (productCode: string) => vellsDataSource.favorites.removeFavorite({ productCode }),
  result: updateAfterRemoval(fetchFavoritesChainActionCreator),
});

export const addFavoriteFromCartChainActionCreator = flow({
  request: favoritesActionCreators.addFavoriteFromCart,
  call: (productCode: string, cartEntryNumber: number) =>
    vellsDataSource.favorites.addFavoriteFromCart({ productCode, cartEntryNumber }),
  result: async (reply, dispatch, values) => {
    const [favorites] = await Promise.all([
      updateAfterAddition(fetchFavoritesChainActionCreator)(reply, dispatch, values),
      fetchCartChainActionCreator(dispatch),
    ]);
    return favorites;
  },
});

export const addToCartFromFavoritesChainActionCreator = flow({
  request: favoritesActionCreators.addToCartFromFavorites,
  call: (productCode: string) => vellsDataSource.favorites.addToCartFromFavorites({ productCode }),
  result: async (_reply, dispatch) => {
    const [favorites] = await Promise.all([
      fetchFavoritesChainActionCreator(dispatch),
      fetchCartChainActionCreator(dispatch),
    ]);
    return favorites;
  },
});
