import { navPush } from '@/core/navigation';
import { dataProp, useAppSelector } from '@/store';
import { OrderTracking, trackOrder } from '../analytics';
import type { OrderRow } from '../model/records';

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
