import type { OrderDetails, OrderList, StorePurchase, StorePurchaseList } from '@/records/order';
import { apiRequestActionCreators } from '../scheme/requests';
import { slice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** What was bought online, and what was bought in stores. */
type OrderHistoryData = Partial<OrderList & StorePurchaseList & StorePurchase> & {
  orderCount?: number;
  orderDetails?: OrderDetails[];
};

export const orderHistoryRequestNames = {
  fetchOrderHistory: 'FETCH_ORDER_HISTORY',
  fetchOrderHistoryDetails: 'FETCH_ORDER_HISTORY_DETAILS',
  fetchOrderHistoryInStore: 'FETCH_ORDER_HISTORY_IN_STORE',
  fetchOrderHistoryDetailsInStore: 'FETCH_ORDER_HISTORY_DETAILS_IN_STORE',
  fetchPurchaseHistory: 'FETCH_PURCHASE_HISTORY',
} as const;
export const { actionCreators: orderHistoryActionCreators, reducer: orderHistoryReducer } = slice({
  prefix: storePrefixes.orderHistory,
  requestNames: orderHistoryRequestNames,
  data: {} as OrderHistoryData,
});

/** No slice keeps what these tell: purchases in stores are kept with the others. */
export const orderHistoryInStoreActionCreators = apiRequestActionCreators<
  OrderHistoryData,
  typeof orderHistoryRequestNames
>(storePrefixes.orderHistoryInStore, orderHistoryRequestNames);

/** No slice knows this request: who cancels an order reads the flow's result. */
export const orderModificationRequestNames = { cancelOrder: 'CANCEL_ORDER' } as const;
export const orderModificationActionCreators = apiRequestActionCreators<object, typeof orderModificationRequestNames>(
  storePrefixes.orderHistory,
  orderModificationRequestNames,
);
