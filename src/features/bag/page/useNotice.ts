import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { getState, useAppDispatch } from '@/store';
import { saveProductNotice } from '@/store/productNotice';
import { ToastNotification } from '@/ui/toast';

/** Lets members hear of it when something is there again. Guests sign in first: nobody would know where to write to. */
export function useNotice({ product }: CartEntry) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const productId = (isMerak ? product.swatchAvailabilities?.[0]?.code : product.code) ?? '';

  async function save() {
    const isSaved = await saveProductNotice(dispatch, productId);
    if (isSaved) ToastNotification(tr.string(trKeys.Bag.NOTIFY_IN_STOCK_SUCCESS));
    else ToastNotification(tr.string(trKeys.Error.UNEXPECTED), 'negative');
  }

  return () => (getState().user.data.uid ? save() : showLoginPopoverModal(true, 'cart', true, save).catch(() => {}));
}
