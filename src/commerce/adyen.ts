import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { env } from '@/env';
import { device } from '@/platform/device';
import { type CardFields, cards, type PaymentAction } from '@/platform/payments';

/** The URL that opens the app again after a page of the payment provider. */
export const getAdyenReturnUrl = () =>
  device.os === 'ios' ? `${env.app.urlScheme}://adyen` : `adyencheckout://${env.app.bundleIds.android}/`;

/**
 * Reads the payment result from the URL that opens the app again after a payment page in India. The result stays
 * URL-encoded, as the payment provider expects it.
 */
export const readRedirectResult = (url: string) => /.*redirectResult=(.*?)(&type.*)?$/s.exec(url)?.[1] ?? '';

/** Encrypts a card, so that only the payment provider can read it. */
export const encryptCardData = (card: CardFields) => cards.encrypt(env.app.adyen.publicKey, card);

/** Shows the page or the security check that the shopper's bank requires. */
export const handleAdyenAction = (action: PaymentAction) =>
  cards.handleAction(env.app.adyen.clientKey, env.app.adyen.environment, action);

/** The payment provider's error messages for a payment that the shopper has cancelled. */
const cancellationMessages = ['Transaction Cancelled', 'Payment has error', 'Challenge canceled.'];

/**
 * True if the shopper has cancelled the payment, which needs no error message. Some payment pages report this with the
 * code "cancel" and varying messages.
 */
export const isPaymentCancelled = (error: unknown) =>
  isRecord(error) &&
  (error.errorType === 'TransactionCancelled' ||
    error.code === 'cancel' ||
    cancellationMessages.includes(String(error.message)));

/** Returns the error for a cancelled or failed payment. An error that the app has already classified keeps its type. */
export const createAdyenError = (error: unknown) =>
  isPaymentCancelled(error)
    ? createAndLogVellsError({ devNote: 'Transaction cancelled', errorType: 'TransactionCancelled' })
    : createAndLogVellsError({ devNote: 'Payment failed', errorType: 'PaymentFailed', error });
