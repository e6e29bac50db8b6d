import { PaymentMode } from './payment';

const { apple, bancontact, dotpay, eps, googlePay, ideal, klarna, klarnaPayNow, klarnaPayOverTime } = PaymentMode;
const { newCC, paypal, sofort } = PaymentMode;

const wallets = [googlePay, apple];
const usualMethods = [...wallets, paypal, newCC];
const klarnaMethods = [klarna, klarnaPayNow, klarnaPayOverTime];

/** The payment methods of each country, the most popular first. */
const popularMethods: Readonly<Record<string, string[]>> = {
  AT: [eps, newCC, ...wallets, klarna, paypal],
  BE: [bancontact, ...usualMethods],
  CH: usualMethods,
  DE: [...usualMethods, sofort, ...klarnaMethods],
  DK: [...wallets, paypal, klarna],
  ES: usualMethods,
  FI: [...usualMethods, klarna],
  FR: [...usualMethods, ...klarnaMethods],
  GB: [...usualMethods, ...klarnaMethods],
  IE: usualMethods,
  IT: usualMethods,
  NL: [ideal, ...usualMethods, ...klarnaMethods],
  NO: usualMethods,
  PL: [dotpay, newCC, ...wallets, paypal, klarna],
  SE: [...usualMethods, klarna],
};

/**
 * Returns a number for sorting payment methods: the most popular ones in the country come first, and all others last.
 */
export function paymentIndex(mode: string, country = 'GB') {
  const index = popularMethods[country]?.indexOf(mode) ?? -1;
  return index < 0 ? 100 : index;
}

/** True if the payment method needs a billing address. A wallet or a saved card already has one. */
export const isBillablePayment = (mode = '') =>
  [newCC, paypal, bancontact, ideal, eps, dotpay, sofort, ...klarnaMethods].some((billable) => billable === mode);
