import { PaymentMode } from '@/commerce/payment';
import { giftCardEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { getState, vkaFlows } from '@/store';
import { withRetryStep } from '../refusals';
import type { PaymentHandler, Payments } from '../types';
import { applePay, googlePay } from '../wallets';
import { afterpay } from './afterpay';
import { enterCard, enteredCard, newCard, savedCard } from './cards';
import { giftCard, takesGiftCards } from './giftCard';
import { getAmericanLines, hasNoGiftCardApplied } from './lines';
import { paypal } from './paypal';
import { venmo } from './venmo';

/**
 * For payment methods that can only pay the full amount. If the shopper applies a gift card later, these methods are
 * not ready, and the shopper must choose another one.
 */
const forFullAmountOnly = (handler: PaymentHandler): PaymentHandler =>
  withRetryStep(
    { step: 'payment' },
    { ...handler, isReady: (checkout) => hasNoGiftCardApplied(checkout) && handler.isReady(checkout) },
  );

export const vkaPayments: Payments = {
  lines: getAmericanLines,
  async refresh(dispatch) {
    if (!giftCardEnabled() && getState().cart.data.additionalPaymentInfos?.length) {
      await vkaFlows.giftCard.removeGiftCard(dispatch).catch(ignore);
      await vkaFlows.cart.fetchCart(dispatch).catch(ignore);
    }
    await vkaFlows.paymentInfos.fetchPaymentInfos(dispatch);
  },
  takesGiftCards,
  enterCard,
  handlers: {
    other: withRetryStep({ step: 'securityCode' }, savedCard),
    [PaymentMode.newCC]: withRetryStep({ step: 'newCard' }, enteredCard),
    [PaymentMode.newCardForm]: newCard,
    [PaymentMode.apple]: forFullAmountOnly(applePay),
    [PaymentMode.googlePay]: forFullAmountOnly(googlePay),
    [PaymentMode.paypal]: withRetryStep({ step: 'payment' }, paypal),
    [PaymentMode.venmo]: withRetryStep({ step: 'payment' }, venmo),
    [PaymentMode.afterPay]: forFullAmountOnly(afterpay),
    [PaymentMode.giftcard]: withRetryStep({ step: 'payment' }, giftCard),
  },
};
