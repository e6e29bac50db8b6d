import { CART_TYPE, getCartPreferredStoreId, getCartType } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import { modalGone, navShowModal } from '@/core/navigation';
import type { FoundStore } from '@/records/store';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';

/** Makes a store the shopper's own on every screen. Rejects when the shop did not take it. */
export async function savePreferredStore(dispatch: Dispatch, storeId = '') {
  const { shopTheStore } = chainActionCreators();
  await shopTheStore.updatePreferredStore(dispatch, { storeId });
  actionCreators.category.setOutOfStockStoreSelected(dispatch, false);
  return shopTheStore.fetchPreferredStore(dispatch);
}

/** The same for a bag with things to pick up, which move along: what cannot follow gives the shopper his old store back. */
export async function moveToStore(dispatch: Dispatch, storeId = '') {
  const { cart, shopTheStore } = chainActionCreators();
  const { cart: bag, shopTheStore: own } = getState();
  const former = getCartPreferredStoreId(bag.data.entries) ?? own?.data.preferredStore?.storeId;
  try {
    await savePreferredStore(dispatch, storeId);
    await shopTheStore.updateCartShopTheStore(dispatch, { storeId });
  } catch (error) {
    if (former) await savePreferredStore(dispatch, former).catch(ignore);
    throw error;
  }
  // The shop has moved it: who opens the bag reads it again.
  await cart.fetchCart(dispatch).catch(ignore);
}

/**
 * Chooses a store for the shopper. There is one for everything that is picked up, so a bag with such things is asked
 * about first. Tells whether the store is his now: he may have thought better of it.
 */
export async function chooseStore(dispatch: Dispatch, { storeId, storeName, displayName }: Partial<FoundStore>) {
  if (getCartType(getState().cart.data.entries) === CART_TYPE.SHIP_ONLY) await savePreferredStore(dispatch, storeId);
  else {
    const isAnswered = modalGone('ChangeStoreInfoScreen');
    await navShowModal({ name: 'ChangeStoreInfoScreen', passProps: { storeId, storeName: storeName || displayName } });
    await isAnswered;
  }
  return getState().shopTheStore?.data.preferredStore?.storeId === storeId;
}
