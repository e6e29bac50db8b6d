import { useSingleFlight } from '@/core/waiting';
import { getState, merakFlows, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { useStillHere } from '@/ui/screen';
import { joinOrders } from '../model/history';
import type { Details, IndianRow } from '../model/records';
import { IndianOrder } from './IndianOrder';
import { PurchaseList } from './PurchaseList';
import { useOpenIndianOrder } from './useOpenDetails';
import { type HistoryProps, useOrderHistoryLoader } from './useOrderHistoryLoader';

const { fetchPurchaseHistory } = merakFlows.orderHistory;
type Pagination = { currentPage?: number; totalPages?: number } | undefined;

/** Returns the number of the next page. Undefined after the last page, or if the number of pages is unknown. */
function getNextPage(pagination: Pagination): number | undefined {
  const next = (pagination?.currentPage ?? 0) + 1;
  return next < (pagination?.totalPages ?? 0) ? next : undefined;
}

/** The purchase history in India, which contains only online orders. */
export function IndianHistory({ componentId, deeplink }: HistoryProps) {
  const dispatch = useAppDispatch();
  const { pagination, purchaseDetails, purchaseHistory } = useAppSelector((state) => state.orderHistory.data);
  const isPending = useAppSelector((state) => state.orderHistory.hasPendingRequest);
  const request = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchPurchaseHistory'));
  const { uid = '', phone = '' } = useAppSelector(({ user }) => user.data);
  const singleFlight = useSingleFlight();
  const isStillHere = useStillHere();
  const open = useOpenIndianOrder(componentId);
  const join = (orders = purchaseHistory, details = purchaseDetails): IndianRow[] =>
    joinOrders(orders, details as Details[] | undefined, ({ code }) => code);

  const reload = useOrderHistoryLoader(deeplink, {
    load: () => fetchPurchaseHistory(dispatch, uid, phone, { currentPage: 0 }),
    async openLinked(orderNumber, orderList) {
      const rows = join(orderList.purchaseHistory, orderList.purchaseDetails);
      const row = rows.find(({ orderHistory: { code } }) => code === orderNumber);
      // If the list has more pages, the order may be on a page that is not loaded yet. `open` then shows the order on
      // the shop's web site.
      if (row || getNextPage(orderList.pagination)) await open(row ?? { orderHistory: { code: orderNumber } });
      else throw new Error('The member has no such order');
    },
  });

  async function loadPage() {
    const currentPage = getNextPage(pagination);
    if (currentPage === undefined || getState().orderHistory.hasPendingRequest) return;
    const pages = pagination && 'pages' in pagination ? pagination : undefined;
    const query = { currentPage, ...pages?.pages?.[currentPage], pagination: pages };
    await fetchPurchaseHistory(dispatch, uid, phone, query, { loadMoreMode: true }).catch((error) =>
      isStillHere() ? showErrorPopup(error) : undefined,
    );
  }

  return (
    <PurchaseList
      rows={join()}
      draw={(row, index) => <IndianOrder {...{ componentId, row, index }} />}
      request={request}
      onRetry={reload}
      // The list calls `onEnd` again whenever its height changes, even while the error popup is open. `singleFlight`
      // prevents another request until the popup is closed.
      onEnd={() => singleFlight(loadPage)}
      isLoadingMore={isPending && getNextPage(pagination) !== undefined}
    />
  );
}
