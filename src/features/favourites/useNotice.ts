import { useEffect, useState } from 'react';
import { messageOf } from '@/core/errors';
import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { type RootState, useAppDispatch, useAppSelector } from '@/store';
import { askForProductNotice, saveProductNotice } from '@/store/productNotice';
import { ToastNotification } from '@/ui/toast';

/** Whether the member waits for the product; undefined until that is known. India's shop is asked for each of them. */
function isAwaited({ notify, productInStockNotification, user }: RootState, code: string): boolean | undefined {
  if (!isMerak) return notify?.data.notifyList?.includes(code) ?? false;
  const entry = productInStockNotification?.[code];
  if (!user.data.uid) return false;
  return entry && !entry.hasPendingRequest ? entry.data.inStock === true : undefined;
}

/** Tells the member when a favourite that has run out is back. */
export function useNotice(componentId: string, code: string, hasRunOut: boolean) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const uid = useAppSelector(({ user }) => user.data.uid);
  const isNotified = useAppSelector((state) => isAwaited(state, code));
  const [isSaving, setIsSaving] = useState(false);

  useEffect(() => {
    if (isMerak && hasRunOut && uid) void askForProductNotice(dispatch, code);
  }, [dispatch, hasRunOut, uid, code]);

  async function save() {
    setIsSaving(true);
    await saveProductNotice(dispatch, code).then(
      () => ToastNotification(`${tr.string(trKeys.Favorites.WHEN_ITEM_BACK_IN_STOCK)}.`),
      (error) => ToastNotification(messageOf(error), 'negative'),
    );
    setIsSaving(false);
  }

  return {
    isNotified,
    isBusy: isSaving || (hasRunOut && isNotified === undefined),
    remind: () => (uid ? save() : showLoginPopoverModal(true, componentId, true, save).catch(() => {})),
  };
}
