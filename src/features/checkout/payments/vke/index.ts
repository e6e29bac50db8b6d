import mapValues from 'lodash/mapValues';
import { isBillablePayment } from '@/commerce/europeanPayments';
import { PaymentMode } from '@/commerce/payment';
import type { paymentMethods } from '@/commerce/paymentMethods';
import { vkeFlows } from '@/store';
import { PaymentMethodTypes, trackPaymentMethodSelection } from '@/store/checkoutEvents';
import { withRetryStep } from '../refusals';
import type { PaymentHandler, Payments } from '../types';
import { applePay, googlePay } from '../wallets';
import { europeanBilling } from './billing';
import { createCardPayment, savedCardPayment } from './cards';
import { getEuropeanPaymentLines } from './lines';
import { createRedirectPayment } from './pages';

const paypal: PaymentHandler = {
  ...createRedirectPayment(PaymentMode.paypal),
  async onTap() {
    // The analytics reports expect this event without products.
    trackPaymentMethodSelection([], PaymentMethodTypes.PayPal);
    return true;
  },
};

const paymentHandlers = {
  [PaymentMode.newCC]: createCardPayment('scheme'),
  [PaymentMode.bancontact]: createCardPayment('bcmc'),
  [PaymentMode.ideal]: createRedirectPayment(PaymentMode.ideal, 'ideal'),
  [PaymentMode.eps]: createRedirectPayment(PaymentMode.eps, 'eps'),
  [PaymentMode.dotpay]: createRedirectPayment(PaymentMode.dotpay),
  [PaymentMode.sofort]: createRedirectPayment(PaymentMode.sofort),
  [PaymentMode.klarna]: createRedirectPayment(PaymentMode.klarna),
  [PaymentMode.klarnaPayNow]: createRedirectPayment(PaymentMode.klarnaPayNow),
  [PaymentMode.klarnaPayOverTime]: createRedirectPayment(PaymentMode.klarnaPayOverTime),
  [PaymentMode.paypal]: paypal,
  [PaymentMode.apple]: applePay,
  [PaymentMode.googlePay]: googlePay,
};

export const vkePayments: Payments<keyof typeof paymentMethods.vke> = {
  lines: getEuropeanPaymentLines,
  refresh: vkeFlows.paymentInfos.fetchPaymentInfos,
  billing: europeanBilling,
  handlers: {
    ...mapValues(paymentHandlers, (handler, mode) =>
      withRetryStep({ step: 'payment' }, { ...handler, needsBilling: isBillablePayment(mode) }),
    ),
    other: withRetryStep({ step: 'securityCode' }, savedCardPayment),
  },
};
