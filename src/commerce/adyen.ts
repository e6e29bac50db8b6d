import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { env } from '@/env';
import { device } from '@/platform/device';
import { type CardFields, cards, type PaymentAction } from '@/platform/payments';

/** The URL to which the payment provider's pages return. */
export const adyenReturnUrl = () =>
  device.os === 'ios' ? `${env.app.urlScheme}://adyen` : `adyencheckout://${env.app.bundleIds.android}/`;

/**
 * Reads the payment result from the URL to which India's payment pages return. It stays URL-encoded, as the payment
 * provider expects it.
 */
export const readRedirectResult = (url: string) => /.*redirectResult=(.*?)(&type.*)?$/s.exec(url)?.[1] ?? '';

/** Encrypts a card, so that only the payment provider can read it. */
export const encryptCardData = (card: CardFields) => cards.encrypt(env.app.adyen.publicKey, card);

/** Shows a page or a security check of the shopper's bank. */
export const handleAdyenAction = (action: PaymentAction) =>
  cards.handleAction(env.app.adyen.clientKey, env.app.adyen.environment, action);

/** The payment provider's error messages for a payment that the shopper has cancelled. */
const cancellations = ['Transaction Cancelled', 'Payment has error', 'Challenge canceled.'];

/**
 * True if the shopper has cancelled the payment, which needs no error message. Pages of other companies report this
 * with a code, and their messages vary.
 */
export const isPaymentCancelled = (error: unknown) =>
  isRecord(error) &&
  (error.errorType === 'TransactionCancelled' ||
    error.code === 'cancel' ||
    cancellations.includes(String(error.message)));

/** An error that the app has already classified keeps its type. */
export const createAdyenError = (error: unknown) =>
  isPaymentCancelled(error)
    ? createAndLogVellsError({ devNote: 'Transaction cancelled', errorType: 'TransactionCancelled' })
    : createAndLogVellsError({ devNote: 'Payment failed', errorType: 'PaymentFailed', error });
