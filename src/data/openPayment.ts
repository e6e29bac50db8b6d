import { VellsClient } from '@/core/client';
import {
  createAndLogVellsError,
  isAnswerLost,
  isOwnChoice,
  type VellsErrorType,
  type VellsException,
} from '@/core/errors';
import { ignore } from '@/core/ignore';
import { onPersonChanged } from '@/core/person';
import {
  type Attempt,
  type BankAnswer,
  type BankPage,
  isPaying,
  type LedgerPage,
  openLedger,
  stopWaiting,
  whilePaying,
} from './ledger';

// How does a payment end? The word of the shop or of the bank counts as it stands: an order is shown, and a refusal clears
// the way for the next attempt. Where neither has said anything, since the answer got lost, the app was ended, or the
// shopper has closed the page of his bank, the payment is open. Then the app looks for the order at the next start, at each
// return, and before he pays again. If there is still none, he decides: he goes back to that page, or pays anew.

/** Gives the order; nothing where nobody can tell. Fails only where the payment was refused. */
export type Ask<Order> = (attempt: Attempt, page: LedgerPage) => Promise<Order | undefined>;

const ends: VellsErrorType[] = ['PaymentFailed', 'TransactionCancelled', 'OutOfStock'];
const isUnpaid = ({ errorType }: VellsException) => ends.includes(errorType);

/** Whoever tells the shop again what a bank has answered may only hear that it has listened before: nobody can tell then. */
export const unlessUnpaid = (failure: VellsException) => (isUnpaid(failure) ? Promise.reject(failure) : undefined);

const openPage = () => openLedger(VellsClient.getInstance());

/** Whose order this run has heard of, and is about to show. */
let heardOf: string | undefined;
onPersonChanged(() => {
  heardOf = undefined;
});

/** Should the app end before it shows the order, its next start does. */
async function orderIsMade(page: LedgerPage) {
  page.checkPerson();
  heardOf = (await page.read())?.guid;
  await page.add({ isOrdered: true, answer: undefined, said: undefined });
}

export async function orderIsTold(): Promise<void> {
  const page = await openPage();
  if ((await page.read())?.isOrdered) await page.clear();
}

async function settle<Order>(page: LedgerPage, ask: Ask<Order>): Promise<Order | undefined> {
  const attempt = await page.read();
  if (!attempt) return undefined;
  try {
    const order = await ask({ ...attempt, answer: attempt.answer ?? attempt.said }, page);
    if (order) await orderIsMade(page);
    return order;
  } catch (failure) {
    if (isAnswerLost(failure)) return undefined;
    if (!isOwnChoice(failure)) await page.clear();
    throw failure;
  }
}

/** A link has led him away from the page of his bank, which nobody closes then. */
const ledAway = Object.assign(new Error('Led away from the bank'), { code: 'cancel' });

/** Pays, and finds out what became of it where the answer got lost. Fails with the refusal, or with "PaymentUnsettled". */
export const payOnce = <Order>(
  attempt: Omit<Attempt, 'begun'>,
  pay: (page: LedgerPage) => Promise<Order>,
  ask: Ask<Order>,
): Promise<Order> =>
  whilePaying(async () => {
    const page = await openPage();
    await page.write({ ...attempt, begun: Date.now() });
    try {
      const order = await pay(page);
      await orderIsMade(page);
      return order;
    } catch (failure) {
      // Who looks next finds it out.
      if (isOwnChoice(failure) || failure === ledAway) throw failure;
      const { bankPage, answer } = (await page.read()) ?? attempt;
      const isLost = isAnswerLost(failure);
      // A bank's page outlives its visit, and what was paid there is not undone by a shop that does not listen.
      const isOpen = isLost || (bankPage && !(answer && isUnpaid(failure as VellsException)));
      // Shops take their time over an order, and go on with it when the connection ends.
      if (isLost) await new Promise((resolve) => setTimeout(resolve, 1500));
      // A bag that is gone may be this very order, as connections repeat requests by themselves.
      const isGone = (failure as VellsException).errorType === 'CartNotFound';
      const order = isOpen || isGone ? await settle(page, ask) : undefined;
      if (order) return order;
      if (!isOpen) await page.clear();
      throw isLost
        ? createAndLogVellsError({ devNote: (failure as Error).name, errorType: 'PaymentUnsettled' })
        : failure;
    }
  });

let leave: () => void = ignore;
/** Whoever presses a button is at no bank: this run waits for it no longer. */
export const leaveBank = () => leave();

/** Waits for what the shopper does at his bank. */
export async function atBank<Said>(visit: Promise<Said>): Promise<Said> {
  const away = new Promise<never>((_resolve, reject) => {
    leave = () => {
      stopWaiting();
      reject(ledAway);
    };
  });
  return Promise.race([visit, away]).finally(() => {
    leave = ignore;
  });
}

/** The same on a page that he can open again. Gives what is to be told to the shop. */
export async function visitBank(
  page: LedgerPage,
  bankPage: BankPage,
  visit: (page: BankPage) => Promise<BankAnswer>,
): Promise<BankAnswer> {
  await page.add({ bankPage, answer: undefined, said: undefined });
  const answer = { ...bankPage.known, ...(await atBank(visit(bankPage))) };
  await page.add({ answer });
  page.checkPerson();
  return answer;
}

/** Takes him back to the page that he has closed. */
export const goBack = <Order>(visit: (page: BankPage) => Promise<BankAnswer>, ask: Ask<Order>) =>
  whilePaying(async () => {
    const page = await openPage();
    const { bankPage } = (await page.read()) ?? {};
    const failure = bankPage && (await visitBank(page, bankPage, visit).then(ignore, (failure) => failure));
    return failure === ledAway ? undefined : settle(page, ask);
  });

/** Nobody waits longer before he may decide for himself. */
const inTime = <Result>(answer: Promise<Result>) =>
  new Promise<Result | undefined>((resolve, reject) => {
    const tooLate = setTimeout(resolve, 10_000, undefined);
    answer.then(resolve, reject).finally(() => clearTimeout(tooLate));
  });

/** Looks for the order. `said`: what a link has brought, which may be about another payment. */
export async function look<Order>(ask: Ask<Order>, said?: BankAnswer): Promise<Order | undefined> {
  const page = await openPage();
  const attempt = await page.read();
  if (!attempt || isPaying() || (attempt.isOrdered && attempt.guid === heardOf)) return undefined;
  if (said && attempt.bankPage) await page.add({ said: { ...attempt.bankPage.known, ...said } });
  return settle(page, (...asked) => inTime(ask(...asked)));
}

const day = 24 * 60 * 60_000;

/** What the shopper has to decide about before he pays again. */
export async function findOpenPayment(): Promise<Attempt | undefined> {
  const attempt = await (await openPage()).read();
  return attempt && !attempt.isOrdered && attempt.begun + day > Date.now() ? attempt : undefined;
}
