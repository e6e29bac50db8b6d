import { encryptCardData } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { createAndLogVellsError } from '@/core/errors';
import type { MerakCard } from '@/data/merak/payments';
import { actionCreators, type Dispatch, getState, merakFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import { isTooMuchCash } from '../../model/indianRules';
import type { Place } from '../../model/place';
import { trackPaymentChoice } from '../events';
import { getPaymentErrorText } from '../refusals';
import type { OrderOutcome, PaymentHandler, PaymentLineData, Payments } from '../types';
import { PaymentNotes } from './PaymentNotes';

const { cart, paymentInfos } = merakFlows;

/** Leaves out payment methods without a type, because the app does not support them. */
const getIndianPaymentLines = (checkout: Checkout): PaymentLineData[] =>
  checkout.applicablePayments
    .filter(({ c_paymentType }) => c_paymentType)
    .map(({ id, name }) => ({ mode: id, name, disabled: id === PaymentMode.cod && isTooMuchCash(checkout) }));

const paymentStep: Place = { step: 'payment' };
const cardFormStep: Place = { step: 'newCard' };

async function pay(dispatch: Dispatch, retryStep: Place, card?: MerakCard): Promise<OrderOutcome> {
  // Since the shopper's choice, the total may have changed, or another phone may have registered another method.
  try {
    await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: getState().cart.paymentMode ?? PaymentMode.empty });
  } catch (reason) {
    return { refusal: getPaymentErrorText(createAndLogVellsError(reason).uiMessage), retryStep: paymentStep };
  }
  const outcome = await cart.placeOrder(dispatch, { card });
  return outcome && 'refusal' in outcome ? { refusal: getPaymentErrorText(outcome.refusal), retryStep } : outcome;
}

/** Handles most of India's payment methods. The shopper enters the details on the page of the bank or wallet. */
const redirectPayment: PaymentHandler = {
  async onContinue({ dispatch, getCheckout }, { mode, name = '' }) {
    const checkout = getCheckout();
    if (checkout.paymentMode !== mode) {
      // Until the shop has answered, it is unknown which payment method it expects. So none is selected, and a shopper
      // who goes back in the meantime must choose again.
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.empty);
      await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: mode });
    }
    trackPaymentChoice(checkout, name);
    return true;
  },
  isReady: ({ paymentMode }) => paymentMode !== PaymentMode.empty,
  placeOrder: (dispatch) => pay(dispatch, paymentStep),
};

export const merakPayments: Payments = {
  lines: getIndianPaymentLines,
  refresh: paymentInfos.fetchPaymentInfos,
  async enterCard(_tools, { number, month, year, cvNumber, holder }) {
    const fields = { number, expiryMonth: month, expiryYear: year, securityCode: cvNumber, holder };
    return { card: { ...(await encryptCardData(fields)), cardHolder: holder } };
  },
  handlers: {
    other: redirectPayment,
    [PaymentMode.cod]: { ...redirectPayment, isReady: (checkout) => !isTooMuchCash(checkout) },
    [PaymentMode.creditDebitCard]: {
      ...redirectPayment,
      needsSecret: true,
      placeOrder: async (dispatch, _checkout, secret) =>
        secret && 'card' in secret ? pay(dispatch, cardFormStep, secret.card) : { ask: cardFormStep },
    },
  },
  Notes: PaymentNotes,
};
