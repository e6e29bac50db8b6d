import { vellsDataSource } from '@/data';
import type { Cancellation } from '@/data/orders';
import type { OrderDetails } from '@/records/order';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { orderHistoryActionCreators, orderModificationActionCreators } from '../slices/orders';
import { getState } from '../state';
import { fetchAllDetails } from './orderDetails';

/** Marks an order as cancelled. Its products that were not shipped yet move to the cancelled ones. */
const toCancelledOrder = ({ processingGroup, ...details }: OrderDetails): OrderDetails => ({
  ...details,
  orderStatus: 'Canceled',
  enableCancellation: false,
  cancelledGroup: details.cancelledGroup ?? { cancelledGroupData: processingGroup?.processingGroupData ?? [] },
});

/**
 * The shop's lists show a cancellation only after a while. Until then, the app keeps showing the cancellations that it
 * knows.
 */
function applyKnownCancellations(fetchedDetails: OrderDetails[]) {
  const storedDetails = getState().orderHistory.data.orderDetails ?? [];
  const cancelled = storedDetails.filter(({ orderStatus }) => orderStatus === 'Canceled').map(({ code }) => code);
  return fetchedDetails.map((details) => (cancelled.includes(details.code) ? toCancelledOrder(details) : details));
}

export const fetchOrderHistoryChainActionCreator = flow({
  request: orderHistoryActionCreators.fetchOrderHistory,
  call: (_email: string, page?: { currentPage?: number }, _options?: { loadMore?: boolean }) =>
    vellsDataSource.order.fetchOrderHistory(page),
  result: async (reply, _dispatch, [email]) => {
    const onlineOrders = reply.orders.filter(({ status, channel }) => status !== 'error' && channel === 'Online');
    const orderDetails = await fetchAllDetails(
      onlineOrders.map(({ orderId }) => orderId),
      (orderNumber) => vellsDataSource.order.fetchOrderDetails({ email, orderNumber }),
    );
    return { ...reply, orderCount: reply.orders.length, orderDetails: applyKnownCancellations(orderDetails) };
  },
  data: (history) => history,
  options: ([, , options]) => ({ oldListToAppend: options?.loadMore ? ['orders', 'orderDetails'] : [] }),
});

export const fetchOrderDetailsChainActionCreator = flow({
  request: orderHistoryActionCreators.fetchOrderHistoryDetails,
  call: (order: { email: string; orderNumber: string }) => vellsDataSource.order.fetchOrderDetails(order),
});

export const fetchOrderHistoryInStoreChainActionCreator = flow({
  request: orderHistoryActionCreators.fetchOrderHistoryInStore,
  call: (member: { email: string }) => vellsDataSource.order.fetchRetailOrderHistory(member),
  /** Sorts the purchases, the newest first. */
  result: (reply) => ({ ...reply, purchase_history: [...(reply.purchase_history ?? [])].reverse() }),
  data: (history) => history,
});

export const fetchOrderHistoryDetailsInStoreChainActionCreator = flow({
  request: orderHistoryActionCreators.fetchOrderHistoryDetailsInStore,
  call: (purchase: { orderId: string }) => vellsDataSource.order.fetchRetailOrderDetails(purchase),
  data: (purchase) => purchase,
});

function showOrderAsCancelled(dispatch: Dispatch, name: string) {
  const { orders, orderDetails } = getState().orderHistory.data;
  const order = orders?.find(({ guid }) => guid === name);
  const changed = orderDetails?.map((details) =>
    details.code === order?.orderId ? toCancelledOrder(details) : details,
  );
  orderHistoryActionCreators.forceUpdate(dispatch, { orderDetails: changed });
}

export const cancelOrderChainActionCreator = flow({
  request: orderModificationActionCreators.cancelOrder,
  call: (cancellation: Cancellation) => vellsDataSource.order.cancelOrder(cancellation),
  after({ canceled }, dispatch, [{ orderId }]) {
    if (canceled) showOrderAsCancelled(dispatch, orderId);
  },
});
