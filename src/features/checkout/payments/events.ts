import { CheckoutEvents, trackCheckout, trackPaymentMethodSelection } from '@/store/checkoutEvents';
import type { Checkout } from '../model/checkout';

/** Reports nothing while the bag is still loading, because reports would show an empty bag. */
export function trackChoice({ entries }: Checkout, method: string) {
  if (entries.length > 0) trackPaymentMethodSelection(entries, method);
}

export function trackPayment({ cart, entries }: Checkout) {
  if (entries.length > 0)
    trackCheckout(CheckoutEvents.Completed, entries, cart.additionalPaymentInfos?.[0]?.appliedAmount?.value);
}
