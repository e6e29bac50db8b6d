import { trackPLPFavoritesAdded, trackPLPFavoritesRemoved } from '@/core/analytics/favorites';
import { messageOf } from '@/core/errors';
import { searchAbandonmentEnabled } from '@/core/featureFlags';
import { actionCreators, chainActionCreators, type Dispatch } from '@/store';
import { ToastNotification } from '@/ui/toast';
import type { TileProduct } from '../model/tile';

type Favourite = { product: TileProduct; categoryName?: string; isFavorited: boolean };

/** Adds or removes; a failure is told in passing. */
export async function toggleFavourite(dispatch: Dispatch, { product, categoryName, isFavorited }: Favourite) {
  const { addFavorite, removeFavorite } = chainActionCreators().favorites;
  // Who has found something has not given up the search.
  if (!isFavorited && searchAbandonmentEnabled()) actionCreators.abandonment.removeSearchItem(dispatch);
  try {
    await (isFavorited ? removeFavorite : addFavorite)(dispatch, product.code);
    await (isFavorited ? trackPLPFavoritesRemoved : trackPLPFavoritesAdded)({ product, categoryName });
  } catch (error) {
    ToastNotification(messageOf(error), 'negative');
  }
}
