import { createAndLogVellsError, isVague, type VellsErrorType, type VellsException } from '@/core/errors';
import { type Texts, tr, trKeys } from '@/i18n';
import type { Place } from '../model/place';
import type { PaymentWay } from './types';

const ofPayment: VellsErrorType[] = [
  'PaymentFailed',
  'VenmoPaymentIssue',
  'ApplePayUnavailable',
  'GooglePayUnavailable',
];

/** Why a payment method does not work. If the error does not say why, the text suggests another payment method. */
export const whyClosed = (uiMessage = '', texts: Texts = tr) =>
  isVague(uiMessage, texts) ? texts.string(trKeys.Checkout.PAYMENT_ERROR) : uiMessage;

/** The text for a failed payment. Undefined if the error is not about the payment. */
const refusalOf = ({ errorType, uiMessage }: VellsException) =>
  ofPayment.includes(errorType) || isVague(uiMessage) ? whyClosed(uiMessage) : undefined;

/** After a refused payment, opens the step where the shopper can enter or choose another one. */
export const withRetryStep = (mend: Place, way: PaymentWay): PaymentWay => ({
  ...way,
  async place(dispatch, checkout, secret) {
    try {
      return await way.place(dispatch, checkout, secret);
    } catch (reason) {
      const refusal = refusalOf(createAndLogVellsError(reason));
      if (!refusal) throw reason;
      return { refusal, mend };
    }
  },
});
