import { getGlobalProperties } from '@/core/analytics';
import { tell, tellPlainly, tellScreen } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';
import type { Cart } from '@/records/cart';
import { flattenCart, productsOf, type SoldEntry, withoutPerson } from './flatten';

export const CheckoutEvents = { Start: 'Checkout Started', Completed: 'Checkout Step Completed' } as const;

export const PaymentMethodTypes = {
  ApplePay: 'Apple Pay',
  GooglePay: 'Google Pay',
  PayPal: 'PayPal',
  AfterPay: 'afterPay',
} as const;

export const trackCheckout = (
  event: (typeof CheckoutEvents)[keyof typeof CheckoutEvents],
  entries: SoldEntry[],
  giftCardAmount = 0,
) => tell(event, { ...getGlobalProperties(), products: productsOf(entries), gc_amount: giftCardAmount });

/** What kept an order from being placed. */
export const trackCheckoutError = (entries: SoldEntry[], event: string) =>
  tell(event, { ...getGlobalProperties(), products: productsOf(entries) });

/** A wallet's sheet is about to open. */
export const trackApplePayAppearance = (entries: SoldEntry[]) => trackCheckoutError(entries, 'Apple Pay Appearance');

/** One of `PaymentMethodTypes`, or how India's back end calls the way. */
export function trackPaymentMethodSelection(entries: SoldEntry[], method: string) {
  const shared = { ...getGlobalProperties(), products: productsOf(entries) };
  tell(`${method} Checkout`, { ...shared, click_name: 'payment method selection' });
  tell('Payment Method Selected', { ...shared, order_payment_method: method.toLowerCase() });
}

type Bag = Partial<Cart>;

const steps = {
  shipping: { step_name: 'Shipping Address', step: 4 },
  delivery: { step_name: 'Shipping Method', step: 5 },
  summary: { step_name: 'Pay & Confirm', step: 6 },
};

const bagProperties = (cart: Bag): Properties => ({
  ...getGlobalProperties(),
  products: productsOf(cart.entries ?? []),
  checkout_id: cart.allocatedOrderNumber,
});

function seen(screen: string, step: object, properties: Properties, more: Properties = {}) {
  tellScreen(`checkout/multi/${screen}`, properties);
  tell('Checkout Step Viewed', { ...properties, ...more, ...step });
}

export const trackCheckoutShippingStep = (cart: Bag) =>
  seen('delivery-address', steps.shipping, { ...bagProperties(cart), cart: withoutPerson(cart) });

export const trackCheckoutShippingStepCompleted = (cart: Bag) =>
  tell(CheckoutEvents.Completed, { ...bagProperties(cart), ...flattenCart(cart), ...steps.shipping });

/** `shipping_method` is the name of the way that the bag has now. */
export const trackCheckoutDeliveryStep = (cart: Bag, shipping_method: string) =>
  seen('delivery-method', steps.delivery, { ...bagProperties(cart), ...flattenCart(cart) }, { shipping_method });

export const trackCheckoutDeliveryStepCompleted = (cart: Bag, shipping_method: string) =>
  tell(CheckoutEvents.Completed, { ...bagProperties(cart), ...flattenCart(cart), shipping_method, ...steps.delivery });

export const trackCheckoutPaymentStep = (cart: Bag) =>
  seen('summary', steps.summary, { ...bagProperties(cart), ...flattenCart(cart) });

export const trackCheckoutPickupStep = () => tell('Checkout Step Viewed', getGlobalProperties());

/** Told when the second person is taken off again. */
export function alternatePickupPerson(isSelected: boolean) {
  if (!isSelected) tellPlainly('BOPIS Alternate Pick Up');
}

export const curbSidePickupAnalytics = (store: string) => tellPlainly('BOPIS Curbside Pick Up', { store });

const tellNotification = (notification_type: 'sms' | 'push') =>
  tellPlainly('BOPIS Notification Enable', { notification_type });
export const smsNotification = () => tellNotification('sms');
export const sendAnalyticsForAllowNotification = () => tellNotification('push');

export const trackGiftMessageApplied = () => tellPlainly('Gift Message', getGlobalProperties());
export const trackGiftWrapApplied = () => tellPlainly('Gift Wrap', getGlobalProperties());

/** The last step of every order. */
export const trackOrderStep = (order: { entries?: SoldEntry[] }) =>
  tell(CheckoutEvents.Completed, {
    ...getGlobalProperties(),
    products: order.entries && productsOf(order.entries),
    order: withoutPerson(order),
    ...steps.summary,
  });
