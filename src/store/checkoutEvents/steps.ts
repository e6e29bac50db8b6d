import { getGlobalProperties } from '@/core/analytics';
import { sendEvent, sendNamedEvent, sendScreenView } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';
import type { Cart } from '@/records/cart';
import { type BagOrOrderEntry, flattenCart, toEventProducts, withoutPersonalData } from './flatten';

export const CheckoutEvents = { Start: 'Checkout Started', Completed: 'Checkout Step Completed' } as const;

export const PaymentMethodTypes = {
  ApplePay: 'Apple Pay',
  GooglePay: 'Google Pay',
  PayPal: 'PayPal',
  AfterPay: 'afterPay',
} as const;

export const trackCheckout = (
  event: (typeof CheckoutEvents)[keyof typeof CheckoutEvents],
  entries: BagOrOrderEntry[],
  giftCardAmount = 0,
) => sendNamedEvent(event, { ...getGlobalProperties(), products: toEventProducts(entries), gc_amount: giftCardAmount });

export const trackCheckoutError = (entries: BagOrOrderEntry[], event: string) =>
  sendNamedEvent(event, { ...getGlobalProperties(), products: toEventProducts(entries) });

/** Reports that the Apple Pay sheet is about to open. */
export const trackApplePayAppearance = (entries: BagOrOrderEntry[]) =>
  trackCheckoutError(entries, 'Apple Pay Appearance');

/** `method` is one of `PaymentMethodTypes`, or the name that India's back end uses. */
export function trackPaymentMethodSelection(entries: BagOrOrderEntry[], method: string) {
  const shared = { ...getGlobalProperties(), products: toEventProducts(entries) };
  sendNamedEvent(`${method} Checkout`, { ...shared, click_name: 'payment method selection' });
  sendNamedEvent('Payment Method Selected', { ...shared, order_payment_method: method.toLowerCase() });
}

type Bag = Partial<Cart>;

const steps = {
  shipping: { step_name: 'Shipping Address', step: 4 },
  delivery: { step_name: 'Shipping Method', step: 5 },
  summary: { step_name: 'Pay & Confirm', step: 6 },
};

const getBagProperties = (cart: Bag): Properties => ({
  ...getGlobalProperties(),
  products: toEventProducts(cart.entries ?? []),
  checkout_id: cart.allocatedOrderNumber,
});

function trackStepViewed(screen: string, step: object, properties: Properties, more: Properties = {}) {
  sendScreenView(`checkout/multi/${screen}`, properties);
  sendNamedEvent('Checkout Step Viewed', { ...properties, ...more, ...step });
}

export const trackCheckoutShippingStep = (cart: Bag) =>
  trackStepViewed('delivery-address', steps.shipping, { ...getBagProperties(cart), cart: withoutPersonalData(cart) });

export const trackCheckoutShippingStepCompleted = (cart: Bag) =>
  sendNamedEvent(CheckoutEvents.Completed, { ...getBagProperties(cart), ...flattenCart(cart), ...steps.shipping });

/** `shipping_method` is the name of the bag's delivery mode. */
export const trackCheckoutDeliveryStep = (cart: Bag, shipping_method: string) =>
  trackStepViewed(
    'delivery-method',
    steps.delivery,
    { ...getBagProperties(cart), ...flattenCart(cart) },
    { shipping_method },
  );

export const trackCheckoutDeliveryStepCompleted = (cart: Bag, shipping_method: string) =>
  sendNamedEvent(CheckoutEvents.Completed, {
    ...getBagProperties(cart),
    ...flattenCart(cart),
    shipping_method,
    ...steps.delivery,
  });

export const trackCheckoutPaymentStep = (cart: Bag) =>
  trackStepViewed('summary', steps.summary, { ...getBagProperties(cart), ...flattenCart(cart) });

export const trackCheckoutPickupStep = () => sendNamedEvent('Checkout Step Viewed', getGlobalProperties());

/** Reports only that the shopper has removed the second pickup person, not that one was added. */
export function alternatePickupPerson(isSelected: boolean) {
  if (!isSelected) sendEvent('BOPIS Alternate Pick Up');
}

export const curbSidePickupAnalytics = (store: string) => sendEvent('BOPIS Curbside Pick Up', { store });

const trackNotificationChoice = (notification_type: 'sms' | 'push') =>
  sendEvent('BOPIS Notification Enable', { notification_type });
export const smsNotification = () => trackNotificationChoice('sms');
export const sendAnalyticsForAllowNotification = () => trackNotificationChoice('push');

export const trackGiftMessageApplied = () => sendEvent('Gift Message', getGlobalProperties());
export const trackGiftWrapApplied = () => sendEvent('Gift Wrap', getGlobalProperties());

export const trackOrderStep = (order: { entries?: BagOrOrderEntry[] }) =>
  sendNamedEvent(CheckoutEvents.Completed, {
    ...getGlobalProperties(),
    products: order.entries && toEventProducts(order.entries),
    order: withoutPersonalData(order),
    ...steps.summary,
  });
