import { CheckoutEvents, trackCheckout, trackPaymentMethodSelection } from '@/store/checkoutEvents';
import type { Checkout } from '../model/checkout';

/** Sends no event while the bag is still loading, because the event would contain no products. */
export function trackPaymentChoice({ entries }: Checkout, method: string) {
  if (entries.length > 0) trackPaymentMethodSelection(entries, method);
}

export function trackPayment({ cart, entries }: Checkout) {
  if (entries.length > 0)
    trackCheckout(CheckoutEvents.Completed, entries, cart.additionalPaymentInfos?.[0]?.appliedAmount?.value);
}
