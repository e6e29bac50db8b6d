import { getRegionSpecificData } from '@/env';
import { type Details, type Line, type LineGroup, type OrderRow, OrderStatus, type Stage } from './records';

const stagesWithoutReturns = [
  'processingGroup',
  'shippingGroup',
  'readyForPickupGroup',
  'pickedupGroup',
  'cancelledGroup',
] as const satisfies Stage[];

const stagesExceptCancelled = [
  ...stagesWithoutReturns.filter((stage) => stage !== 'cancelledGroup'),
  'returnGroup',
] as const;

type Rules = { cancelled: string; listed: readonly Stage[]; reportsDelivery: boolean };
const westernStatusRules: Rules = {
  cancelled: 'Canceled',
  listed: [...stagesWithoutReturns, 'returnGroup'],
  reportsDelivery: false,
};
const indianStatusRules: Rules = { cancelled: 'Cancelled', listed: stagesWithoutReturns, reportsDelivery: true };
const getOrderStatusRules = () => getRegionSpecificData(westernStatusRules, westernStatusRules, indianStatusRules);

export const getLineGroups = (details: Details | undefined, stage: Stage): LineGroup[] =>
  Object.values(details?.[stage] ?? {}).find(Array.isArray) ?? [];

export const getLinesAtStage = (details: Details | undefined, stage: Stage): Line[] =>
  getLineGroups(details, stage).flatMap(({ orderLineDetails }) => orderLineDetails ?? []);

export const getOrderLineDetails = (details: Details): Line[] =>
  getOrderStatusRules().listed.flatMap((stage) => getLinesAtStage(details, stage));

export function getOrderStatus(details: Details): OrderStatus {
  const { cancelled, reportsDelivery } = getOrderStatusRules();
  const isAny = (...stages: Stage[]) => stages.some((stage) => getLineGroups(details, stage).length > 0);
  const isAllCancelled = isAny('cancelledGroup') && !isAny(...stagesExceptCancelled);
  if (details.orderStatus === cancelled || isAllCancelled) return OrderStatus.CANCELLED;
  if (isAny('processingGroup')) return OrderStatus.PROCESSING;
  if (!reportsDelivery) return OrderStatus.SHIPPING;
  if (isAny('returnGroup') && !isAny('shippingGroup', 'pickedupGroup', 'readyForPickupGroup'))
    return OrderStatus.RETURNED;
  return details.orderStatus === 'Delivered' ? OrderStatus.DELIVERED : OrderStatus.SHIPPING;
}

/** Adds the order lines and the status to an order, if its details are known. */
export const toOrderRow = <Summary extends object>(
  orderHistory: Summary,
  orderDetails?: Details,
): OrderRow<Summary> => ({
  orderHistory,
  ...(orderDetails && {
    orderDetails,
    orderLineItems: getOrderLineDetails(orderDetails),
    status: getOrderStatus(orderDetails),
  }),
});

/** Adds the details to each order, if they could be loaded. */
export function joinOrders<Summary extends object>(
  orders: readonly Summary[] = [],
  details: readonly Details[] = [],
  numberOf: (order: Summary) => string | undefined,
): OrderRow<Summary>[] {
  const byNumber = new Map(details.map((orderDetails) => [orderDetails.code, orderDetails]));
  return orders.map((order) => toOrderRow(order, byNumber.get(numberOf(order))));
}

/**
 * An online order that was opened by its number has no `channel`. Other purchases cannot be opened by a number, so a
 * missing `channel` means an online order.
 */
export const isOnlineOrder = ({ orderHistory: { channel = 'Online' } }: OrderRow) => channel === 'Online';

export const getDetailsScreen = (row: OrderRow) =>
  isOnlineOrder(row) ? 'OrderHistoryOnlineDetailsScreen' : 'OrderHistoryRetailDetailsScreen';
