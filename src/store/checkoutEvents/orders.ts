import { identifyWithEvent } from '@/core/analytics';
import { sendEvent, sendInBackground, sendNamedEvent } from '@/core/analytics/send';
import { roundToCents } from '@/core/money';
import { appState } from '@/platform/device';
import type { Address } from '@/records/address';
import type { PlacedOrder } from '@/records/order';
import { type BagOrOrderEntry, toEventProducts, withoutPersonalData } from './flatten';
import { trackOrderStep } from './steps';

/**
 * Converts a billing address to the member's profile in the analytics service. Missing values become empty strings, so
 * that they overwrite the old ones. Only a missing e-mail address or phone is left out, so that the profile keeps its
 * old value: many billing addresses lack them.
 */
function toTraits({ town, country, postalCode, region, line1, ...person }: Partial<Address>) {
  const { firstName = '', lastName = '', phone, email } = person;
  const address = {
    city: town ?? '',
    country: country?.name ?? '',
    postalCode: postalCode ?? '',
    state: region?.name ?? '',
    street: line1 ?? '',
  };
  return { address, firstName, lastName, ...(phone && { phone }), ...(email && { email }) };
}

type PickupProperties = {
  bopis_order_type?: string;
  bopis_curbside_pick_up?: boolean;
  bopis_estimated_pick_up?: string;
  bopis_pick_up_store?: string;
};

/** `userId` is the member's login, empty for guests. */
export function trackOrderConfirmation(
  order: PlacedOrder,
  userId: string,
  pickup: PickupProperties = {},
  event = 'Order Completed',
) {
  const { subTotal, totalDiscounts, totalPrice, appliedVouchers = [] } = order;
  const products = order.entries && toEventProducts(order.entries);
  const payer = order.paymentInfo?.billingAddress;
  // Guests are not identified, because without a user id analytics would treat all of them as one person.
  if (payer?.country && userId) sendInBackground(identifyWithEvent(userId, toTraits(payer)));
  sendNamedEvent(event, {
    affiliation: 'MAIN',
    ...pickup,
    bopis_products: products?.filter(({ deliveryMode }) => deliveryMode === 'pickup-in-store'),
    // The analytics reports expect a comma before each code, even before the first.
    coupon: appliedVouchers.map(({ code }) => `, ${code}`).join(''),
    currency: totalPrice?.currencyIso,
    discount: totalDiscounts?.value,
    order_id: order.allocatedOrderNumber,
    payment_method: order.paymentMethod,
    products,
    quantity: products?.reduce((count, { quantity = 0 }) => count + quantity, 0),
    revenue: subTotal?.value ? roundToCents(subTotal.value - (totalDiscounts?.value ?? 0)) : undefined,
    shipping: order.deliveryCost?.value,
    subtotal: subTotal?.value,
    tax: order.totalTax?.value,
    total: totalPrice?.value,
  });
  trackOrderStep(order);
}

export const CheckoutAbandonedEvents = { StartTimer: 'Start Timer', ClearTimer: 'Clear Timer' } as const;

const abandonmentDelay = 60 * 60_000;
let abandonmentTimer: ReturnType<typeof setTimeout> | undefined;

function reportAbandoned(entries: BagOrOrderEntry[], orderData: object) {
  const isInBackground = appState.current() !== 'active';
  sendEvent('Checkout Abandoned', {
    orderData: [withoutPersonalData(orderData)],
    products: toEventProducts(entries),
    outOfSession: isInBackground ? { outOfSession: 'true' } : undefined,
  });
}

/**
 * "Start Timer" starts a timer that reports the checkout as abandoned after one hour, and replaces an earlier timer.
 * "Clear Timer" stops the timer, for example after an order.
 */
export function checkoutAbandoned(
  event: (typeof CheckoutAbandonedEvents)[keyof typeof CheckoutAbandonedEvents],
  entries: BagOrOrderEntry[] = [],
  orderData: object = {},
) {
  clearTimeout(abandonmentTimer);
  if (event === CheckoutAbandonedEvents.StartTimer)
    abandonmentTimer = setTimeout(() => reportAbandoned(entries, orderData), abandonmentDelay);
}
