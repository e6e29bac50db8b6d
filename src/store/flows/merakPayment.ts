import { handleAdyenAction } from '@/commerce/adyen';
import { PaymentMode, PaymentStatus } from '@/commerce/payment';
import { createAndLogVellsError, isUserCancelled } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { runtime } from '@/core/runtime';
import { merakDataSource } from '@/data';
import { type MerakPayment, merakReturnUrl, usesUrlScheme } from '@/data/merak/payments';
import { rethrowAsUnpaid, visitBank } from '@/data/openPayment';
import type { BankAnswer, BankPage, Bill, PaymentAttempt, PaymentRecord } from '@/data/paymentRecord';
import type { PaymentReply } from '@/records/india';
import type { PlacedOrder } from '@/records/order';
import { trackPaymentRedirect, trackPaymentResult } from '../checkoutEvents';
import { createRedirectPage, openPayPage } from './merakPayPage';

/** The data for the payment provider, and for the later report to the shop. */
export type ProviderPayment = MerakPayment & Bill;

export async function requestBankAnswer({ returnUrl = '', ...action }: BankPage): Promise<BankAnswer> {
  const { url = '', type } = action;
  const paymentMethodType = String(action.paymentMethodType ?? '');
  if (usesUrlScheme(paymentMethodType)) return { redirectResult: await openPayPage({ url }, returnUrl) };
  if (paymentMethodType === 'scheme')
    return { redirectResult: await openPayPage({ html: createRedirectPage(action) }, returnUrl) };
  const answer = await handleAdyenAction({ url, type, paymentMethodType, paymentData: '' });
  return { redirectResult: answer?.redirectResult ?? '' };
}

/** Exchanges the bank's answer for the payment provider's result. */
export async function fetchPaymentReply(answer: BankAnswer, { orderId }: Bill): Promise<PaymentReply> {
  const { pspReference, redirectResult = '', resultCode } = answer;
  if (resultCode) return { pspReference, resultCode };
  const reply = await merakDataSource.adyen.adyenOrderStatus(redirectResult);
  // The answer may come from a link that belongs to another payment. It must not decide about this payment.
  if (reply.merchantReference && reply.merchantReference !== orderId)
    throw createAndLogVellsError({ devNote: 'The answer to another payment', errorType: 'NetworkErrorNoReport' });
  return reply;
}

/** Pays, on a bank's page if necessary. Resolves to the payment provider's result. */
export async function payWithProvider(
  payment: ProviderPayment,
  guid: string,
  record: PaymentRecord,
): Promise<PaymentReply> {
  const reply = await merakDataSource.adyen.adyenPlaceOrder(payment).catch((failure) => {
    // A card may be charged without a payment page, so its payment may have succeeded. And if another member has signed
    // in, the order is not theirs. In both cases, no failed payment is reported.
    if (payment.card || isUserCancelled(failure)) throw failure;
    reportFailedPayment({ bill: payment, guid });
    return rethrowAsUnpaid(failure);
  });
  if (reply.resultCode !== 'RedirectShopper' || !reply.action) return reply;
  const bankPage = { ...reply.action, returnUrl: merakReturnUrl(payment.paymentType) };
  const answer = await visitBank(record, bankPage, requestBankAnswer).catch((failure) => {
    trackPaymentRedirect(payment);
    throw failure;
  });
  trackPaymentRedirect({ redirectResult: answer.redirectResult, ...payment });
  const status = await fetchPaymentReply(answer, payment);
  trackPaymentResult(status);
  return status;
}

const acceptedCodes = [
  PaymentStatus.authorised,
  PaymentStatus.pending,
  PaymentStatus.received,
  PaymentStatus.presentToShopper,
];

/** True if the payment provider has accepted the payment. Its codes vary in upper and lower case. */
export const isPaymentAccepted = ({ resultCode, refusalReason }: PaymentReply) =>
  !refusalReason && acceptedCodes.some((code) => code.toLowerCase() === resultCode.toLowerCase());

/**
 * The shop's status for each of the provider's codes. For other accepted codes, the app sends the report without a
 * status.
 */
const shopStatuses: Partial<Record<string, 'Success' | 'Pending'>> = {
  [PaymentStatus.authorised]: 'Success',
  [PaymentStatus.pending]: 'Pending',
};

type Purchase = Pick<PaymentAttempt, 'guid'> & { bill: Bill };

/**
 * Call this before the shop places the order and closes the bag: it finds products that were added on another phone, so
 * that they can go into the next bag.
 */
async function refreshStoredBag(guid: string) {
  const checkPerson = createPersonGuard();
  const bag = await merakDataSource.cart.fetchCart().catch(ignore);
  checkPerson();
  if (bag?.guid === guid) runtime.setCart(bag);
}

/**
 * Informs the shop that the order will not be paid. The app does not wait for a reply, because the next attempt creates
 * a new order.
 */
export function reportFailedPayment({ bill, guid }: Purchase) {
  merakDataSource.cart.setPaymentStatus({ ...bill, guid, paymentStatus: 'Failed' }).catch(ignore);
}

/** Reports the provider's result to the shop. Resolves to the order, and rejects if nothing was paid. */
export async function confirmPayment(
  { bill, guid }: Purchase,
  reply: PaymentReply,
  order: PlacedOrder,
  record: PaymentRecord,
): Promise<PlacedOrder> {
  const { pspReference, resultCode } = reply;
  if (!isPaymentAccepted(reply)) {
    reportFailedPayment({ bill, guid });
    throw createAndLogVellsError({ devNote: resultCode, errorType: 'PaymentFailed' });
  }
  await record.update({ answer: { resultCode, pspReference } });
  await refreshStoredBag(guid);
  const outcome = { ...bill, guid, paymentStatus: shopStatuses[resultCode], pspReference };
  const reportPayment = () => merakDataSource.cart.setPaymentStatus(outcome);
  // The shop may refuse the report until the provider has informed it about the payment, so the report is sent again
  // after a pause. The order stays unpaid until the shop has accepted the report.
  await reportPayment()
    .catch(() => new Promise((resolve) => setTimeout(resolve, 1500)).then(reportPayment))
    .catch((error) => {
      throw createAndLogVellsError({ devNote: error.name, errorType: 'NetworkErrorNoReport' });
    });
  return { ...order, paymentResponse: resultCode };
}

/** Asks the shop to confirm a cash order, and resolves to the order. There is no bank that could confirm it. */
export async function confirmCashOrder({ bill, guid }: Purchase, order: PlacedOrder): Promise<PlacedOrder> {
  await merakDataSource.cart.setPaymentStatus({ ...bill, guid, paymentStatus: '' });
  return { ...order, paymentMethod: PaymentMode.cod };
}
