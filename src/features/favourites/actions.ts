import { actionDetailTypes, trackFavoritesItemMoved } from '@/core/analytics/favorites';
import { isMerak } from '@/env';
import { tr, trKeys } from '@/i18n';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { type AddToBagError, AddToBagUseCase, GiftCardFailure, getProductQuantitiesInCart } from './addToBag';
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
    const outcome = await AddToBagUseCase.execute(entries, product, 1, dispatch, hasGiftCardEntries);
    if (outcome instanceof GiftCardFailure) return outcome.getMessage();
    if (outcome === true && !isMerak)
      void trackFavoritesItemMoved(product, 'Wishlist Product Added to Cart', actionDetailTypes.ADD_TO_BAG);
    ToastNotification(outcome === true ? tr.string(trKeys.Favorites.ITEM_ADDED_TO_BAG) : outcome.getMessage());
  } catch (error) {
    showErrorPopup((error as AddToBagError).cause);
  }
  return undefined;
}

export async function removeFavourite(dispatch: Dispatch, product: Favourite) {
  await chainActionCreators().favorites.removeFavorite(dispatch, product.code);
  void trackFavoritesItemMoved(product, 'Product Removed from Wishlist', actionDetailTypes.REMOVED_WITH_HEART);
}
