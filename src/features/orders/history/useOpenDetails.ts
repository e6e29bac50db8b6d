import { navPush } from '@/core/navigation';
import { trKeys } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { OrderTracking, trackOrder } from '../analytics';
import type { IndianRow, OrderRow } from '../model/records';
import { goToOrderPage } from '../navigation';

export function useOpenOrderPage(componentId: string) {
  const country = useAppSelector((state) => dataProp(state, 'baseStore', 'country'));
  const email = useAppSelector(({ user }) => user.data.uid);
  return (name: string, orderHistoryDetails: OrderRow<object>) => {
    const passProps = { country, orderHistoryDetails, email };
    return navPush(componentId, { name, passProps }).catch(() => {});
  };
}

/** For a press on "Order Details" in the Americas and Europe, which is also reported to analytics. */
export function useOpenDetails(componentId: string) {
  const open = useOpenOrderPage(componentId);
  return (name: string, row: OrderRow<object>) => {
    trackOrder(OrderTracking.OrderDetailsClick, row.orderDetails?.code);
    return open(name, row);
  };
}

/** Opens the page of the order or, if India's order management has no details about it, the shop's site. */
export function useOpenIndianOrder(componentId: string) {
  const openDetails = useOpenOrderPage(componentId);
  const email = useAppSelector(({ user }) => user.data.uid);
  return (row: IndianRow) =>
    row.orderDetails
      ? openDetails('OrderHistoryOnlineDetailsMERAKScreen', row)
      : goToOrderPage(row, email, trKeys.Order.ORDER_DETAILS);
}
