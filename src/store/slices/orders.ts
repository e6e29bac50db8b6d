import type { PurchaseDetails, PurchasePages, PurchaseSummary } from '@/records/india';
import type { OrderDetails, OrderList, StorePurchase, StorePurchaseList } from '@/records/order';
import { apiRequestActionCreators } from '../scheme/requests';
import { createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** India's edition stores orders and their details in separate lists. */
type PurchaseHistory = {
  purchaseHistory: PurchaseSummary[];
  purchaseHistoryCount: number;
  purchaseDetails: PurchaseDetails[];
};

/** Online orders, and purchases in stores. */
type OrderHistoryData = Partial<Pick<OrderList, 'orders'> & StorePurchaseList & StorePurchase> & {
  pagination?: OrderList['pagination'] | PurchasePages;
  orderCount?: number;
  orderDetails?: OrderDetails[];
} & Partial<PurchaseHistory>;

export const orderHistoryRequestNames = {
  fetchOrderHistory: 'FETCH_ORDER_HISTORY',
  fetchOrderHistoryDetails: 'FETCH_ORDER_HISTORY_DETAILS',
  fetchOrderHistoryInStore: 'FETCH_ORDER_HISTORY_IN_STORE',
  fetchOrderHistoryDetailsInStore: 'FETCH_ORDER_HISTORY_DETAILS_IN_STORE',
  fetchPurchaseHistory: 'FETCH_PURCHASE_HISTORY',
} as const;
export const { actionCreators: orderHistoryActionCreators, reducer: orderHistoryReducer } = createSlice({
  prefix: storePrefixes.orderHistory,
  requestNames: orderHistoryRequestNames,
  data: {} as OrderHistoryData,
});

/** No slice handles these actions: purchases in stores are stored in `orderHistory`. */
export const orderHistoryInStoreActionCreators = apiRequestActionCreators<
  OrderHistoryData,
  typeof orderHistoryRequestNames
>(storePrefixes.orderHistoryInStore, orderHistoryRequestNames);

/** No slice handles this request: callers use the result of the flow. */
export const orderModificationRequestNames = { cancelOrder: 'CANCEL_ORDER' } as const;
export const orderModificationActionCreators = apiRequestActionCreators<object, typeof orderModificationRequestNames>(
  storePrefixes.orderHistory,
  orderModificationRequestNames,
);
