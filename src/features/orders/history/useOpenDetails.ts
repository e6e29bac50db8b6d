import { navPush } from '@/core/navigation';
import { trKeys } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { OrderTracking, trackOrder } from '../analytics';
import type { IndianRow, OrderRow } from '../model/records';
import { goToOrderPage } from '../open';

/** Opens the page of an order. */
export function useOrderPage(componentId: string) {
  const country = useAppSelector((state) => dataProp(state, 'baseStore', 'country'));
  const email = useAppSelector(({ user }) => user.data.uid);
  return (name: string, orderHistoryDetails: OrderRow<object>) => {
    const passProps = { country, orderHistoryDetails, email };
    return navPush(componentId, { name, passProps }).catch(() => {});
  };
}

/** The same for a press on "Order Details" in the Americas and Europe, which analytics count. */
export function useOpenDetails(componentId: string) {
  const open = useOrderPage(componentId);
  return (name: string, row: OrderRow<object>) => {
    trackOrder(OrderTracking.OrderDetailsClick, row.orderDetails?.code);
    return open(name, row);
  };
}

/** Where India's order management tells nothing of an order, the shop's site still does. */
export function useOpenIndianOrder(componentId: string) {
  const openDetails = useOrderPage(componentId);
  const email = useAppSelector(({ user }) => user.data.uid);
  return (row: IndianRow) =>
    row.orderDetails
      ? openDetails('OrderHistoryOnlineDetailsMERAKScreen', row)
      : goToOrderPage(row, email, trKeys.Order.ORDER_DETAILS);
}
