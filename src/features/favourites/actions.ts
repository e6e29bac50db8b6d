import { actionDetailTypes, trackFavoritesItemMoved } from '@/core/analytics/favorites';
import { isMerak } from '@/env';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { AddToBagUseCase, getProductQuantitiesInCart } from './addToBag';
import type { Favourite } from './model/favourites';

/**
 * Adds one unit to the bag and shows the result in a toast. If a gift card prevents the addition, resolves to an
 * explanation instead.
 */
export async function addFavouriteToBag(dispatch: Dispatch, product: Favourite, units: number) {
  const { entries, hasGiftCardEntries } = getState().cart.data;
  if (getProductQuantitiesInCart(entries, product.code).quantity + 1 > units) {
    ToastNotification(tr.string(trKeys.ProductDisplay.MAX_AVAILABLE_QUANTITY_ERROR, { quantity: units }));
    return undefined;
  }
  try {
    const result = await AddToBagUseCase.execute(entries, product, 1, dispatch, hasGiftCardEntries);
    if (result.outcome === 'giftCard') return result.message;
    if (result.outcome === 'added' && !isMerak)
      void trackFavoritesItemMoved(product, 'Wishlist Product Added to Cart', actionDetailTypes.ADD_TO_BAG);
    ToastNotification(result.outcome === 'added' ? tr.string(trKeys.Favorites.ITEM_ADDED_TO_BAG) : result.message);
  } catch (error) {
    showErrorPopup(error);
  }
  return undefined;
}

export async function removeFavourite(dispatch: Dispatch, product: Favourite) {
  await chainActionCreators().favorites.removeFavorite(dispatch, product.code);
  void trackFavoritesItemMoved(product, 'Product Removed from Wishlist', actionDetailTypes.REMOVED_WITH_HEART);
}
