import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { env } from '@/env';
import { device } from '@/platform/device';
import { type CardFields, cards, type PaymentAction } from '@/platform/payments';

/** Where the payment provider's own pages lead back to. */
export const adyenReturnUrl = () =>
  device.os === 'ios' ? `${env.app.urlScheme}://adyen` : `adyencheckout://${env.app.bundleIds.android}/`;

/** What India's pages say when they lead back. As it stands in the address: the payment provider reads it the same way. */
export const resultIn = (url: string) => /.*redirectResult=(.*?)(&type.*)?$/s.exec(url)?.[1] ?? '';

/** Makes a card unreadable for everybody but the payment provider. */
export const encryptCardData = (card: CardFields) => cards.encrypt(env.app.adyen.publicKey, card);

/** Takes the shopper to a page or a question of the bank. */
export const handleAdyenAction = (action: PaymentAction) =>
  cards.handleAction(env.app.adyen.clientKey, env.app.adyen.environment, action);

/** By these words the payment provider says that the shopper has turned back. */
const cancellations = ['Transaction Cancelled', 'Payment has error', 'Challenge canceled.'];

/** Whoever turns back gets no message. Pages of other companies say so by a code, in whatever words. */
export const hasTurnedBack = (error: unknown) =>
  isRecord(error) &&
  (error.errorType === 'TransactionCancelled' ||
    error.code === 'cancel' ||
    cancellations.includes(String(error.message)));

/** What has already been found out about a failure stays. */
export const createAdyenError = (error: unknown) =>
  hasTurnedBack(error)
    ? createAndLogVellsError({ devNote: 'Transaction cancelled', errorType: 'TransactionCancelled' })
    : createAndLogVellsError({ devNote: 'Payment failed', errorType: 'PaymentFailed', error });
