import { handleAdyenAction } from '@/commerce/adyen';
import { PaymentStatus } from '@/commerce/payment';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { merakDataSource } from '@/data';
import {
  type Attempt,
  type BankAnswer,
  type BankPage,
  type Bill,
  endOfPage,
  isLongAgo,
  type LedgerPage,
} from '@/data/ledger';
import type { PaymentOutcome } from '@/data/merak/checkout';
import { leadsBackByItself, type MerakPayment, merakReturnUrl } from '@/data/merak/payments';
import { isRefusal } from '@/data/placement';
import type { PaymentReply } from '@/records/india';
import type { Order } from '@/records/order';
import { trackPaymentRedirect, trackPaymentResult } from '../checkoutEvents';
import { visitBank } from './lastOrder';
import { cardPage, openPayPage } from './merakPayPage';

/** What the payment provider has to know, and the shop afterwards. */
export type PaymentRequest = MerakPayment & Bill;

/** An order that is to be paid, and the page on which the shopper's payments are written down. */
export type Purchase = { guid: string; bag: string; bill: Bill; page: LedgerPage };

export async function askBank({ returnUrl = '', ...action }: BankPage): Promise<BankAnswer> {
  const { url = '', type } = action;
  const paymentMethodType = String(action.paymentMethodType ?? '');
  if (leadsBackByItself(paymentMethodType)) return { redirectResult: await openPayPage({ url }, returnUrl) };
  if (paymentMethodType === 'scheme')
    return { redirectResult: await openPayPage({ html: cardPage(action) }, returnUrl) };
  const answer = await handleAdyenAction({ url, type, paymentMethodType, paymentData: '' });
  return { redirectResult: answer?.redirectResult ?? '' };
}

/** A link may bring the answer to another payment once more. That says nothing of this one. */
export const isAnswerTo = (bill: Bill | undefined, { merchantReference }: PaymentReply) =>
  !merchantReference || merchantReference === bill?.orderId;

/** Gives what the payment provider says. */
export async function payWithProvider(payment: PaymentRequest, { page, ...purchase }: Purchase): Promise<PaymentReply> {
  const { adyenOrderStatus, adyenPlaceOrder } = merakDataSource.adyen;
  const reply = await adyenPlaceOrder(payment);
  if (reply.resultCode !== 'RedirectShopper' || !reply.action) return reply;
  const bankPage = { ...reply.action, returnUrl: merakReturnUrl(payment.paymentType) };
  const attempt = { ...purchase, openUntil: endOfPage(), bankPage };
  const { redirectResult = '' } = await visitBank(page, attempt, () => askBank(bankPage)).catch((failure) => {
    trackPaymentRedirect(payment);
    throw failure;
  });
  trackPaymentRedirect({ redirectResult, ...payment });
  const status = await adyenOrderStatus(redirectResult);
  trackPaymentResult(status);
  if (!isAnswerTo(purchase.bill, status)) throw new Error('The answer to another payment');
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

type Paid = Pick<Order, 'paymentStatus'>;

export const isPaid = ({ paymentStatus }: Paid) => paymentStatus === 'Success' || paymentStatus === 'Pending';

/**
 * What the shop has heard from the payment provider. Where it does not say, the order stands and its payment is pending:
 * paying again might cost the shopper twice.
 */
export function replyOf({ paymentStatus = 'Pending' }: Paid): PaymentReply {
  if (!isPaid({ paymentStatus })) return { resultCode: 'Cancelled' };
  return { resultCode: paymentStatus === 'Success' ? PaymentStatus.authorised : PaymentStatus.pending };
}

const statusOf = (reply: PaymentReply): Order['paymentStatus'] => {
  if (!isAccepted(reply)) return 'Failed';
  return reply.resultCode === PaymentStatus.authorised ? 'Success' : 'Pending';
};

/** The shop may be told twice, and may not have heard from the payment provider at first. */
async function tellShop(outcome: PaymentOutcome) {
  const checkPerson = endWithPerson();
  const report = () => merakDataSource.cart.setPaymentStatus(outcome);
  await report().catch(async (error: VellsException) => {
    // The order is none of the person's who is there now.
    if (error.errorType === 'UserCancelledLogin') throw error;
    if (isRefusal(error)) await new Promise((resolve) => setTimeout(resolve, 1500));
    checkPerson();
    return report();
  });
}

/**
 * The shop closes the bag with its order. What another phone has put in meanwhile can only go into the next one if it is
 * known by then. Tells whether the bag has gone.
 */
async function lookIntoBag(guid: string): Promise<boolean> {
  const checkPerson = endWithPerson();
  const bag = await merakDataSource.cart.fetchCart().catch(ignore);
  checkPerson();
  if (bag?.guid === guid) runtime.keepCart(bag);
  return bag !== undefined && bag.guid !== guid;
}

type Paying = Pick<Purchase, 'guid' | 'bill'> & Pick<Attempt, 'unheardUntil'>;

/**
 * The shop may know better already, and refuse to listen. Where it keeps the bag it gets time to listen after all: the
 * parcel would never come, and the bag be paid again. But nobody is kept from buying for ever.
 */
async function needNotHear(error: VellsException, { guid, unheardUntil = 0 }: Paying): Promise<boolean> {
  if (isRefusal(error)) return unheardUntil < Date.now() || lookIntoBag(guid);
  return (error.responseStatus ?? 0) >= 500 && unheardUntil > 0 && isLongAgo(unheardUntil);
}

/** Only what is paid has to be heard: the shop keeps the bag until then. */
export async function reportReply(paying: Paying, reply: PaymentReply): Promise<void> {
  const { guid, bill } = paying;
  if (isAccepted(reply)) await lookIntoBag(guid);
  const pspReference = isAccepted(reply) ? reply.pspReference : undefined;
  const outcome = { ...bill, guid, paymentStatus: statusOf(reply), pspReference };
  await tellShop(outcome).catch(async (error: VellsException) => {
    if (isAccepted(reply) && !(await needNotHear(error, paying))) throw error;
  });
}

/** Nobody can pay the order from now on. Where he has paid already, the shop refuses to listen. */
export const giveUp = ({ guid, bill }: Pick<Purchase, 'guid' | 'bill'>) =>
  tellShop({ ...bill, guid, paymentStatus: 'Failed' }).catch((error: VellsException) => {
    if (!isRefusal(error)) throw error;
  });

/** Only the shop itself can say that a courier will take the money, so this fails where it has not agreed. */
export const agreeOnCash = ({ guid, bill }: Purchase) => tellShop({ ...bill, guid, paymentStatus: '' });
