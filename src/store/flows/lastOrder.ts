import omit from 'lodash/omit';
import pick from 'lodash/pick';
import sumBy from 'lodash/sumBy';
import { adyenReturnUrl, hasTurnedBack } from '@/commerce/adyen';
import { nameOfEntry } from '@/commerce/entries';
import { removeReservedItemsFromStorage } from '@/commerce/reservations';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError, type VellsErrorType, VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { onlyOnce } from '@/core/waiting';
import { vellsDataSource, vkaDataSource } from '@/data';
import { leaveCart, readBag } from '@/data/cart';
import {
  type Attempt,
  atWork,
  type BankAnswer,
  type BankPage,
  isAboutToShow,
  isLongAgo,
  isPaying,
  isStillAwaited,
  type LedgerPage,
  mayStillPay,
  openLedger,
  orderIsMade,
  stopWaiting,
  whilePaying,
  withAnswer,
  withoutAnswer,
} from '@/data/ledger';
import { findOrder, findOrderBeforeRefusal, isLeftAtWork, isRefusal, stillUnsettled } from '@/data/placement';
import { env } from '@/env';
import { links } from '@/platform/links';
import type { PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { addCartItemChainActionCreator, asNew } from './cart';
import { printOf } from './shownBag';

/** How an order has ended: with itself, or in words. Nothing where the bag is simply as it was. */
export type End = { order: PlacedOrder } | { refusal: string } | undefined;

/** Asks the shop, or tells it again what the bank has answered. Fails where nobody can tell. */
type Ask = (attempt: Attempt, page: LedgerPage) => Promise<End>;

/** The shop closes the bag with its order. What was put in after the shopper had gone to pay goes into the next one. */
async function keepRest(dispatch: Dispatch, { entries = [] }: CartData, { entries: ordered = [] }: PlacedOrder) {
  // An order whose lines are unknown says of nothing that it was left over.
  if (!ordered.length) return;
  const checkPerson = endWithPerson();
  for (const entry of entries) {
    checkPerson();
    const inOrder = sumBy(ordered, (line) => (nameOfEntry(line) === nameOfEntry(entry) ? line.quantity : 0));
    const rest = { ...asNew(entry), quantity: entry.quantity - inOrder };
    if (!entry.freeGift && rest.quantity > 0) await addCartItemChainActionCreator(dispatch, rest).catch(ignore);
  }
}

/** What was ordered must not be there to be ordered again. */
async function leaveBag(dispatch: Dispatch, { guid, bag }: Pick<Attempt, 'guid' | 'bag'>, order: PlacedOrder) {
  await removeReservedItemsFromStorage().catch(ignore);
  await leaveCart(VellsClient.getInstance(), guid);
  const { data } = getState().cart;
  if (data.guid !== guid) return;
  cartActionCreators.init(dispatch);
  // The shopper need not wait for it.
  if (bag && bag !== printOf(data)) keepRest(dispatch, data, order).catch(ignore);
}

export async function writeEnd(
  dispatch: Dispatch,
  page: LedgerPage,
  attempt: Pick<Attempt, 'guid' | 'bill' | 'bag'>,
  end: End,
): Promise<End> {
  if (end && 'order' in end) {
    await orderIsMade(page, attempt);
    await leaveBag(dispatch, attempt, end.order);
  } else await page.clear();
  return end;
}

/**
 * Nobody waits for ever for a shop that breaks down whenever it is asked for his order: after a day he may buy again.
 * What a bank has said that it has taken has to be heard, however long that takes. Notes since when the shop breaks down.
 */
async function isHopeless(page: LedgerPage, { responseStatus = 0 }: VellsException) {
  const attempt = await page.read();
  if (!attempt || responseStatus < 500 || attempt.step === 'answered') return false;
  const { brokenSince = Date.now() } = attempt;
  await page.write({ ...attempt, brokenSince });
  return isLongAgo(brokenSince);
}

/** Finds out how the attempt on this page has ended. Fails as long as nobody can tell. */
async function settle(dispatch: Dispatch, page: LedgerPage, ask: Ask): Promise<End> {
  const attempt = await page.read();
  if (!attempt) return undefined;
  page.checkPerson();
  try {
    const end = await ask(attempt, page);
    page.checkPerson();
    return await writeEnd(dispatch, page, attempt, end);
  } catch (error) {
    // What is ordered keeps nobody from ordering more. It is told another time.
    if (attempt.step === 'ordered') return undefined;
    if (await isHopeless(page, error as VellsException)) return writeEnd(dispatch, page, attempt, undefined);
    throw stillUnsettled(error as VellsException);
  }
}

/** These say that no order will come of the payment. Other refusals only say that the shop has not listened. */
const ends: VellsErrorType[] = ['PaymentFailed', 'TransactionCancelled', 'OutOfStock'];
export const isUnpaid = ({ errorType }: VellsException) => ends.includes(errorType);

/** Nobody has paid yet, and he still may, or the shop is still at work on it. */
export const stillOpen = ({ bankPage }: Attempt) =>
  createAndLogVellsError({ devNote: 'Still open', errorType: bankPage ? 'PaymentOpen' : 'PaymentUnsettled' });

/** A link has led the shopper away from his bank's page, which nobody closes then. Whoever looks next asks the shop. */
const ledAway = Object.assign(new Error('Led away from the bank'), { code: 'cancel' });

/**
 * Whoever is back from the bank without an answer may have paid there, or pay later: a closed page is no refusal. Where
 * nothing has outlived his visit, only the shop can tell from now on.
 */
export async function settleAfterFailure(
  failure: unknown,
  dispatch: Dispatch,
  page: LedgerPage,
  ask: Ask,
): Promise<End> {
  if (failure === ledAway) return undefined;
  const attempt = await page.read();
  if (attempt?.step === 'begun' || (attempt?.step === 'atTheBank' && !mayStillPay(attempt)))
    await page.write(isLeftAtWork(failure) ? atWork(attempt) : withoutAnswer(attempt));
  return settle(dispatch, page, ask).catch((error: VellsException) => {
    // He knows that he has left it, and hears of it when he pays again.
    if (error.errorType === 'PaymentOpen' && hasTurnedBack(failure)) return undefined;
    throw error;
  });
}

/** After a refusal. What was sent twice by the connection itself may have ordered the first time. */
async function orderBeforeRefusal(dispatch: Dispatch, page: LedgerPage): Promise<End> {
  const attempt = await page.read();
  if (!attempt) return undefined;
  const order = await findOrderBeforeRefusal(VellsClient.getInstance(), attempt.guid);
  return writeEnd(dispatch, page, attempt, order && { order });
}

/** After a payment has failed: the order that came of it all the same. Fails as long as nobody can tell. */
export async function orderAfter(
  failure: unknown,
  dispatch: Dispatch,
  page: LedgerPage,
  ask: Ask,
): Promise<PlacedOrder | undefined> {
  // Only the shop and the bank can say no, in words. A page that was closed cannot, nor a phone's own module.
  const isInWords = failure instanceof VellsException && isRefusal(failure) && failure.errorType !== 'CartNotFound';
  const hasRefused = isInWords && (isUnpaid(failure) || (await page.read())?.step === 'begun');
  const end = hasRefused
    ? await orderBeforeRefusal(dispatch, page)
    : await settleAfterFailure(failure, dispatch, page, ask);
  return end && 'order' in end ? end.order : undefined;
}

const bankWords = ['redirectResult', 'payload', 'PaRes', 'MD', 'threeds2.fingerprint', 'threeds2.challengeResult'];

/** What a bank has said, without what else came with it. */
export const wordsOf = (said: object) => pick(said, bankWords) as BankAnswer;

let leave: () => void = ignore;

/** Whoever presses a button is at no bank: this run waits for it no longer, and asks the shop. */
export const leaveBank = () => leave();

/** Takes the shopper to his bank. Where he closes its page, or the app ends meanwhile, the ledger knows the way back. */
export async function visitBank(
  page: LedgerPage,
  attempt: Omit<Attempt, 'step'>,
  visit: () => Promise<BankAnswer>,
): Promise<BankAnswer> {
  const begun = { ...attempt, bag: attempt.bag ?? printOf(getState().cart.data) };
  await page.write({ ...begun, step: 'atTheBank' });
  const away = new Promise<never>((_resolve, reject) => {
    leave = () => {
      stopWaiting();
      reject(ledAway);
    };
  });
  const said = await Promise.race([visit(), away]).finally(() => {
    leave = ignore;
  });
  const answered = withAnswer(begun, said);
  await page.write({ ...answered, step: 'answered' });
  page.checkPerson();
  return answered.answer;
}

/** Takes the shopper back to the page that he has closed. He pays there, or the bank says that he has not. */
export const returnsBy = (visit: (page: BankPage) => Promise<BankAnswer>, ask: Ask) =>
  onlyOnce((dispatch: Dispatch) =>
    whilePaying(async (): Promise<End> => {
      const page = await openLedger(VellsClient.getInstance());
      const attempt = await page.read();
      const { bankPage } = attempt ?? {};
      if (!attempt || !bankPage) return undefined;
      try {
        // What a link has said meanwhile may be anybody's word.
        await visitBank(page, { ...attempt, answer: omit(attempt.answer, bankWords) }, () => visit(bankPage));
      } catch (failure) {
        return settleAfterFailure(failure, dispatch, page, ask);
      }
      return settle(dispatch, page, ask);
    }),
  );

/** Whether the payment that is still open is for what the shopper wants to buy now. Else he has to cancel it first. */
export async function isOpenForBag(): Promise<boolean> {
  const page = await openLedger(VellsClient.getInstance());
  const attempt = await page.read();
  const bag = await vellsDataSource.cart.fetchCart();
  // A guest who signs in leaves his bag behind as long as it may become an order.
  if (!bag || bag.guid !== attempt?.guid) return !bag?.entries.length;
  return printOf(bag) === attempt.bag;
}

const isBankLink = (link: string) => [adyenReturnUrl(), `${env.app.urlScheme}://?`].some((url) => link.startsWith(url));

/** The link that has come last, if nobody has read it yet. First that is the one that has started the app. */
let unread: string | undefined;
let isStartOver = false;

/** True where the link comes from a bank, and the next look at the last order will read it. */
export function keepBankLink(link: string): boolean {
  if (!isBankLink(link)) return false;
  // Who waits for it has it already.
  if (!isPaying()) unread = link;
  return true;
}

/** It is no answer to any later payment. */
async function answerInLink(): Promise<BankAnswer | undefined> {
  const start = isStartOver ? undefined : await links.initial();
  isStartOver = true;
  const link = unread ?? start ?? '';
  unread = undefined;
  const answer = wordsOf(Object.fromEntries(new URLSearchParams(link.split('?')[1])));
  return isBankLink(link) && Object.keys(answer).length ? answer : undefined;
}

/**
 * How the shopper's last order has ended, if he has not been told of it yet: its answer may have been lost, or the phone
 * may have ended the app over it. Fails as long as nobody can tell. What this run of the app is busy with is left alone.
 */
export const settlesBy =
  (ask: Ask) =>
  async (dispatch: Dispatch): Promise<End> => {
    const said = await answerInLink();
    const page = await openLedger(VellsClient.getInstance());
    const attempt = await page.read();
    if (said && attempt?.step === 'atTheBank') await page.write(withAnswer(attempt, said));
    if (!attempt || isPaying() || isAboutToShow(attempt)) return undefined;
    return settle(dispatch, page, ask);
  };

/** The order that the bag has become, where it takes no more than a request. */
export async function askForOrder({ guid }: Pick<Attempt, 'guid'>) {
  const order = await findOrder(VellsClient.getInstance(), guid);
  return order && { order };
}

/** Once, while the shopper waits to hear of it, and as long as he wants to buy just that. Else the money is set free by itself. */
async function orderHeld(attempt: Attempt) {
  if (!attempt.held || !isStillAwaited(attempt)) return undefined;
  const bag = await readBag(VellsClient.getInstance());
  if (bag.guid !== attempt.guid || printOf(bag) !== attempt.bag) return undefined;
  return vkaDataSource.cart.applePayPlaceOrder(attempt.held).then(
    (order) => ({ order }),
    (error: VellsException) => {
      if (error.errorType === 'PaymentUnsettled' || error.errorType === 'UserCancelledLogin') throw error;
      return undefined;
    },
  );
}

export const settlePaymentChainActionCreator = settlesBy(async (attempt) => {
  const end = await askForOrder(attempt);
  if (!end && mayStillPay(attempt)) throw stillOpen(attempt);
  return end ?? orderHeld(attempt);
});
