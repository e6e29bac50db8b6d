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
  /** Opens this order once it is found. */
  deeplink?: { orderNumber?: string; email?: string; country?: Partial<Country> };
};

type Ways<Found> = {
  load: () => Promise<Found>;
  /** Shows the order that a link names, and fails where the member has none of that number. */
  openLinked: (orderNumber: string, found: Found) => Promise<unknown>;
};

/** Reads a member's orders anew, and follows the link that asked for one of them. Gives what reads them once more. */
export function useHistory<Found>(deeplink: HistoryProps['deeplink'], { load, openLinked }: Ways<Found>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();

  const read = () => load().catch((error: unknown) => void (isStillHere() && showErrorPopup(error)));

  const begin = useEffectEvent(async () => {
    trackOrderHistoryPage(OrderHistoryPageNames.PURCHASE_HISTORY);
    // The shop takes its time until it tells that an order was cancelled, so that stays known.
    const { orderDetails } = getState().orderHistory.data;
    actionCreators.orderHistory.forceUpdate(dispatch, { orderDetails }, { fullUpdate: true });
    // Who finds the order in the list himself does not wait for the link any more.
    const isWaiting = rememberScreen();
    const found = await read();
    if (!found || !deeplink?.orderNumber || !isWaiting()) return;
    await openLinked(deeplink.orderNumber, found).catch((error: unknown) => {
      if (!isWaiting()) return;
      // Who has not been answered does not know whether there is such an order.
      if (isAnswerLost(error)) void showErrorPopup(error);
      else ToastNotification(tr.string(trKeys.Order.ORDER_NOT_FOUND));
    });
  });
  useEffect(() => void begin(), []);

  return read;
}
