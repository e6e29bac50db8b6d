import { trackPLPFavoritesAdded, trackPLPFavoritesRemoved } from '@/core/analytics/favorites';
import { getShopperMessage } from '@/core/errors';
import { searchAbandonmentEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { actionCreators, chainActionCreators, type Dispatch } from '@/store';
import { ToastNotification } from '@/ui/toast';
import type { TileProduct } from '../model/tile';

type Favourite = { product: TileProduct; categoryName?: string; isFavorited: boolean };

/** Adds the product to the favourites or removes it. A failure is shown in a toast. */
export async function toggleFavourite(dispatch: Dispatch, { product, categoryName, isFavorited }: Favourite) {
  const { addFavorite, removeFavorite } = chainActionCreators().favorites;
  // The search has led to a favourite, so the shopper needs no reminder of an abandoned search.
  if (!isFavorited && searchAbandonmentEnabled()) actionCreators.abandonment.removeSearchItem(dispatch);
  try {
    await (isFavorited ? removeFavorite : addFavorite)(dispatch, product.code);
    const track = isFavorited ? trackPLPFavoritesRemoved : trackPLPFavoritesAdded;
    track({ product, categoryName }).catch(ignore);
  } catch (error) {
    ToastNotification(getShopperMessage(error), 'negative');
  }
}
