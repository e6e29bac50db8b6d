import { getShopperMessage } from '@/core/errors';
import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { getState, useAppDispatch } from '@/store';
import { requestBackInStockEmail } from '@/store/backInStock';
import { ToastNotification } from '@/ui/toast';

/**
 * Returns a function that requests an e-mail when the product is back in stock. Guests must sign in first, because the
 * shop does not know their e-mail address.
 */
export function useBackInStockRequest({ product }: CartEntry) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const productId = (isMerak ? product.swatchAvailabilities?.[0]?.code : product.code) ?? '';

  const save = () =>
    requestBackInStockEmail(dispatch, productId).then(
      () => ToastNotification(tr.string(trKeys.Bag.NOTIFY_IN_STOCK_SUCCESS)),
      (error) => ToastNotification(getShopperMessage(error), 'negative'),
    );

  return () => (getState().user.data.uid ? save() : showLoginPopoverModal(true, 'cart', true, save).catch(() => {}));
}
