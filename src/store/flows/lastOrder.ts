import pick from 'lodash/pick';
import sumBy from 'lodash/sumBy';
import { getAdyenReturnUrl, readRedirectResult } from '@/commerce/adyen';
import { getEntryKey } from '@/commerce/entries';
import { removeReservedItemsFromStorage } from '@/commerce/reservations';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { singleFlight } from '@/core/waiting';
import { forgetOrderedCart } from '@/data/cart';
import { type FindPaidOrder, findLastOrder, reopenBankPage } from '@/data/openPayment';
import {
  type BankAnswer,
  type BankPage,
  getOpenPaymentRecord,
  isPaymentRunning,
  type PaymentAttempt,
} from '@/data/paymentRecord';
import { findPaidOrder } from '@/data/placedOrders';
import { env } from '@/env';
import { links } from '@/platform/links';
import type { PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { getBagFingerprint } from './bagComparison';
import { addCartItemChainActionCreator, toNewEntry } from './cart';

/**
 * The shop closes the bag when it places the order. Products that were added during the payment go into the next bag.
 */
async function moveUnorderedEntriesToNextBag(
  dispatch: Dispatch,
  { entries = [] }: CartData,
  { entries: ordered = [] }: PlacedOrder,
) {
  // Without the order's entries, the app cannot know which products were not ordered.
  if (!ordered.length) return;
  const checkPerson = createPersonGuard();
  for (const entry of entries) {
    checkPerson();
    const inOrder = sumBy(ordered, (line) => (getEntryKey(line) === getEntryKey(entry) ? line.quantity : 0));
    const rest = { ...toNewEntry(entry), quantity: entry.quantity - inOrder };
    if (!entry.freeGift && rest.quantity > 0) await addCartItemChainActionCreator(dispatch, rest).catch(ignore);
  }
}

/** Empties the bag after an order, so that it cannot be ordered again. */
export async function clearOrderedBag(
  dispatch: Dispatch,
  { guid, bag }: Pick<PaymentAttempt, 'guid' | 'bag'>,
  order: PlacedOrder,
) {
  await removeReservedItemsFromStorage();
  // Otherwise the next reservation would cancel the reservation of this order.
  cartActionCreators.setReservationDetails(dispatch, undefined);
  await forgetOrderedCart(VellsClient.getInstance(), guid);
  const { data } = getState().cart;
  if (data.guid !== guid) return;
  cartActionCreators.init(dispatch);
  // Runs in the background, because the shopper need not wait for it.
  if (bag && bag !== getBagFingerprint(data)) moveUnorderedEntriesToNextBag(dispatch, data, order).catch(ignore);
}

/** Looks for the order of the last payment. If there is one, empties the bag and resolves to the order. */
async function findOrderAndClearBag(dispatch: Dispatch, find: () => Promise<PlacedOrder | undefined>) {
  const attempt = await (await getOpenPaymentRecord(VellsClient.getInstance())).read();
  const order = await find();
  if (order && attempt) await clearOrderedBag(dispatch, attempt, order);
  return order;
}

const bankParameters = ['redirectResult', 'payload', 'PaRes', 'MD', 'threeds2.fingerprint', 'threeds2.challengeResult'];

/** Picks the bank's answer from the parameters of a link. */
export const pickBankAnswer = (parameters: object) => pick(parameters, bankParameters) as BankAnswer;

/** India's payment pages return to the app through these links. */
const isIndianPaymentLink = (link: string) => link.startsWith(`${env.app.urlScheme}://?`);
const isBankLink = (link: string) => link.startsWith(getAdyenReturnUrl()) || isIndianPaymentLink(link);

/** The last link from a bank, until the app has used the bank's answer in this link. */
let unreadBankLink: string | undefined;
let isLaunchLinkRead = false;

/**
 * Returns true if the link comes from a bank. The app then uses the bank's answer in this link when it next looks for
 * the last order.
 */
export function keepBankLink(link: string): boolean {
  if (!isBankLink(link)) return false;
  // A payment that is running receives the link itself, so the link is not kept.
  if (!isPaymentRunning()) unreadBankLink = link;
  return true;
}

/**
 * Resolves to the bank's answer in the last link. Each answer is returned only once, because it belongs to a single
 * payment.
 */
async function readLinkFromBank(): Promise<BankAnswer | undefined> {
  const start = isLaunchLinkRead ? undefined : await links.initial();
  isLaunchLinkRead = true;
  const link = unreadBankLink ?? start ?? '';
  unreadBankLink = undefined;
  const answer = isIndianPaymentLink(link)
    ? { redirectResult: readRedirectResult(link) }
    : // Banks send "+" unencoded in their codes. It is encoded here, because `URLSearchParams` would turn it into a
      // space.
      pickBankAnswer(Object.fromEntries(new URLSearchParams(link.split('?')[1]?.replaceAll('+', '%2B'))));
  return isBankLink(link) && Object.keys(answer).length ? answer : undefined;
}

/**
 * Creates a flow that looks for the order of the last payment. The flow resolves to the order if the shopper has not
 * seen it yet, and to `undefined` if there is none. It rejects if the payment was refused.
 */
export const createSettlePaymentFlow = (findOrder: FindPaidOrder<PlacedOrder>) => async (dispatch: Dispatch) => {
  const linkAnswer = await readLinkFromBank();
  return findOrderAndClearBag(dispatch, () => findLastOrder(findOrder, linkAnswer));
};

/** Creates a flow that opens the bank's page again after the shopper has closed it, and then looks for the order. */
export const createReturnToBankFlow = (
  visit: (page: BankPage) => Promise<BankAnswer>,
  findOrder: FindPaidOrder<PlacedOrder>,
) => singleFlight((dispatch: Dispatch) => findOrderAndClearBag(dispatch, () => reopenBankPage(visit, findOrder)));

export const settlePaymentChainActionCreator = createSettlePaymentFlow(findPaidOrder);

/**
 * Creates a flow that forgets the open payment, so that the shopper can pay again. `giveUp` can report to the shop that
 * the old payment has failed.
 */
export const createForgetPaymentFlow =
  (giveUp: (attempt: PaymentAttempt) => void = ignore) =>
  async (_dispatch: Dispatch): Promise<void> => {
    const record = await getOpenPaymentRecord(VellsClient.getInstance());
    const attempt = await record.read();
    if (attempt) giveUp(attempt);
    await record.clear();
  };

export const forgetPaymentChainActionCreator = createForgetPaymentFlow();
