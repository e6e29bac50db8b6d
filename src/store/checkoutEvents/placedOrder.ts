import { CART_TYPE, getCartType } from '@/commerce/entries';
import { getPaymentValue, PaymentMode, showPendingOrder } from '@/commerce/payment';
import { getOrderByStoreHours } from '@/commerce/stores/hours';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { analyticsTexts } from '@/core/analytics';
import { appRegion, getRegionData } from '@/env';
import type { Cart } from '@/records/cart';
import type { PlacedOrder } from '@/records/order';
import { getState } from '../state';
import { trackOrderConfirmation } from './orders';

/**
 * The bag as it was before the order, because the order removes the bag from the app state. For an order that is found
 * later, this may be the order itself.
 */
type PaidBag = { cart: Partial<Cart>; paymentMode?: string };

const getUserId = () => getState().user.data.uid ?? '';

const orderTypes = {
  [CART_TYPE.MIXED_CART]: 'Mixed',
  [CART_TYPE.BOPIS_ONLY]: 'Bopis',
  [CART_TYPE.SHIP_ONLY]: 'ShipOnly',
};

function reportAmericanOrder(order: PlacedOrder, { cart: { entries, pickupInfo } }: PaidBag) {
  const { weekOpeningHours } = convertCartObjectToStoreDetails(entries) ?? {};
  trackOrderConfirmation(order, getUserId(), {
    bopis_order_type: orderTypes[getCartType(entries)],
    bopis_curbside_pick_up: pickupInfo?.curbside,
    bopis_estimated_pick_up: getOrderByStoreHours(
      analyticsTexts,
      weekOpeningHours,
      getState().baseStore.data.orderThreshold,
    ),
  });
}

function reportIndianOrder(order: PlacedOrder, { cart, paymentMode }: PaidBag) {
  // India's order contains only the total, so the other amounts come from the cart.
  const { appliedVouchers, deliveryCost, subTotal, totalDiscounts, totalPriceWithTax: totalPrice, totalTax } = cart;
  const sums = { appliedVouchers, deliveryCost, subTotal, totalDiscounts, totalPrice, totalTax };
  const { applicable_payment_methods: methods } = getState().paymentInfos.data;
  // After a restart, the names of the payment methods are not loaded yet, so analytics gets the ID.
  const paid = { ...sums, ...order, paymentMethod: getPaymentValue(paymentMode, methods) || paymentMode };
  // The analytics reports expect the space at the end of this event's name.
  const cardEvent = showPendingOrder(order.paymentResponse) ? 'OrderPending' : 'OrderConfirmation ';
  trackOrderConfirmation(paid, getUserId(), {}, paymentMode === PaymentMode.creditDebitCard ? cardEvent : undefined);
}

/** Reports a placed order to analytics, even if the app finds the order only later. */
export const reportOrder = (order: PlacedOrder, bag: PaidBag): void =>
  getRegionData(
    {
      vka: reportAmericanOrder,
      vke: (placed: PlacedOrder) => trackOrderConfirmation(placed, getUserId()),
      merak: reportIndianOrder,
    },
    appRegion,
  )(order, bag);
