import { useEffect, useEffectEvent, useRef } from 'react';
import { isAnswerLost } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { waitHere } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import type { Country } from '@/records/address';
import { getState, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useReturn, useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { OrderHistoryPageNames, trackOrderHistoryPage } from '../analytics';
import { readOrdersAgain } from '../readOrdersAgain';
import { nextPage } from './paging';

export type HistoryProps = {
  componentId: string;
  /** Opens this order once it is found. */
  deeplink?: { orderNumber?: string; email?: string; country?: Partial<Country> };
};

type Ways<Found> = {
  load: () => Promise<Found>;
  loadPage: (currentPage: number) => Promise<unknown>;
  /** Shows the order that a link names, and fails where the member has none of that number. */
  openLinked: (orderNumber: string, found?: Found) => Promise<unknown>;
};

/** Reads a member's orders, page by page, and follows the link that asked for one of them. */
export function useHistory<Found>(deeplink: HistoryProps['deeplink'], { load, loadPage, openLinked }: Ways<Found>) {
  const tr = useTr();
  const pagination = useAppSelector((state) => state.orderHistory.data.pagination);
  const isPending = useAppSelector((state) => state.orderHistory.hasPendingRequest);
  const isLoadingPage = useRef(false);
  const isStillHere = useStillHere();

  const begin = useEffectEvent(async () => {
    trackOrderHistoryPage(OrderHistoryPageNames.PURCHASE_HISTORY);
    // Who finds the order in the list himself does not wait for the link any more.
    const isWaiting = waitHere();
    const found = await load().catch(() => undefined);
    if (!deeplink?.orderNumber || !isWaiting()) return;
    await openLinked(deeplink.orderNumber, found).catch((error: unknown) => {
      if (!isWaiting()) return;
      // Who has not been answered does not know whether there is such an order.
      if (isAnswerLost(error)) void showErrorPopup(error);
      else ToastNotification(tr.string(trKeys.Order.ORDER_NOT_FOUND));
    });
  });
  useEffect(() => void begin(), []);

  useReturn(readOrdersAgain);

  async function loadMore() {
    const currentPage = nextPage(pagination);
    if (currentPage === undefined || isLoadingPage.current || getState().orderHistory.hasPendingRequest) return;
    // A list tells of its end again whenever its height changes, also below the popup that says what went wrong.
    isLoadingPage.current = true;
    await loadPage(currentPage).catch((error) => (isStillHere() ? showErrorPopup(error) : undefined));
    isLoadingPage.current = false;
  }

  return {
    onRetry: () => load().catch(ignore),
    onEnd: () => void loadMore(),
    isLoadingMore: isPending && nextPage(pagination) !== undefined,
  };
}
