import indexOf from 'lodash/indexOf';
import { PaymentMode } from './payment';
import { paymentMethods, popularMethods } from './paymentMethods';

/**
 * Returns a number for sorting payment methods: the most popular ones in the country come first, and all others last.
 */
export function paymentIndex(mode: string, country = 'GB') {
  const index = indexOf(popularMethods[country], mode);
  return index < 0 ? 100 : index;
}

/** True if the payment method needs a billing address. A wallet or a saved card already has one. */
export const isBillablePayment = (mode = '') =>
  Object.hasOwn(paymentMethods.vke, mode) && mode !== PaymentMode.apple && mode !== PaymentMode.googlePay;
