import { handleAdyenAction } from '@/commerce/adyen';
import { PaymentMode, PaymentStatus } from '@/commerce/payment';
import { createAndLogVellsError, isOwnChoice } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { merakDataSource } from '@/data';
import type { Attempt, BankAnswer, BankPage, Bill, LedgerPage } from '@/data/ledger';
import { leadsBackByItself, type MerakPayment, merakReturnUrl } from '@/data/merak/payments';
import { noPage, visitBank } from '@/data/openPayment';
import type { PaymentReply } from '@/records/india';
import type { PlacedOrder } from '@/records/order';
import { trackPaymentRedirect, trackPaymentResult } from '../checkoutEvents';
import { cardPage, openPayPage } from './merakPayPage';

/** What the payment provider has to know, and the shop afterwards. */
export type PaymentRequest = MerakPayment & Bill;

export async function askBank({ returnUrl = '', ...action }: BankPage): Promise<BankAnswer> {
  const { url = '', type } = action;
  const paymentMethodType = String(action.paymentMethodType ?? '');
  if (leadsBackByItself(paymentMethodType)) return { redirectResult: await openPayPage({ url }, returnUrl) };
  if (paymentMethodType === 'scheme')
    return { redirectResult: await openPayPage({ html: cardPage(action) }, returnUrl) };
  const answer = await handleAdyenAction({ url, type, paymentMethodType, paymentData: '' });
  return { redirectResult: answer?.redirectResult ?? '' };
}

/** What the provider makes of the bank's answer. */
export async function readReply(answer: BankAnswer, { orderId }: Bill): Promise<PaymentReply> {
  const { pspReference, redirectResult = '', resultCode } = answer;
  if (resultCode) return { pspReference, resultCode };
  const reply = await merakDataSource.adyen.adyenOrderStatus(redirectResult);
  // A link may bring the answer to another payment once more. That says nothing of this one.
  if (reply.merchantReference && reply.merchantReference !== orderId)
    throw createAndLogVellsError({ devNote: 'The answer to another payment', errorType: 'NetworkErrorNoReport' });
  return reply;
}

/** Gives what the payment provider says. */
export async function payWithProvider(payment: PaymentRequest, guid: string, page: LedgerPage): Promise<PaymentReply> {
  const reply = await merakDataSource.adyen.adyenPlaceOrder(payment).catch((failure) => {
    // Only a card can be charged before any page has opened. And whoever has taken the phone over has no such order.
    if (payment.card || isOwnChoice(failure)) throw failure;
    giveUp({ bill: payment, guid });
    return noPage(failure);
  });
  if (reply.resultCode !== 'RedirectShopper' || !reply.action) return reply;
  const bankPage = { ...reply.action, returnUrl: merakReturnUrl(payment.paymentType) };
  const answer = await visitBank(page, bankPage, askBank).catch((failure) => {
    trackPaymentRedirect(payment);
    throw failure;
  });
  trackPaymentRedirect({ redirectResult: answer.redirectResult, ...payment });
  const status = await readReply(answer, payment);
  trackPaymentResult(status);
  return status;
}

const accepted = [
  PaymentStatus.authorised,
  PaymentStatus.pending,
  PaymentStatus.received,
  PaymentStatus.presentToShopper,
];

/** The provider writes its codes with a capital letter or without one. */
export const isAccepted = ({ resultCode, refusalReason }: PaymentReply) =>
  !refusalReason && accepted.some((code) => code.toLowerCase() === resultCode.toLowerCase());

/** The shop has no word for the others. */
const statuses: Partial<Record<string, 'Success' | 'Pending'>> = {
  [PaymentStatus.authorised]: 'Success',
  [PaymentStatus.pending]: 'Pending',
};

type Purchase = Pick<Attempt, 'guid'> & { bill: Bill };

/** The shop closes the bag with its order. What another phone has put in can only go into the next one if it is known. */
async function lookIntoBag(guid: string) {
  const checkPerson = endWithPerson();
  const bag = await merakDataSource.cart.fetchCart().catch(ignore);
  checkPerson();
  if (bag?.guid === guid) runtime.keepCart(bag);
}

/** Nobody pays this order any more. Nobody waits for it either: the next attempt makes another one. */
export function giveUp({ bill, guid }: Purchase) {
  merakDataSource.cart.setPaymentStatus({ ...bill, guid, paymentStatus: 'Failed' }).catch(ignore);
}

/** Tells the shop what the provider says. Gives the order, and fails where nothing was paid. */
export async function report(
  { bill, guid }: Purchase,
  reply: PaymentReply,
  order: PlacedOrder,
  page: LedgerPage,
): Promise<PlacedOrder> {
  const { pspReference, resultCode } = reply;
  if (!isAccepted(reply)) {
    giveUp({ bill, guid });
    throw createAndLogVellsError({ devNote: resultCode, errorType: 'PaymentFailed' });
  }
  await page.add({ answer: { resultCode, pspReference } });
  await lookIntoBag(guid);
  const outcome = { ...bill, guid, paymentStatus: statuses[resultCode], pspReference };
  const tell = () => merakDataSource.cart.setPaymentStatus(outcome);
  // It may hear from the provider a little later. Nothing is ordered before it has listened.
  await tell()
    .catch(() => new Promise((resolve) => setTimeout(resolve, 1500)).then(tell))
    .catch((error) => {
      throw createAndLogVellsError({ devNote: error.name, errorType: 'NetworkErrorNoReport' });
    });
  return { ...order, paymentResponse: resultCode };
}

/** Only the shop itself can say that a courier will take the money. */
export async function agreeOnCash({ bill, guid }: Purchase, order: PlacedOrder): Promise<PlacedOrder> {
  await merakDataSource.cart.setPaymentStatus({ ...bill, guid, paymentStatus: '' });
  return { ...order, paymentMethod: PaymentMode.cod };
}
