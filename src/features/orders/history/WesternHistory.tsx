import { useEffect, useEffectEvent, useState } from 'react';
import { ignore } from '@/core/ignore';
import { requestResult, useAppDispatch, useAppSelector, vkaFlows } from '@/store';
import { loadOrder } from '../loadOrder';
import { getDetailsScreen, isOnlineOrder, joinOrders } from '../model/history';
import type { Details } from '../model/records';
import { OnlineOrder } from './OnlineOrder';
import { PurchaseList } from './PurchaseList';
import { OrderHistoryInStore, OrderHistoryRetail, OrderHistoryType } from './StorePurchases';
import { PurchaseHistoryTabs, type Tab } from './Tabs';
import { useOpenOrderPage } from './useOpenDetails';
import { type HistoryProps, useOrderHistoryLoader } from './useOrderHistoryLoader';

const { cms, orderHistory, orderHistoryInStore } = vkaFlows;

/**
 * The purchase history of the Americas and Europe. One tab lists online orders and the store purchases that are
 * recorded in the member's account. The other one lists purchases at a till.
 */
export function WesternHistory({ componentId, deeplink }: HistoryProps) {
  const dispatch = useAppDispatch();
  const [tab, setTab] = useState<Tab>('online');
  const { orders, orderDetails, purchase_history = [] } = useAppSelector((state) => state.orderHistory.data);
  const online = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchOrderHistory'));
  const inStore = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchOrderHistoryInStore'));
  const email = useAppSelector(({ user }) => user.data.uid) ?? '';
  const openDetails = useOpenOrderPage(componentId);
  const rows = joinOrders(orders, orderDetails as Details[] | undefined, ({ orderId }) => orderId);

  const loadInStore = () => orderHistoryInStore.fetchOrderHistoryInStore(dispatch, { email }).catch(ignore);

  const reload = useOrderHistoryLoader(deeplink, {
    load: () => orderHistory.fetchOrderHistory(dispatch, email),
    /** An order that is not on the first page of the list is loaded by its number. */
    async openLinked(orderNumber, orderList) {
      const listed = joinOrders(orderList.orders, orderList.orderDetails as Details[], ({ orderId }) => orderId);
      const row =
        listed.find(({ orderHistory: { orderId } }) => orderId === orderNumber) ??
        (await loadOrder(dispatch, email, { orderId: orderNumber }));
      await openDetails(getDetailsScreen(row), row);
    },
  });

  // This effect must stand below `useOrderHistoryLoader`, so that it runs after the effect that clears the old list.
  const loadRest = useEffectEvent(() => {
    void loadInStore();
    cms.fetchRefundToolTip(dispatch).catch(ignore);
  });
  useEffect(() => loadRest(), []);

  return (
    <>
      <PurchaseHistoryTabs selected={tab} select={setTab} />
      {tab === 'online' ? (
        <PurchaseList
          key="online"
          rows={rows}
          draw={(row, index) =>
            isOnlineOrder(row) ? (
              <OnlineOrder {...{ componentId, row, index }} />
            ) : (
              <OrderHistoryRetail {...{ componentId }} order={row} historyType={OrderHistoryType.OrderHistory} />
            )
          }
          request={online}
          onRetry={reload}
        />
      ) : (
        <PurchaseList
          key="inStore"
          rows={purchase_history}
          draw={(row, index) => <OrderHistoryInStore {...{ componentId, row, index }} />}
          request={inStore}
          onRetry={loadInStore}
        />
      )}
    </>
  );
}
