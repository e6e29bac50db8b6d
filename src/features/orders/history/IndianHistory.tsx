import { useEffect, useEffectEvent } from 'react';
import { ignore } from '@/core/ignore';
import { trKeys, useTr } from '@/i18n';
import { actionCreators, getState, merakFlows, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { OrderHistoryPageNames, trackOrderHistoryPage } from '../analytics';
import { joinOrders } from '../model/history';
import type { Details, IndianRow } from '../model/records';
import { IndianOrder } from './IndianOrder';
import { PurchaseList } from './PurchaseList';
import { nextPage } from './paging';
import { useOpenIndianOrder } from './useOpenDetails';
import type { HistoryProps } from './WesternHistory';

const { fetchPurchaseHistory } = merakFlows.orderHistory;
const numberOf = ({ orderHistory: { code } }: IndianRow) => code;

/** What the member has ordered in India, where stores keep no account of it. */
export function IndianHistory({ componentId, deeplink }: HistoryProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { pagination, purchaseDetails, purchaseHistory } = useAppSelector((state) => state.orderHistory.data);
  const request = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchPurchaseHistory'));
  const isPending = useAppSelector((state) => state.orderHistory.hasPendingRequest);
  const { uid = '', phone = '' } = useAppSelector(({ user }) => user.data);
  const open = useOpenIndianOrder(componentId);
  const join = (orders = purchaseHistory, details = purchaseDetails): IndianRow[] =>
    joinOrders(orders, details as Details[] | undefined, ({ code }) => code);

  const load = () => fetchPurchaseHistory(dispatch, uid, phone, { currentPage: 0 });

  const begin = useEffectEvent(async () => {
    trackOrderHistoryPage(OrderHistoryPageNames.PURCHASE_HISTORY);
    actionCreators.orderHistory.init(dispatch);
    const history = await load().catch(() => undefined);
    // A list that could not be read says so itself.
    if (!deeplink?.orderNumber || !history) return;
    const rows = join(history.purchaseHistory, history.purchaseDetails);
    const row = rows.find((one) => String(numberOf(one)) === deeplink.orderNumber);
    if (row) await open(row);
    else ToastNotification(tr.string(trKeys.Order.ORDER_NOT_FOUND));
  });
  useEffect(() => void begin(), []);

  function loadMore() {
    const currentPage = nextPage(pagination);
    const pages = pagination && 'pages' in pagination ? pagination : undefined;
    if (currentPage === undefined || getState().orderHistory.hasPendingRequest) return;
    const query = { currentPage, ...pages?.pages?.[currentPage], pagination: pages };
    fetchPurchaseHistory(dispatch, uid, phone, query, { loadMoreMode: true }).catch((error) =>
      showErrorPopup(error).catch(ignore),
    );
  }

  return (
    <PurchaseList
      rows={join()}
      keyOf={numberOf}
      draw={(row, index) => <IndianOrder {...{ componentId, row, index }} />}
      request={request}
      onRetry={() => load().catch(ignore)}
      onEnd={loadMore}
      isLoadingMore={isPending && nextPage(pagination) !== undefined}
    />
  );
}
