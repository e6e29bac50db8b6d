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

/** What has kept a way to pay from opening. Where nobody knows, another one may still work. */
export const whyClosed = (uiMessage = '', texts: Texts = tr) =>
  isVague(uiMessage, texts) ? texts.string(trKeys.Checkout.PAYMENT_ERROR) : uiMessage;

/** What the shopper is told where his money was not taken. All other failures are none of the payment's. */
const refusalOf = ({ errorType, uiMessage }: VellsException) =>
  ofPayment.includes(errorType) || isVague(uiMessage) ? whyClosed(uiMessage) : undefined;

/** A refused payment leads to where another one can be entered. */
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
