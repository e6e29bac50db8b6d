import { useEffect, useState } from 'react';
import { getShopperMessage } from '@/core/errors';
import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { type RootState, useAppDispatch, useAppSelector } from '@/store';
import { checkBackInStockRequest, requestBackInStockEmail } from '@/store/backInStock';
import { ToastNotification } from '@/ui/toast';

/**
 * Whether the member waits for a notification about the product. Undefined until that is known: India's shop must be
 * asked for each product.
 */
function hasRequestedNotice(
  { notify, productInStockNotification, user }: RootState,
  code: string,
): boolean | undefined {
  if (!isMerak) return notify?.data.notifyList?.includes(code) ?? false;
  const entry = productInStockNotification?.[code];
  if (!user.data.uid) return false;
  return entry && !entry.hasPendingRequest ? entry.data.inStock === true : undefined;
}

/** Lets a member request a notification for when an out-of-stock favourite is back. */
export function useBackInStockNotice(componentId: string, code: string, hasRunOut: boolean) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const uid = useAppSelector(({ user }) => user.data.uid);
  const isNotified = useAppSelector((state) => hasRequestedNotice(state, code));
  const [isSaving, setIsSaving] = useState(false);

  useEffect(() => {
    if (isMerak && hasRunOut && uid) void checkBackInStockRequest(dispatch, code);
  }, [dispatch, hasRunOut, uid, code]);

  async function save() {
    setIsSaving(true);
    await requestBackInStockEmail(dispatch, code).then(
      () => ToastNotification(`${tr.string(trKeys.Favorites.WHEN_ITEM_BACK_IN_STOCK)}.`),
      (error) => ToastNotification(getShopperMessage(error), 'negative'),
    );
    setIsSaving(false);
  }

  return {
    isNotified,
    isBusy: isSaving || (hasRunOut && isNotified === undefined),
    remind: () => (uid ? save() : showLoginPopoverModal(true, componentId, true, save).catch(() => {})),
  };
}
