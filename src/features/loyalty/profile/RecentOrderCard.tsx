import {
  type Details,
  getDetailsScreen,
  joinOrders,
  OrderHistoryRetail,
  OrderHistoryType,
  useOpenDetails,
} from '@/features/orders';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { ApiRequestStatus, requestResult, useAppSelector } from '@/store';
import { Spinner } from '@/ui/controls';
import { ProfileCard } from './ProfileCard';

/** Shows the member's latest order, with a link to its details. */
export function RecentOrderCard({ componentId }: { componentId: string }) {
  const tr = useTr();
  const { orders, orderDetails } = useAppSelector(({ orderHistory }) => orderHistory.data);
  const openDetails = useOpenDetails(componentId);
  const [row] = joinOrders(orders, orderDetails as Details[] | undefined, ({ orderId }) => orderId);
  const isAwaited = useAppSelector((state) => {
    const status = requestResult(state, 'orderHistory', 'fetchOrderHistory')?.status;
    return status === ApiRequestStatus.Initial || status === ApiRequestStatus.Pending;
  });
  if (!row) return isAwaited && !orders ? <Spinner style={styles.place} /> : null;

  const { orderHistory, orderDetails: details, orderLineItems } = row;
  // For purchases in a store, the order history contains the products and the total. For online orders, only the order
  // details contain them.
  const bought = orderLineItems?.map(({ skuCode, imageUrl, styleName }) => ({
    skuCode,
    imageURL: [imageUrl].flat()[0],
    productName: styleName,
  }));
  const order = {
    ...orderHistory,
    totalNoOfItems: orderHistory.totalNoOfItems ?? details?.numberOfItems,
    Total: orderHistory.Total ?? details?.orderGrandTotalPriceValue,
    currencyIso: orderHistory.currencyIso ?? details?.currencyIso,
    entries: orderHistory.entries ?? bought,
  };
  return (
    <ProfileCard
      title={tr.string(trKeys.Order.RECENT_ORDER)}
      link={tr.string(trKeys.Order.DETAILS)}
      linkOnPress={() => openDetails(getDetailsScreen(row), row)}
    >
      <OrderHistoryRetail
        componentId={componentId}
        order={order}
        historyType={OrderHistoryType.RecentHistory}
        isForLoyalty
      />
    </ProfileCard>
  );
}

/** The spinner is as high as the card, so that the content below does not move when the card appears. */
const styles = StyleSheet.create({ place: { height: 173 } });
