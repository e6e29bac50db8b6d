import { trKeys } from '@/i18n';
import { PaymentMode } from './payment';

const { Checkout } = trKeys;
const { afterPay, apple, bancontact, dotpay, eps, googlePay, ideal, klarna } = PaymentMode;
const { klarnaPayNow, klarnaPayOverTime, newCC, paypal, sofort, venmo } = PaymentMode;

/** The back end's names for card brands and, from `KLARNA` on, for other payment methods. */
export const CardType = {
  APPLEPAY: 'APPLEPAY',
  VISA: 'VISA',
  MASTERCARD: 'MASTERCARD',
  DISCOVER: 'DISCOVER',
  DINERSCLUB: 'DINERSCLUB',
  JCB: 'JCB',
  AMEX: 'AMEX',
  DANKORT: 'DANKORT',
  CARTE_BANCAIRE: 'CARTEBANCAIRE',
  BCMC: 'BCMC',
  MAESTRO: 'MAESTRO',
  OTHER: 'OTHER',
  KLARNA: 'KLAN',
  SOFORT: 'SUEW',
  IDEAL: 'IDEA',
  KLARNA_PAY_NOW: 'KLPN',
  KLARNA_SLICE_IT: 'KLAC',
  DOTPAY: 'DOTP',
  EPS: 'EPS',
} as const;

const commonMethods = {
  [googlePay]: { name: Checkout.GOOGLE_PAY, logo: 'GooglePay' },
  [apple]: { name: Checkout.APPLE_PAY, logo: 'applePay' },
  [paypal]: { name: Checkout.PAYPAL, logo: 'paypalLogo' },
  [newCC]: { name: Checkout.NEW_CARD, logo: 'CreditCard' },
} as const;

/**
 * The payment methods of each edition. `logo` is the name of a picture in `design/resources`. In an order, the back end
 * stores `cardType` instead of the brand of a card. Each method also needs a handler in `features/checkout/payments`.
 *
 * Europe's payment step shows the methods in this sequence, after those that are popular in the country. India has no
 * list here, because its back end sends the payment methods with their names.
 */
export const paymentMethods = {
  vka: {
    ...commonMethods,
    [venmo]: { name: Checkout.VENMO, logo: 'VenmoFull' },
    [afterPay]: { name: Checkout.AFTER_PAY, logo: 'afterPayFull' },
  },
  vke: {
    ...commonMethods,
    [bancontact]: { name: Checkout.BANCONTACT, logo: 'Bancontact' },
    [klarnaPayNow]: { name: Checkout.KLARNA_PAY_NOW, logo: 'Klarna', cardType: CardType.KLARNA_PAY_NOW },
    [klarnaPayOverTime]: { name: Checkout.KLARNA_PAY_OVER_TIME, logo: 'Klarna', cardType: CardType.KLARNA_SLICE_IT },
    [klarna]: { name: Checkout.KLARNA, logo: 'Klarna', cardType: CardType.KLARNA },
    [sofort]: { name: Checkout.SOFORT, logo: 'sofort', cardType: CardType.SOFORT },
    [dotpay]: { name: Checkout.DOTPAY, logo: 'dotpay', cardType: CardType.DOTPAY },
    [eps]: { name: Checkout.EPS, logo: 'eps', cardType: CardType.EPS },
    [ideal]: { name: Checkout.IDEAL, logo: 'ideal', cardType: CardType.IDEAL },
  },
} as const;

const wallets = [googlePay, apple];
const usualMethods = [...wallets, paypal, newCC];
const klarnaMethods = [klarna, klarnaPayNow, klarnaPayOverTime];

/** The most popular methods of each European country. They come first if the back end offers them. */
export const popularMethods: Readonly<Record<string, (keyof typeof paymentMethods.vke)[]>> = {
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
