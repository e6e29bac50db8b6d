import { isDeclined } from '@/commerce/payment';
import { createAndLogVellsError, type VellsErrorType, type VellsException } from '@/core/errors';
import { tr, trKeys } from '@/i18n';
import type { Place } from '../model/place';
import type { PaymentWay } from './types';

const ofPayment: VellsErrorType[] = [
  'PaymentFailed',
  'VenmoPaymentIssue',
  'ApplePayUnavailable',
  'GooglePayUnavailable',
];

/** What the shopper is told where his money was refused. All other failures are none of the payment's. */
function refusalOf(error: VellsException) {
  if (ofPayment.includes(error.errorType)) return error.uiMessage;
  return isDeclined(error) ? tr.string(trKeys.Checkout.PAYMENT_ERROR) : undefined;
}

/** A refused payment leads to where another one can be entered. */
export const mendedAt = (mend: Place, way: PaymentWay): PaymentWay => ({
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
