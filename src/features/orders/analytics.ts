import { getGlobalProperties, hashMemberId, sanitize } from '@/core/analytics';
import { sendEvent, sendScreenView } from '@/core/analytics/send';
import type { Line } from './model/records';

type OrderId = string | number | undefined;

export const OrderHistoryPageNames = { PURCHASE_HISTORY: 'Purchase History', ORDER_DETAILS: 'Order Details' } as const;
type PageName = (typeof OrderHistoryPageNames)[keyof typeof OrderHistoryPageNames];
export const trackOrderHistoryPage = (page: PageName) => sendScreenView(page, {});

export const OrderTracking = {
  OrderDetailsClick: 'CR Order Details Click',
  FindOrderClick: 'CR Find Order Click',
  TrackOrderClick: 'CR Track Order Click',
} as const;
type OrderEvent = (typeof OrderTracking)[keyof typeof OrderTracking];
export const trackOrder = (name: OrderEvent, order_id: OrderId = 0) => sendEvent(name, { order_id });

/** The place in the app where the shopper started the return or exchange. */
export const StartExchangeReturnOptions = {
  Item: 'Order Details Item',
  Order: 'Order Details Order',
  PurchaseHistory: 'Purchase History',
} as const;
export type ReturnStartPlace = (typeof StartExchangeReturnOptions)[keyof typeof StartExchangeReturnOptions];

const createOrderTracker = (event: string) => (order_id: OrderId) =>
  sendEvent(event, { ...getGlobalProperties(), order_id });

export const trackStartExchangeCTAClick = (action_detail: ReturnStartPlace, order_id: OrderId) =>
  sendEvent('Start a Return or Exchange Click', { ...getGlobalProperties(), action_detail, order_id });
export const trackReturnClick = createOrderTracker('Track Return Click');
export const returnOverviewExpanded = createOrderTracker('Return Overview Expand');
export const trackTooltipClick = (isExchange: boolean, order_id: OrderId = 0) =>
  createOrderTracker(isExchange ? 'Exchange Tooltip Click' : 'Return Tooltip Click')(order_id);

const reportedLineFields = [
  ...(['skuCode', 'styleName', 'skuColor', 'skuSize', 'imageUrl', 'quantity', 'basePriceValue'] as const),
  ...(['basePriceFormattedValue', 'subTotalPriceValue', 'subTotalPriceFormattedValue', 'priceValue'] as const),
  ...(['priceFormattedValue', 'productUrl', 'productClass', 'isBopis'] as const),
];

export const trackBuyAgainNavigation = (order: OrderId = '', line: Line = {}) =>
  sendEvent('Buy Again Click', {
    order,
    products: sanitize(Object.fromEntries(reportedLineFields.map((name) => [name, line[name]]))),
  });

type Step = 'policy' | 'via happy returns' | "at vell's stores" | 'by mail' | 'close';
export type ReturnEvent = { section: 'returns' | 'exchanges'; email?: string; order?: string };

/** `customer_user_id` is the hash of the e-mail address or, without an address, of an empty text. */
export const trackExchangeReturns = ({ section, email = '', order }: ReturnEvent, action_detail: Step) =>
  sendEvent('After Order Click', { section, action_detail, customer_user_id: hashMemberId(email), order_id: order });
