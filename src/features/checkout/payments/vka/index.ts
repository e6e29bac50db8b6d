import { PaymentMode } from '@/commerce/payment';
import type { paymentMethods } from '@/commerce/paymentMethods';
import { giftCardEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { getState, vkaFlows } from '@/store';
import { withRetryStep } from '../refusals';
import type { PaymentHandler, Payments } from '../types';
import { applePay, googlePay } from '../wallets';
import { afterpay } from './afterpay';
import { enteredCardPayment, exchangeCardForToken, newCardPayment, savedCardPayment } from './cards';
import { canPayWithGiftCard, giftCardPayment } from './giftCard';
import { getAmericanPaymentLines, hasNoGiftCardApplied } from './lines';
import { paypal } from './paypal';
import { venmo } from './venmo';

/**
 * For payment methods that can only pay the full amount. If the shopper applies a gift card later, these methods are
 * not ready, and the shopper must choose another one.
 */
const limitToFullAmount = (handler: PaymentHandler): PaymentHandler =>
  withRetryStep(
    { step: 'payment' },
    { ...handler, isReady: (checkout) => hasNoGiftCardApplied(checkout) && handler.isReady(checkout) },
  );

export const vkaPayments: Payments<keyof typeof paymentMethods.vka> = {
  lines: getAmericanPaymentLines,
  async refresh(dispatch) {
    if (!giftCardEnabled() && getState().cart.data.additionalPaymentInfos?.length) {
      await vkaFlows.giftCard.removeGiftCard(dispatch).catch(ignore);
      await vkaFlows.cart.fetchCart(dispatch).catch(ignore);
    }
    await vkaFlows.paymentInfos.fetchPaymentInfos(dispatch);
  },
  takesGiftCards: canPayWithGiftCard,
  enterCard: exchangeCardForToken,
  handlers: {
    other: withRetryStep({ step: 'securityCode' }, savedCardPayment),
    [PaymentMode.newCC]: withRetryStep({ step: 'newCard' }, enteredCardPayment),
    [PaymentMode.newCardForm]: newCardPayment,
    [PaymentMode.apple]: limitToFullAmount(applePay),
    [PaymentMode.googlePay]: limitToFullAmount(googlePay),
    [PaymentMode.paypal]: withRetryStep({ step: 'payment' }, paypal),
    [PaymentMode.venmo]: withRetryStep({ step: 'payment' }, venmo),
    [PaymentMode.afterPay]: limitToFullAmount(afterpay),
    [PaymentMode.giftcard]: withRetryStep({ step: 'payment' }, giftCardPayment),
  },
};
