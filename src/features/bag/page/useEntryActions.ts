import { useState } from 'react';
import { actionDetailTypes, trackFavoritesItemMoved } from '@/core/analytics/favorites';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { getState, useAppDispatch } from '@/store';
import { showConfirmPopup, showErrorPopup, showQtySelectPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { sendAnalyticsChangeCart, trackProductQuantityChangedFromCart, trackRemoveProductFromCart } from '../analytics';
import { changeDelivery, changeQuantity, createLatestRunner, removeEntry } from './entryChanges';

const { Bag: texts } = trKeys;

const toRemovalEvent = ({ product, quantity }: CartEntry) => ({
  cart_id: getState().cart.data.guid ?? 'never',
  product_id: product.code,
  category: product.department ?? '',
  name: product.name ?? '',
  variant: product.colorName ?? '',
  price: product.price?.value ?? 0,
  quantity,
});

type EntryActionOptions = { maxQuantity: number; moveToFavourites: (entry: CartEntry) => Promise<void> };

/**
 * The actions for one entry. `quantity` shows the shopper's choice at once, and after the request the quantity in the
 * bag.
 */
export function useEntryActions(entry: CartEntry, { maxQuantity, moveToFavourites }: EntryActionOptions) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [pendingQuantity, setPendingQuantity] = useState<number>();
  const [leaving, setLeaving] = useState(false);
  const [runLatest] = useState(createLatestRunner);

  async function send(newQty: number) {
    const change = await changeQuantity(dispatch, entry, newQty);
    if (!change) return;
    ToastNotification(tr.string(change.now === newQty ? texts.CART_HAS_BEEN_UPDATED : texts.LOW_QUANTITY));
    trackProductQuantityChangedFromCart(entry.product, change.now - change.before);
  }

  /** Dims the row while the request runs. If the request removes the entry, the row disappears. */
  const runWhileDimmed = (run: () => Promise<unknown>) => {
    if (leaving) return Promise.resolve();
    setLeaving(true);
    return run()
      .finally(() => setLeaving(false))
      .catch(showErrorPopup);
  };

  const remove = () =>
    runWhileDimmed(async () => {
      trackRemoveProductFromCart(toRemovalEvent(entry));
      await removeEntry(dispatch, entry);
      ToastNotification(tr.string(texts.ITEM_REMOVED_FROM_YOUR_BAG));
    });

  async function confirmRemoval() {
    const message = tr.string(texts.CONFIRM_TO_REMOVE_SELECTED_ITEM);
    const isSure = await showConfirmPopup({ message, confirmText: tr.string(texts.REMOVE_SELECTED_ITEM) });
    if (isSure) await remove();
    return isSure;
  }

  async function chooseQuantity() {
    const quantity = pendingQuantity ?? entry.quantity;
    const newQuantity = await showQtySelectPopup(quantity, maxQuantity + 1, 0, false).catch(() => undefined);
    if (newQuantity === 0) return void confirmRemoval();
    if (newQuantity === undefined || newQuantity === quantity) return;
    setPendingQuantity(newQuantity);
    await runLatest(() => send(newQuantity))
      ?.finally(() => setPendingQuantity(undefined))
      .catch(showErrorPopup);
  }

  return {
    quantity: pendingQuantity ?? entry.quantity,
    isChanging: pendingQuantity !== undefined,
    isLeaving: leaving,
    chooseQuantity,
    remove,
    confirmRemoval,
    save: () =>
      runWhileDimmed(() => {
        void trackFavoritesItemMoved(entry.product, 'Product Added to Wishlist', actionDetailTypes.ADDED_FROM_CART);
        return moveToFavourites(entry);
      }),
    /** The analytics reports expect the previous way of delivery in this event, not the new one. */
    changeDelivery: (storeId?: string) =>
      runWhileDimmed(() => {
        sendAnalyticsChangeCart(storeId ? 'ship instead' : 'pickup instead');
        return changeDelivery(dispatch, entry, storeId);
      }),
  };
}
