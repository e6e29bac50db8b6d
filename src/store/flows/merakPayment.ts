import { createAdyenError, handleAdyenAction } from '@/commerce/adyen';
import { PaymentStatus } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { merakDataSource } from '@/data';
import type { PaymentOutcome } from '@/data/merak/checkout';
import { leadsBackByItself, type MerakPayment, merakReturnUrl } from '@/data/merak/payments';
import { mayHaveOrdered, readPlacedOrder } from '@/data/placement';
import type { PaymentRedirect, PaymentReply } from '@/records/india';
import type { Order } from '@/records/order';
import { trackPaymentRedirect, trackPaymentResult } from '../checkoutEvents';
import { cardPage, openPayPage } from './merakPayPage';

/** The order itself, and what the payment provider has to know of it. */
export type PaymentRequest = MerakPayment & Omit<PaymentOutcome, 'pspReference' | 'paymentStatus'>;

async function askBank(action: PaymentRedirect, { paymentType }: PaymentRequest): Promise<string> {
  const { url = '', paymentMethodType = '', type } = action;
  const returnUrl = merakReturnUrl(paymentType);
  if (leadsBackByItself(paymentMethodType)) return openPayPage({ url }, returnUrl);
  if (paymentMethodType === 'scheme') return openPayPage({ html: cardPage(action) }, returnUrl);
  const answer = await handleAdyenAction({ url, type, paymentMethodType, paymentData: '' });
  return answer?.redirectResult ?? '';
}

async function pay(payment: PaymentRequest): Promise<PaymentReply> {
  const { adyenOrderStatus, adyenPlaceOrder } = merakDataSource.adyen;
  const reply = await adyenPlaceOrder(payment);
  if (reply.resultCode !== 'RedirectShopper' || !reply.action) return reply;
  const redirectResult = await askBank(reply.action, payment).catch((failure) => {
    trackPaymentRedirect(payment);
    throw failure;
  });
  trackPaymentRedirect({ redirectResult, ...payment });
  const status = await adyenOrderStatus(redirectResult);
  trackPaymentResult(status);
  return status;
}

const cancelled: PaymentReply = { resultCode: 'Cancelled' };

type Paid = Pick<Order, 'paymentStatus'>;

export const isPaid = ({ paymentStatus }: Paid) => paymentStatus === 'Success' || paymentStatus === 'Pending';

/**
 * What the shop has heard from the payment provider. Where it does not say, the order stands and its payment is pending:
 * paying again might cost the shopper twice.
 */
export function replyOf({ paymentStatus = 'Pending' }: Paid): PaymentReply {
  if (!isPaid({ paymentStatus })) return cancelled;
  return { resultCode: paymentStatus === 'Success' ? PaymentStatus.authorised : PaymentStatus.pending };
}

const readOrder = ({ orderNumber }: PaymentRequest) => readPlacedOrder(VellsClient.getInstance(), orderNumber);

export const lookUpPayment = async (payment: PaymentRequest) => replyOf(await readOrder(payment));

/** A page can be closed with the money already gone. */
async function turnedBack(payment: PaymentRequest): Promise<PaymentReply | undefined> {
  const order = await readOrder(payment).catch(() => undefined);
  return order && isPaid(order) ? replyOf(order) : undefined;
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

/** Nothing when the shopper has turned back. Fails only where nobody can tell whether the money is gone. */
export async function payWithProvider(payment: PaymentRequest): Promise<PaymentReply | undefined> {
  try {
    return await pay(payment);
  } catch (failure) {
    const error = createAdyenError(failure);
    if (error.errorType === 'UserCancelledLogin') throw error;
    if (error.errorType === 'TransactionCancelled') return turnedBack(payment);
    return mayHaveOrdered(error) ? lookUpPayment(payment) : cancelled;
  }
}

const statusOf = (reply?: PaymentReply): Order['paymentStatus'] => {
  if (!reply || !isAccepted(reply)) return 'Failed';
  return reply.resultCode === PaymentStatus.authorised ? 'Success' : 'Pending';
};

/** The shop may be told twice. */
async function tellShop(order: Omit<PaymentOutcome, 'pspReference'>, pspReference?: string) {
  const { guid, amount, orderId, paymentMethod, paymentStatus, payment_instrument_id } = order;
  const outcome = { guid, amount, orderId, paymentMethod, paymentStatus, payment_instrument_id, pspReference };
  const report = () => merakDataSource.cart.setPaymentStatus(outcome);
  await report().catch((error: VellsException) => {
    // The order is none of the person's who is there now.
    if (error.errorType === 'UserCancelledLogin') throw error;
    return report();
  });
}

/** Never fails: an order that exists is not ordered again because the shop could not be told of its payment. */
export const reportReply = (payment: PaymentRequest, reply?: PaymentReply) =>
  tellShop(
    { ...payment, paymentStatus: statusOf(reply) },
    reply && isAccepted(reply) ? reply.pspReference : undefined,
  ).catch(() => {});

/** Only the shop itself can say that a courier will take the money, so this fails where it has not agreed. */
export const agreeOnCash = (payment: PaymentRequest) => tellShop({ ...payment, paymentStatus: '' });
