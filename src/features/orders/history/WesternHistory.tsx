import { useEffect, useEffectEvent, useState } from 'react';
import { VellsErrorType, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { trKeys, useTr } from '@/i18n';
import type { Country } from '@/records/address';
import { actionCreators, getState, requestResult, useAppDispatch, useAppSelector, vkaFlows } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { OrderHistoryPageNames, trackOrderHistoryPage } from '../analytics';
import { detailsScreenOf, isOnline, joinOrders } from '../model/history';
import type { Details, OrderRow } from '../model/records';
import { readOrder } from '../readOrder';
import { OnlineOrder } from './OnlineOrder';
import { PurchaseList } from './PurchaseList';
import { nextPage } from './paging';
import { OrderHistoryInStore, OrderHistoryRetail, OrderHistoryType } from './StorePurchases';
import { PurchaseHistoryTabs, type Tab } from './Tabs';
import { useOpenDetails } from './useOpenDetails';

const { cms, orderHistory, orderHistoryInStore } = vkaFlows;

export type HistoryProps = {
  componentId: string;
  /** Opens this order once it is found. */
  deeplink?: { orderNumber?: string; email?: string; country?: Partial<Country> };
};

const numberOf = ({ orderHistory: { orderId } }: OrderRow) => orderId;

/** What the member has bought online and, in a list of its own, at the tills of stores. */
export function WesternHistory({ componentId, deeplink }: HistoryProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [tab, setTab] = useState<Tab>('online');
  const {
    orders,
    orderDetails,
    pagination,
    purchase_history = [],
  } = useAppSelector((state) => state.orderHistory.data);
  const online = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchOrderHistory'));
  const inStore = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchOrderHistoryInStore'));
  const isPending = useAppSelector((state) => state.orderHistory.hasPendingRequest);
  const email = useAppSelector(({ user }) => user.data.uid) ?? '';
  const openDetails = useOpenDetails(componentId);
  const rows = joinOrders(orders, orderDetails as Details[] | undefined, ({ orderId }) => orderId);

  const load = () => orderHistory.fetchOrderHistory(dispatch, email);
  const loadInStore = () => orderHistoryInStore.fetchOrderHistoryInStore(dispatch, { email }).catch(ignore);

  /** One that is too old for the first page is asked for by its number. */
  async function openLinked(orderNumber: string, history: Awaited<ReturnType<typeof load>> | undefined) {
    const listed = joinOrders(history?.orders, history?.orderDetails as Details[], ({ orderId }) => orderId);
    const found = listed.find((row) => String(numberOf(row)) === orderNumber);
    return found ?? readOrder(dispatch, email, { orderId: orderNumber });
  }

  const begin = useEffectEvent(async () => {
    trackOrderHistoryPage(OrderHistoryPageNames.PURCHASE_HISTORY);
    actionCreators.orderHistory.init(dispatch);
    void loadInStore();
    cms.fetchRefundToolTip(dispatch).catch(ignore);
    const history = await load().catch(() => undefined);
    if (!deeplink?.orderNumber) return;
    openLinked(deeplink.orderNumber, history).then(
      (row) => openDetails(detailsScreenOf(row), row),
      (error: Partial<VellsException>) => {
        // Without a connection nobody knows.
        if (error.errorType === VellsErrorType.NetworkError) void showErrorPopup(error).catch(ignore);
        else ToastNotification(tr.string(trKeys.Order.ORDER_NOT_FOUND));
      },
    );
  });
  useEffect(() => void begin(), []);

  function loadMore() {
    const currentPage = nextPage(pagination);
    if (currentPage === undefined || getState().orderHistory.hasPendingRequest) return;
    orderHistory
      .fetchOrderHistory(dispatch, email, { currentPage }, { loadMore: true })
      .catch((error) => showErrorPopup(error).catch(ignore));
  }

  return (
    <>
      <PurchaseHistoryTabs selected={tab} select={setTab} />
      {tab === 'online' ? (
        <PurchaseList
          key="online"
          rows={rows}
          keyOf={numberOf}
          draw={(row, index) =>
            isOnline(row) ? (
              <OnlineOrder {...{ componentId, row, index }} />
            ) : (
              <OrderHistoryRetail {...{ componentId }} order={row} historyType={OrderHistoryType.OrderHistory} />
            )
          }
          request={online}
          onRetry={() => load().catch(ignore)}
          onEnd={loadMore}
          isLoadingMore={isPending && nextPage(pagination) !== undefined}
        />
      ) : (
        <PurchaseList
          key="inStore"
          rows={purchase_history}
          keyOf={({ unique_transaction_id }) => unique_transaction_id}
          draw={(row, index) => <OrderHistoryInStore {...{ componentId, row, index }} />}
          request={inStore}
          onRetry={loadInStore}
        />
      )}
    </>
  );
}
