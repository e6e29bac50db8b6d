import { CART_TYPE, getCartPreferredStoreId, getCartType } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import { navShowModal, waitForModalToClose } from '@/core/navigation';
import type { FoundStore } from '@/records/store';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';

/**
 * Saves the shopper's preferred store and loads it again, so that all screens show it. Rejects if one of these requests
 * fails.
 */
export async function savePreferredStore(dispatch: Dispatch, storeId = '') {
  const { shopTheStore } = chainActionCreators();
  await shopTheStore.updatePreferredStore(dispatch, { storeId });
  actionCreators.category.setOutOfStockStoreSelected(dispatch, false);
  return shopTheStore.fetchPreferredStore(dispatch);
}

/**
 * Saves the preferred store for a bag with pickups, and changes these pickups to the new store. If that fails, the old
 * preferred store is saved again.
 */
export async function movePickupsToStore(dispatch: Dispatch, storeId = '') {
  const { cart, shopTheStore } = chainActionCreators();
  const { cart: bag, shopTheStore: storeState } = getState();
  const former = getCartPreferredStoreId(bag.data.entries) ?? storeState?.data.preferredStore?.storeId;
  try {
    await savePreferredStore(dispatch, storeId);
    await shopTheStore.updateCartShopTheStore(dispatch, { storeId });
  } catch (error) {
    if (former) await savePreferredStore(dispatch, former).catch(ignore);
    throw error;
  }
  // The shop has already changed the pickups, so an error is ignored here. The bag is loaded again when the shopper
  // opens it.
  await cart.fetchCart(dispatch).catch(ignore);
}

/**
 * Sets the shopper's preferred store. All pickups of a bag use the same store, so a shopper with pickups in the bag
 * must first confirm the change. Resolves to true if the store was set.
 */
export async function choosePreferredStore(
  dispatch: Dispatch,
  { storeId, storeName, displayName }: Partial<FoundStore>,
) {
  if (getCartType(getState().cart.data.entries) === CART_TYPE.SHIP_ONLY) await savePreferredStore(dispatch, storeId);
  else {
    const isAnswered = waitForModalToClose('ChangeStoreInfoScreen');
    await navShowModal({ name: 'ChangeStoreInfoScreen', passProps: { storeId, storeName: storeName || displayName } });
    await isAnswered;
  }
  return getState().shopTheStore?.data.preferredStore?.storeId === storeId;
}
