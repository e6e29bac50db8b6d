import mapValues from 'lodash/mapValues';
import { PaymentMode } from '@/commerce/payment';
import { vkeFlows } from '@/store';
import { PaymentMethodTypes, trackPaymentMethodSelection } from '@/store/checkoutEvents';
import { withRetryStep } from '../refusals';
import type { PaymentHandler, Payments } from '../types';
import { savedCardPayment } from '../vka/cards';
import { applePay, googlePay } from '../wallets';
import { europeanBilling } from './billing';
import { createCardPayment, isSavedCardReady, placeWithSavedCard } from './cards';
import { getEuropeanLines } from './lines';
import { createPagePayment } from './pages';

const paypal: PaymentHandler = {
  ...createPagePayment(PaymentMode.paypal),
  async onTap() {
    // The analytics reports expect this event without products.
    trackPaymentMethodSelection([], PaymentMethodTypes.PayPal);
    return true;
  },
};

const paymentHandlers = {
  [PaymentMode.newCC]: createCardPayment('scheme'),
  [PaymentMode.bancontact]: createCardPayment('bcmc'),
  [PaymentMode.ideal]: createPagePayment(PaymentMode.ideal, 'ideal'),
  [PaymentMode.eps]: createPagePayment(PaymentMode.eps, 'eps'),
  [PaymentMode.dotpay]: createPagePayment(PaymentMode.dotpay),
  [PaymentMode.sofort]: createPagePayment(PaymentMode.sofort),
  [PaymentMode.klarna]: createPagePayment(PaymentMode.klarna),
  [PaymentMode.klarnaPayNow]: createPagePayment(PaymentMode.klarnaPayNow),
  [PaymentMode.klarnaPayOverTime]: createPagePayment(PaymentMode.klarnaPayOverTime),
  [PaymentMode.paypal]: paypal,
  [PaymentMode.apple]: applePay,
  [PaymentMode.googlePay]: googlePay,
};

export const vkePayments: Payments = {
  lines: getEuropeanLines,
  refresh: vkeFlows.paymentInfos.fetchPaymentInfos,
  billing: europeanBilling,
  handlers: {
    ...mapValues(paymentHandlers, (way) => withRetryStep({ step: 'payment' }, way)),
    other: withRetryStep(
      { step: 'securityCode' },
      { ...savedCardPayment, isReady: isSavedCardReady, place: placeWithSavedCard },
    ),
  },
};
