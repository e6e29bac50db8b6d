export { OrderHistoryRetail, OrderHistoryType } from './history/StorePurchases';
export { useOpenDetails } from './history/useOpenDetails';
export { getDetailsScreen, joinOrders } from './model/history';
export type { Details } from './model/records';
export { RemoteImage } from './parts/RemoteImage';
