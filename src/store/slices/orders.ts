import type { PurchaseDetails, PurchasePages, PurchaseSummary } from '@/records/india';
import type { OrderDetails, OrderList, StorePurchase, StorePurchaseList } from '@/records/order';
import { apiRequestActionCreators } from '../scheme/requests';
import { slice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** India's members have their orders, and the details of each, in lists of their own. */
type PurchaseHistory = {
  purchaseHistory: PurchaseSummary[];
  purchaseHistoryCount: number;
  purchaseDetails: PurchaseDetails[];
};

/** What was bought online, and what was bought in stores. */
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
