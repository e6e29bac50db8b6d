import { card } from '@/commerce/cardNumbers';
import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { vkaDataSource } from '@/data';
import { actionCreators, vkaFlows } from '@/store';
import type { Tools } from '../../editions/types';
import { billedTo } from '../billing/values';
import { trackPayment } from '../events';
import type { EnteredCard, PaymentWay } from '../types';

const { cart } = vkaFlows;

/** The bag knows the card, but nobody keeps its security code. */
export const savedCard: PaymentWay = {
  async take({ dispatch }, { card }) {
    // Also when the bag seems to have it: whatever was tried since may have left another payment there.
    if (card) await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id });
    return true;
  },
  isReady: ({ cart: { paymentInfo } }) => paymentInfo?.saved ?? false,
  needsSecret: true,
  async place(dispatch, checkout, secret) {
    if (!secret || !('cvNumber' in secret)) return { ask: { step: 'securityCode' } };
    const { paymentInfo: card } = checkout.cart;
    try {
      const order = await cart.placeExpressOrder(dispatch, { cvNumber: secret.cvNumber });
      trackPayment(checkout);
      return { order };
    } catch (error) {
      // Refused: on another phone he may have begun to pay otherwise. The next try is for the card on show.
      if (card && (error as VellsException).responseStatus === 400)
        await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id }).catch(ignore);
      throw error;
    }
  },
};

export const enteredCard: PaymentWay = {
  isReady: ({ newCCInfo }) => newCCInfo !== undefined,
  async place(dispatch, checkout) {
    const { newCCInfo } = checkout;
    if (!newCCInfo) throw createAndLogVellsError({ devNote: 'Missing: newCCInfo' });
    const flexCCInfo = { ...newCCInfo, billingAddress: billedTo(checkout) };
    const order = await cart.placeFlexOrder(dispatch, { flexCCInfo });
    trackPayment(checkout);
    return { order };
  },
};

/** Leads to the form. What it makes of the card is the way above. */
export const newCard: PaymentWay = {
  take: async () => ({ step: 'newCard' }),
  isReady: () => false,
  place: async () => ({ ask: { step: 'newCard' } }),
};

const codes: Readonly<Partial<Record<string, string>>> = {
  visa: '001',
  mastercard: '002',
  'american-express': '003',
  discover: '004',
};

/** How the card service numbers the brands. */
export function getCCType(number: string) {
  const code = codes[card(number).type ?? ''];
  if (!code) throw createAndLogVellsError({ devNote: 'Unsupported CC Type' });
  return code;
}

/** The card service gives a token for the number, and the bag is paid with that. */
export async function enterCard({ dispatch }: Tools, { number, month, year, ...entered }: EnteredCard) {
  const ccInfo = { cardNumber: number, cardType: getCCType(number), expiryMonth: month, expiryYear: year };
  const checkPerson = createPersonGuard();
  const tokenInfo = await vkaDataSource.cart.addFlexPayment({ ccInfo });
  // Nobody pays with the card of who was here before.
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
