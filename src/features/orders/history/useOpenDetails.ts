import { navPush } from '@/core/navigation';
import { trKeys } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { OrderTracking, trackOrder } from '../analytics';
import type { IndianRow, OrderRow } from '../model/records';
import { goToOrderPage } from '../open';

/** Leads from a list to the page of one of its orders. */
export function useOpenDetails(componentId: string) {
  const country = useAppSelector((state) => dataProp(state, 'baseStore', 'country'));
  const email = useAppSelector(({ user }) => user.data.uid);
  return (name: string, orderHistoryDetails: OrderRow<object>) => {
    trackOrder(OrderTracking.OrderDetailsClick, orderHistoryDetails.orderDetails?.code);
    const passProps = { country, orderHistoryDetails, email };
    return navPush(componentId, { name, passProps }).catch(() => {});
  };
}

/** Where India's order management tells nothing of an order, the shop's site still does. */
export function useOpenIndianOrder(componentId: string) {
  const openDetails = useOpenDetails(componentId);
  const email = useAppSelector(({ user }) => user.data.uid);
  return (row: IndianRow) =>
    row.orderDetails
      ? openDetails('OrderHistoryOnlineDetailsMERAKScreen', row)
      : goToOrderPage(row, email, trKeys.Order.ORDER_DETAILS);
}
