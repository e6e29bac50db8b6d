import { useEffect, useEffectEvent } from 'react';
import { isAnswerLost } from '@/core/errors';
import { rememberScreen } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import type { Country } from '@/records/address';
import { actionCreators, getState, useAppDispatch } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { OrderHistoryPageNames, trackOrderHistoryPage } from '../analytics';

export type HistoryProps = {
  componentId: string;
  /** The order to open as soon as the list has been loaded. */
  deeplink?: { orderNumber?: string; email?: string; country?: Partial<Country> };
};

type HistoryActions<OrderList> = {
  load: () => Promise<OrderList>;
  /** Opens the order that a link names. Rejects if the member has no order with this number. */
  openLinked: (orderNumber: string, orderList: OrderList) => Promise<unknown>;
};

/**
 * Loads the member's orders, and then opens the order that a link names, if there is one. Returns a function that loads
 * the orders again.
 */
export function useOrderHistoryLoader<OrderList>(
  deeplink: HistoryProps['deeplink'],
  { load, openLinked }: HistoryActions<OrderList>,
) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();

  const loadOrShowError = () => load().catch((error: unknown) => void (isStillHere() && showErrorPopup(error)));

  const loadAndOpenLinked = useEffectEvent(async () => {
    trackOrderHistoryPage(OrderHistoryPageNames.PURCHASE_HISTORY);
    // Clears the old list but keeps the order details, because they already contain a recent cancellation. The shop's
    // list contains it only after a while.
    const { orderDetails } = getState().orderHistory.data;
    actionCreators.orderHistory.forceUpdate(dispatch, { orderDetails }, { fullUpdate: true });
    // If the shopper opens another screen in the meantime, for example an order of the list, the link is ignored.
    const isWaiting = rememberScreen();
    const orderList = await loadOrShowError();
    if (!orderList || !deeplink?.orderNumber || !isWaiting()) return;
    await openLinked(deeplink.orderNumber, orderList).catch((error: unknown) => {
      if (!isWaiting()) return;
      // After a lost answer, the app does not know whether the order exists, so it must not say "not found".
      if (isAnswerLost(error)) void showErrorPopup(error);
      else ToastNotification(tr.string(trKeys.Order.ORDER_NOT_FOUND));
    });
  });
  useEffect(() => void loadAndOpenLinked(), []);

  return loadOrShowError;
}
