import { useEffect } from 'react';
import { getShopperMessage } from '@/core/errors';
import { showLoginPopoverModal } from '@/data/loginModal';
import { trKeys, useTr } from '@/i18n';
import type { VariantOption } from '@/records/product';
import { useAppDispatch, useAppSelector } from '@/store';
import { checkBackInStockRequest, requestBackInStockEmail } from '@/store/backInStock';
import { ToastNotification } from '@/ui/toast';
import { trackProductPageEvent } from '../analytics';
import type { PageProduct } from '../model/product';

/** Lets a member request a notification for when an out-of-stock size is back. */
export function useBackInStockNotification(
  componentId: string,
  product: PageProduct,
  variant: VariantOption | undefined,
  hasRunOut: boolean,
) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const code = variant?.code;
  const uid = useAppSelector(({ user }) => user.data.uid);
  const entry = useAppSelector(({ productInStockNotification }) => productInStockNotification?.[code ?? '']);
  useEffect(() => {
    if (code && uid && hasRunOut) void checkBackInStockRequest(dispatch, code);
  }, [dispatch, code, uid, hasRunOut]);

  function finish() {
    trackProductPageEvent('Notify Me Submission', product);
    ToastNotification(tr.string(trKeys.ProductDisplay.NOTIFY_IN_STOCK_SUCCESS));
  }
  const save = () =>
    requestBackInStockEmail(dispatch, code ?? '').then(finish, (error) =>
      ToastNotification(getShopperMessage(error), 'negative'),
    );

  return {
    isNotified: Boolean(uid && entry?.data.inStock),
    isPending: entry?.hasPendingRequest ?? false,
    trackOffer: () => trackProductPageEvent('Notify Me Impression', product),
    remind: () => (uid ? save() : showLoginPopoverModal(true, componentId, true, save).catch(() => {})),
  };
}
