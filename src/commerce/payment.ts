import { env, isMerak } from '@/env';
import type { Address } from '@/records/address';
import type { ApplicablePayment } from '@/records/payment';
import { type Availability, shippedFromStore, skippedAvailabilityCheck, skippedReservationCheck } from './availability';
import { CART_TYPE, type CartType } from './entries';
import type { Reservation } from './reservations';

/**
 * How a bag is paid, and what the payment step is about to open. A mode is any text: India's back end names more of them
 * than these.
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

/** What the payment provider says of a payment. */
export const PaymentStatus = {
  authorised: 'Authorised',
  pending: 'Pending',
  refused: 'Refused',
  received: 'received',
  presentToShopper: 'presentToShopper',
} as const;

/** India's payments may complete after the order is placed. An order without a payment status is a paid one. */
export const showPendingOrder = (paymentStatus: string = PaymentStatus.authorised, paymentMode?: string) =>
  isMerak && paymentMode !== PaymentMode.cod && paymentStatus !== PaymentStatus.authorised;

/** How India's back end calls the chosen way. */
export const getPaymentValue = (paymentMode?: string, methods: ApplicablePayment[] = []) =>
  methods.find(({ id }) => id === paymentMode)?.name ?? '';

/** Klarna does not pay for what waits at a pickup point, except in Norway; paying at once is no credit. */
export const isKlarnaForPickupPoint = (paymentMode?: string, address?: Pick<Address, 'cnC' | 'country'>) =>
  (paymentMode === PaymentMode.klarna || paymentMode === PaymentMode.klarnaPayOverTime) &&
  address?.cnC === true &&
  address.country?.isocode !== 'NO';

/** A wallet brings its own address, and what is picked up needs none. */
export const displayShippingAndDelivery = (paymentMode?: string, cartType?: CartType) =>
  paymentMode !== PaymentMode.apple && paymentMode !== PaymentMode.googlePay && cartType !== CART_TYPE.BOPIS_ONLY;

/** What a store sends cannot be paid with PayPal. */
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

export const checkAfterPayAvailabilty = (minimum: number, maximum: number, total?: number) =>
  Boolean(total) && Number(total) >= minimum && Number(total) <= maximum;
