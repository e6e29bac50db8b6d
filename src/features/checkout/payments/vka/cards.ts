import { checkCardNumber } from '@/commerce/cardNumbers';
import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { vkaDataSource } from '@/data';
import { actionCreators, vkaFlows } from '@/store';
import type { CheckoutTools } from '../../editions/types';
import { getCardBillingAddress } from '../billing/values';
import { trackPayment } from '../events';
import { setSavedCard } from '../savedCard';
import type { EnteredCard, PaymentHandler } from '../types';

const { cart } = vkaFlows;

/**
 * Pays with the saved card of the bag. The shopper must enter the security code for each order, because it is never
 * stored.
 */
export const savedCardPayment: PaymentHandler = {
  onContinue: setSavedCard,
  isReady: ({ cart: { paymentInfo } }) => paymentInfo?.saved ?? false,
  needsSecret: true,
  async placeOrder(dispatch, checkout, secret) {
    if (!secret || !('cvNumber' in secret)) return { ask: { step: 'securityCode' } };
    const { paymentInfo: card } = checkout.cart;
    try {
      const order = await cart.placeExpressOrder(dispatch, { cvNumber: secret.cvNumber });
      trackPayment(checkout);
      return { order };
    } catch (error) {
      // The shop refuses the order if another phone has started a different payment. Sets the visible card again, so
      // that the next attempt uses it.
      if (card && (error as VellsException).responseStatus === 400)
        await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id }).catch(ignore);
      throw error;
    }
  },
};

export const enteredCardPayment: PaymentHandler = {
  isReady: ({ newCCInfo }) => newCCInfo !== undefined,
  async placeOrder(dispatch, checkout) {
    const { newCCInfo } = checkout;
    if (!newCCInfo) throw createAndLogVellsError({ devNote: 'Missing: newCCInfo' });
    const flexCCInfo = { ...newCCInfo, billingAddress: getCardBillingAddress(checkout) };
    const order = await cart.placeFlexOrder(dispatch, { flexCCInfo });
    trackPayment(checkout);
    return { order };
  },
};

/** Opens the card form. An entered card then has its own payment method, `PaymentMode.newCC`. */
export const newCardPayment: PaymentHandler = {
  onContinue: async () => ({ step: 'newCard' }),
  isReady: () => false,
  placeOrder: async () => ({ ask: { step: 'newCard' } }),
};

const cardTypeCodes: Readonly<Partial<Record<string, string>>> = {
  visa: '001',
  mastercard: '002',
  'american-express': '003',
  discover: '004',
};

/** The card service has its own codes for card brands. */
export function getCCType(number: string) {
  const code = cardTypeCodes[checkCardNumber(number).type ?? ''];
  if (!code) throw createAndLogVellsError({ devNote: 'Unsupported CC Type' });
  return code;
}

/** Exchanges the card number for a token of the card service. The order is paid with the token. */
export async function exchangeCardForToken(
  { dispatch }: CheckoutTools,
  { number: cardNumber, month, year, ...entered }: EnteredCard,
) {
  const ccInfo = { cardNumber, cardType: getCCType(cardNumber), expiryMonth: month, expiryYear: year };
  const checkPerson = createPersonGuard();
  const tokenInfo = await vkaDataSource.cart.addFlexPayment({ ccInfo });
  // If the signed-in member has changed in the meantime, the next person must not get this card.
  checkPerson();
  actionCreators.cart.setFlexCCInfo(dispatch, {
    tokenInfo,
    cardHolderName: entered.holder,
    expiryMonth: month,
    expiryYear: year,
    saved: entered.isSaved,
    defaultPayment: entered.isSaved && entered.isDefault,
    billingAddress: entered.billingAddress,
  });
  actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.newCC);
  return undefined;
}
