import { createAndLogVellsError, isGenericMessage, type VellsErrorType, type VellsException } from '@/core/errors';
import { type Texts, tr, trKeys } from '@/i18n';
import type { Place } from '../model/place';
import type { PaymentHandler } from './types';

const paymentErrors: VellsErrorType[] = [
  'PaymentFailed',
  'VenmoPaymentIssue',
  'ApplePayUnavailable',
  'GooglePayUnavailable',
];

/** Why a payment method does not work. If the error does not say why, the text suggests another payment method. */
export const getPaymentErrorText = (uiMessage = '', texts: Texts = tr) =>
  isGenericMessage(uiMessage, texts) ? texts.string(trKeys.Checkout.PAYMENT_ERROR) : uiMessage;

/** The text for a failed payment. Undefined if the error is not about the payment. */
const findPaymentRefusal = ({ errorType, uiMessage }: VellsException) =>
  paymentErrors.includes(errorType) || isGenericMessage(uiMessage) ? getPaymentErrorText(uiMessage) : undefined;

/**
 * After a refused payment, opens `retryStep`, where the shopper can correct the card or choose another payment method.
 */
export const withRetryStep = (retryStep: Place, handler: PaymentHandler): PaymentHandler => ({
  ...handler,
  async placeOrder(dispatch, checkout, secret) {
    try {
      return await handler.placeOrder(dispatch, checkout, secret);
    } catch (reason) {
      const refusal = findPaymentRefusal(createAndLogVellsError(reason));
      if (!refusal) throw reason;
      return { refusal, retryStep };
    }
  },
});
