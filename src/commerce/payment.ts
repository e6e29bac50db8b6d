import { env, isMerak } from '@/env';
import type { Address } from '@/records/address';
import type { ApplicablePayment } from '@/records/payment';
import { type Availability, shippedFromStore, skippedAvailabilityCheck, skippedReservationCheck } from './availability';
import { CART_TYPE, type CartType } from './entries';
import type { Reservation } from './reservations';

/**
 * Payment methods, and screens that the payment step can open. A payment mode may also be another text, because India's
 * back end has more methods.
 */
export const PaymentMode = {
  newCC: 'newCC',
  /** A saved card. */
  expressAndDefault: 'express',
  paypal: 'paypal',
  apple: 'apple',
  venmo: 'venmo',
  giftcard: 'giftcard',
  sofort: 'directEbanking',
  klarna: 'klarna',
  bancontact: 'bcmc',
  ideal: 'ideal',
  klarnaPayNow: 'klarna_paynow',
  klarnaPayOverTime: 'klarna_account',
  refundPaymentDetail: 'refundPaymentDetail',
  newCardForm: 'newCardForm',
  scheme: 'scheme',
  cod: 'COD',
  netBanking: 'NETBANKING',
  creditDebitCard: 'CREDIT_DEBIT_CARD',
  paypalWebView: 'paypalWebView',
  googlePay: 'googlePay',
  empty: '',
  afterPay: 'afterPay',
  eps: 'eps',
  dotpay: 'dotpay',
  afterPayWebview: 'afterPayWebview',
} as const;

/** The payment provider's status of a payment. */
export const PaymentStatus = {
  authorised: 'Authorised',
  pending: 'Pending',
  refused: 'Refused',
  received: 'received',
  presentToShopper: 'presentToShopper',
} as const;

/**
 * True if the payment of a placed order is not complete yet, which only happens in India. An order without a payment
 * status counts as paid.
 */
export const showPendingOrder = (paymentStatus: string = PaymentStatus.authorised, paymentMode?: string) =>
  isMerak && paymentMode !== PaymentMode.cod && paymentStatus !== PaymentStatus.authorised;

/** Returns the name that India's back end has for the chosen payment method. */
export const getPaymentValue = (paymentMode?: string, methods: ApplicablePayment[] = []) =>
  methods.find(({ id }) => id === paymentMode)?.name ?? '';

/**
 * True if Klarna refuses the payment because the order goes to a pickup point. Outside Norway, Klarna only accepts its
 * immediate payment (`klarnaPayNow`) for such orders.
 */
export const isKlarnaForPickupPoint = (paymentMode?: string, address?: Pick<Address, 'cnC' | 'country'>) =>
  (paymentMode === PaymentMode.klarna || paymentMode === PaymentMode.klarnaPayOverTime) &&
  address?.cnC === true &&
  address.country?.isocode !== 'NO';

/**
 * True if the checkout shows the shipping section. A wallet provides its own address, and an order for pick-up needs
 * none.
 */
export const displayShippingAndDelivery = (paymentMode?: string, cartType?: CartType) =>
  paymentMode !== PaymentMode.apple && paymentMode !== PaymentMode.googlePay && cartType !== CART_TYPE.BOPIS_ONLY;

/** True if the shopper can pay with PayPal, which is impossible if a store ships the order. */
export const showPaypalCTA = (
  availabilities?: Availability[],
  reservation?: Partial<Reservation>,
  entries?: unknown[],
) =>
  !entries?.length ||
  skippedAvailabilityCheck(availabilities) ||
  skippedReservationCheck(reservation) ||
  !shippedFromStore(availabilities, reservation);

export function afterPayPaymentURL(token: string) {
  const { portal, sandboxPortal } = env.app.afterPay;
  return `${env.app.appEnv === 'uat' ? sandboxPortal : portal}/us/checkout/?token=${encodeURIComponent(token)}`;
}

export const afterPayInstallmentAmount = (total?: number) => (total ? (total / 4).toFixed(2) : undefined);

/** The misspelt name is kept, because it is established. */
export const checkAfterPayAvailabilty = (minimum: number, maximum: number, total?: number) =>
  Boolean(total) && Number(total) >= minimum && Number(total) <= maximum;
