import { useEffect, useEffectEvent } from 'react';
import { showLoginPopoverModal } from '@/data/loginModal';
import { trKeys, useTr } from '@/i18n';
import type { VariantOption } from '@/records/product';
import { actionCreators, chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { ToastNotification } from '@/ui/toast';
import { trackEvent } from '../analytics';
import type { PageProduct } from '../model/product';

/** The reminder for a size that has run out. */
export function useInStockNotice(product: PageProduct, variant: VariantOption | undefined, hasRunOut: boolean) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const code = variant?.code;
  const uid = useAppSelector(({ user }) => user.data.uid);
  const entry = useAppSelector(({ productInStockNotification }) => productInStockNotification?.[code ?? '']);
  const isAsked = entry !== undefined;

  const ask = useEffectEvent((productId: string, email: string) => {
    if (isAsked) return;
    const { productInStockNotification } = chainActionCreators();
    actionCreators.productInStockNotification.initItem(dispatch, productId);
    void productInStockNotification.fetchProductInStockNotification(dispatch, productId, { productId, email });
  });
  useEffect(() => {
    if (code && uid && hasRunOut) ask(code, uid);
  }, [code, uid, hasRunOut]);

  async function save() {
    // Whoever has just signed in is known to the store only now.
    const email = getState().user.data.uid;
    if (!code || !email) return;
    if (!getState().productInStockNotification?.[code])
      actionCreators.productInStockNotification.initItem(dispatch, code);
    const { productInStockNotification } = chainActionCreators();
    const saved = await productInStockNotification.saveProductInStockNotification(dispatch, code, {
      productId: code,
      email,
    });
    if (saved !== true) return ToastNotification(tr.string(trKeys.Error.UNEXPECTED), 'negative');
    trackEvent('Notify Me Submission', product);
    ToastNotification(tr.string(trKeys.ProductDisplay.NOTIFY_IN_STOCK_SUCCESS));
  }

  return {
    isNotified: Boolean(uid && entry?.data.inStock),
    isPending: entry?.hasPendingRequest ?? false,
    trackOffer: () => trackEvent('Notify Me Impression', product),
    remind: () => (uid ? save() : showLoginPopoverModal(true, 'pdp', true, save).catch(() => {})),
  };
}
