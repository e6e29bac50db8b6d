import mapValues from 'lodash/mapValues';
import { PaymentMode } from '@/commerce/payment';
import { vkeFlows } from '@/store';
import { PaymentMethodTypes, trackPaymentMethodSelection } from '@/store/checkoutEvents';
import { withRetryStep } from '../refusals';
import type { Payments, PaymentWay } from '../types';
import { savedCard } from '../vka/cards';
import { applePay, googlePay } from '../wallets';
import { europeanBilling } from './billing';
import { enteredCard, isSavedCardReady, placeWithSavedCard } from './cards';
import { europeanLines } from './lines';
import { paidOnPage } from './pages';

const paypal: PaymentWay = {
  ...paidOnPage(PaymentMode.paypal),
  async choose() {
    // The reports expect no products here.
    trackPaymentMethodSelection([], PaymentMethodTypes.PayPal);
    return true;
  },
};

const ways = {
  [PaymentMode.newCC]: enteredCard('scheme'),
  [PaymentMode.bancontact]: enteredCard('bcmc'),
  [PaymentMode.ideal]: paidOnPage(PaymentMode.ideal, 'ideal'),
  [PaymentMode.eps]: paidOnPage(PaymentMode.eps, 'eps'),
  [PaymentMode.dotpay]: paidOnPage(PaymentMode.dotpay),
  [PaymentMode.sofort]: paidOnPage(PaymentMode.sofort),
  [PaymentMode.klarna]: paidOnPage(PaymentMode.klarna),
  [PaymentMode.klarnaPayNow]: paidOnPage(PaymentMode.klarnaPayNow),
  [PaymentMode.klarnaPayOverTime]: paidOnPage(PaymentMode.klarnaPayOverTime),
  [PaymentMode.paypal]: paypal,
  [PaymentMode.apple]: applePay,
  [PaymentMode.googlePay]: googlePay,
};

export const vkePayments: Payments = {
  lines: europeanLines,
  refresh: vkeFlows.paymentInfos.fetchPaymentInfos,
  billing: europeanBilling,
  ways: {
    ...mapValues(ways, (way) => withRetryStep({ step: 'payment' }, way)),
    other: withRetryStep(
      { step: 'securityCode' },
      { ...savedCard, isReady: isSavedCardReady, place: placeWithSavedCard },
    ),
  },
};
