import { navPush } from '@/core/navigation';
import { trKeys } from '@/i18n';
import { dataProp, useAppSelector } from '@/store';
import { OrderTracking, trackOrder } from '../analytics';
import type { IndianRow, OrderRow } from '../model/records';
import { openOrderOnWebSite } from '../navigation';

export function useOpenOrderPage(componentId: string) {
  const country = useAppSelector((state) => dataProp(state, 'baseStore', 'country'));
  const email = useAppSelector(({ user }) => user.data.uid);
  return (name: string, orderHistoryDetails: OrderRow<object>) => {
    const passProps = { country, orderHistoryDetails, email };
    return navPush(componentId, { name, passProps }).catch(() => {});
  };
}

/** Returns a function that opens the details of an order in the Americas or Europe, and reports this to analytics. */
export function useOpenDetails(componentId: string) {
  const open = useOpenOrderPage(componentId);
  return (name: string, row: OrderRow<object>) => {
    trackOrder(OrderTracking.OrderDetailsClick, row.orderDetails?.code);
    return open(name, row);
  };
}

/**
 * Returns a function that opens the details of an order in India. If they are not loaded, the shop's web site opens
 * instead.
 */
export function useOpenIndianOrder(componentId: string) {
  const openDetails = useOpenOrderPage(componentId);
  const email = useAppSelector(({ user }) => user.data.uid);
  return (row: IndianRow) =>
    row.orderDetails
      ? openDetails('OrderHistoryOnlineDetailsMERAKScreen', row)
      : openOrderOnWebSite(row, email, trKeys.Order.ORDER_DETAILS);
}
