import { PaymentMode } from '@/commerce/payment';
import { giftCardEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { getState, vkaFlows } from '@/store';
import { mendedAt } from '../refusals';
import type { Payments } from '../types';
import { applePay, googlePay } from '../wallets';
import { afterpay } from './afterpay';
import { enterCard, enteredCard, newCard, savedCard } from './cards';
import { giftCard, takesGiftCards } from './giftCard';
import { americanLines } from './lines';
import { paypal } from './paypal';
import { venmo } from './venmo';

/** How American bags are paid. */
export const vkaPayments: Payments = {
  lines: americanLines,
  async refresh(dispatch) {
    if (!giftCardEnabled() && getState().cart.data.additionalPaymentInfos?.length) {
      await vkaFlows.giftCard.removeGiftCard(dispatch).catch(ignore);
      await vkaFlows.cart.fetchCart(dispatch).catch(ignore);
    }
    await vkaFlows.paymentInfos.fetchPaymentInfos(dispatch);
  },
  takesGiftCards,
  enterCard,
  ways: {
    other: mendedAt({ step: 'securityCode' }, savedCard),
    [PaymentMode.newCC]: mendedAt({ step: 'newCard' }, enteredCard),
    [PaymentMode.newCardForm]: newCard,
    [PaymentMode.apple]: mendedAt({ step: 'payment' }, applePay),
    [PaymentMode.googlePay]: mendedAt({ step: 'payment' }, googlePay),
    [PaymentMode.paypal]: mendedAt({ step: 'payment' }, paypal),
    [PaymentMode.venmo]: mendedAt({ step: 'payment' }, venmo),
    [PaymentMode.afterPay]: mendedAt({ step: 'payment' }, afterpay),
    [PaymentMode.giftcard]: mendedAt({ step: 'payment' }, giftCard),
  },
};
