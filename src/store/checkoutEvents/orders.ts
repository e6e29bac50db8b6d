import { identifyWithEvent } from '@/core/analytics';
import { inBackground, tell, tellPlainly } from '@/core/analytics/send';
import { roundToCents } from '@/core/money';
import { appState } from '@/platform/device';
import type { Address } from '@/records/address';
import type { PlacedOrder } from '@/records/order';
import { productsOf, type SoldEntry, withoutPerson } from './flatten';
import { trackOrderStep } from './steps';

/** What absent parts leave is empty, so that it replaces what the service knew before. */
function traitsOf({ town, country, postalCode, region, line1, ...person }: Partial<Address>) {
  const { firstName = '', lastName = '', phone = '', email = '' } = person;
  const address = {
    city: town ?? '',
    country: country?.name ?? '',
    postalCode: postalCode ?? '',
    state: region?.name ?? '',
    street: line1 ?? '',
  };
  return { address, firstName, lastName, phone, email };
}

type PickupReport = {
  bopis_order_type?: string;
  bopis_curbside_pick_up?: boolean;
  bopis_estimated_pick_up?: string;
  bopis_pick_up_store?: string;
};

/** `userId` is the member's sign-in, empty for guests. */
export function trackOrderConfirmation(
  order: PlacedOrder,
  userId: string,
  pickup: PickupReport = {},
  event = 'Order Completed',
) {
  const { subTotal, totalDiscounts, totalPrice, appliedVouchers = [] } = order;
  const products = order.entries && productsOf(order.entries);
  const payer = order.paymentInfo?.billingAddress;
  // Guests would all become one person.
  if (payer?.country && userId) inBackground(identifyWithEvent(userId, traitsOf(payer)));
  tell(event, {
    affiliation: 'MAIN',
    ...pickup,
    bopis_products: products?.filter(({ deliveryMode }) => deliveryMode === 'pickup-in-store'),
    // Begins with the separator: the reports expect it.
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

const patience = 60 * 60_000;
let timer: ReturnType<typeof setTimeout> | undefined;

function reportAbandoned(entries: SoldEntry[], orderData: object) {
  const isAway = appState.current() !== 'active';
  tellPlainly('Checkout Abandoned', {
    orderData: [withoutPerson(orderData)],
    products: productsOf(entries),
    outOfSession: isAway ? { outOfSession: 'true' } : undefined,
  });
}

/** Reports the checkout an hour after it was last begun, unless an order has cleared the timer. */
export function checkoutAbandoned(
  event: (typeof CheckoutAbandonedEvents)[keyof typeof CheckoutAbandonedEvents],
  entries: SoldEntry[] = [],
  orderData: object = {},
) {
  clearTimeout(timer);
  if (event === CheckoutAbandonedEvents.StartTimer)
    timer = setTimeout(() => reportAbandoned(entries, orderData), patience);
}
