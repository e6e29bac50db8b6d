import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import {
  createAndLogVellsError,
  isAnswerLost,
  isUserCancelled,
  type VellsErrorType,
  type VellsException,
} from '@/core/errors';
import { ignore } from '@/core/ignore';
import { singleFlight } from '@/core/waiting';
import { events } from '@/platform/events';
import {
  type Attempt,
  type BankAnswer,
  type BankPage,
  forgetRunningPayments,
  isPaying,
  openPaymentRecord,
  type PaymentRecord,
  whilePaying,
} from './paymentRecord';

// How a payment ends: the answer of the shop or the bank is final. An order is shown, and a refusal clears the way for
// the next attempt. If neither has answered, because the answer was lost, the app was closed, or the shopper closed the
// bank's page, the payment is open. The app then looks for the order: at once, at the next start, whenever the shopper
// returns to the app, and before the next payment. If there is still no order, the shopper decides: back to the bank's
// page, or a new payment. Nothing else keeps the shopper from paying.

/**
 * Asks the shop for the order. Resolves to `undefined` if the outcome is unknown, and rejects only if the payment was
 * refused.
 */
export type FindPaidOrder<Order> = (attempt: Attempt, page: PaymentRecord) => Promise<Order | undefined>;

const refusals: VellsErrorType[] = ['PaymentFailed', 'TransactionCancelled', 'OutOfStock'];
const isUnpaid = ({ errorType }: VellsException) => refusals.includes(errorType);

/**
 * For a bank's answer that is sent to the shop again: the shop may refuse it only because it is a repetition. So the
 * outcome is unknown unless the shop says that nothing was paid.
 */
export const rethrowIfUnpaid = (failure: VellsException) => (isUnpaid(failure) ? Promise.reject(failure) : undefined);

/** Without a payment page the shopper cannot have paid, so a lost answer counts as a refused payment. */
export function rethrowAsUnpaid(failure: VellsException): never {
  const { name: devNote, uiMessage: uiMessageOverwrite } = failure;
  throw isAnswerLost(failure)
    ? createAndLogVellsError({ devNote, errorType: 'PaymentFailed', uiMessageOverwrite })
    : failure;
}

/**
 * Cash on delivery involves no bank. The bag stays until the shop has placed the order, so trying again cannot order
 * twice.
 */
const isCash = ({ bill }: Pick<Attempt, 'bill'>) => bill?.paymentMethod === PaymentMode.cod;

const openPage = () => openPaymentRecord(VellsClient.getInstance());

/** Stops waiting after 10 seconds, so that the shopper can decide what to do. */
export const waitTenSeconds = <Answer>(answer: Promise<Answer>): Promise<Answer | undefined> =>
  new Promise((resolve, reject) => {
    const tooLate = setTimeout(resolve, 10_000, undefined);
    answer.then(resolve, reject).finally(() => clearTimeout(tooLate));
  });
const inTime =
  <Order>(ask: FindPaidOrder<Order>): FindPaidOrder<Order> =>
  (...asked) =>
    waitTenSeconds(ask(...asked));

async function settle<Order>(page: PaymentRecord, ask: FindPaidOrder<Order>): Promise<Order | undefined> {
  const attempt = await page.read();
  if (!attempt) return undefined;
  try {
    const order = await ask({ ...attempt, answer: attempt.answer ?? attempt.said }, page);
    if (order) await page.finish();
    return order;
  } catch (failure) {
    if (isAnswerLost(failure)) return undefined;
    if (!isUserCancelled(failure)) await page.clear();
    throw failure;
  }
}

/** The shopper pressed a button in the app while the bank's page was still open. */
const leftBank = Object.assign(new Error('The bank was left'), { code: 'cancel' });

/**
 * Pays, and looks for the order if the answer is lost. Rejects with the refusal, or with "PaymentUnsettled" if the
 * outcome is unknown.
 */
export const payOnce = <Order>(
  attempt: Omit<Attempt, 'begun'>,
  pay: (page: PaymentRecord) => Promise<Order>,
  ask: FindPaidOrder<Order>,
): Promise<Order> =>
  whilePaying(async () => {
    const page = await openPage();
    await page.write({ ...attempt, begun: Date.now() });
    try {
      const order = await pay(page);
      await page.finish();
      return order;
    } catch (failure) {
      // Another person uses the app, or the shopper left the bank's page: `findLastOrder` finds out the outcome later.
      if (isUserCancelled(failure) || failure === leftBank) throw failure;
      const { bankPage, answer } = (await page.read()) ?? attempt;
      const isLost = isAnswerLost(failure);
      const isOpen =
        isLost ||
        // The cart is also gone if an earlier attempt has turned it into an order.
        (failure as VellsException).errorType === 'CartNotFound' ||
        // The shopper can still pay on the bank's page after closing it. Once the bank has answered, only a refused
        // payment is final: any other error of the shop does not undo what was paid there.
        (bankPage && !(answer && isUnpaid(failure as VellsException)));
      if (!isOpen) {
        await page.clear();
        throw failure;
      }
      const order = await settle(page, inTime(ask));
      if (order) return order;
      if (!isLost) throw failure;
      const errorType = isCash(attempt) ? 'OutcomeUnknown' : 'PaymentUnsettled';
      throw createAndLogVellsError({ devNote: (failure as Error).name, errorType });
    }
  });

let leave: () => void = ignore;
let openedAt = 0;
/** True while a bank's page or app is open. If the shopper can press a button here, they have left it. */
export const isAtBank = () => leave !== ignore;
/** Calls the handler whenever `isAtBank` changes. */
export const onBank = (handler: () => void) => {
  const sub = events.on('bank', handler);
  return () => sub.remove();
};
/**
 * Banking apps and browsers do not report that the shopper has left them. But a shopper who presses a button in this
 * app is no longer there, so the app stops waiting for the bank.
 */
export const stopWaitingForBank = () => leave();

/** Waits until the shopper has finished at the bank, or has left it. */
export async function waitForBank<Said>(visit: Promise<Said>): Promise<Said> {
  let leaveThis = ignore;
  const left = new Promise<never>((_resolve, reject) => {
    leaveThis = () => {
      forgetRunningPayments();
      reject(leftBank);
    };
  });
  leave = leaveThis;
  openedAt = performance.now();
  events.emit('bank');
  return Promise.race([visit, left]).finally(() => {
    // The next visit may have started by now.
    if (leave !== leaveThis) return;
    leave = ignore;
    events.emit('bank');
  });
}

/**
 * Runs one payment at a time, however often the shopper presses the button. A press while a bank's page is open means
 * that the shopper has left it: that attempt ends before the next one starts.
 */
export function onePaymentAtATime<Values extends unknown[]>(pay: (...values: Values) => Promise<void>) {
  let start = singleFlight(pay);
  let last = Promise.resolve();
  return (...values: Values): Promise<void> => {
    // A page takes a moment to cover the app. Until then, a second press is only a double press.
    if (isAtBank() && performance.now() - openedAt > 2000) {
      stopWaitingForBank();
      const left = last;
      start = singleFlight((...next: Values) => left.then(() => pay(...next)));
    }
    last = start(...values);
    return last;
  };
}

/** Waits for the bank like `waitForBank`, at a page that can be opened again. Returns the answer to send to the shop. */
export async function visitBank(
  page: PaymentRecord,
  bankPage: BankPage,
  visit: (page: BankPage) => Promise<BankAnswer>,
): Promise<BankAnswer> {
  await page.add({ bankPage, answer: undefined, said: undefined });
  const answer = { ...bankPage.known, ...(await waitForBank(visit(bankPage))) };
  await page.add({ answer });
  page.checkPerson();
  return answer;
}

/** Reopens the bank's page that the shopper has closed. */
export const returnToBankPage = <Order>(visit: (page: BankPage) => Promise<BankAnswer>, ask: FindPaidOrder<Order>) =>
  whilePaying(async () => {
    const page = await openPage();
    const { bankPage } = (await page.read()) ?? {};
    const failure = bankPage && (await visitBank(page, bankPage, visit).then(ignore, (failure) => failure));
    return failure === leftBank ? undefined : settle(page, ask);
  });

const day = 24 * 60 * 60_000;

/**
 * Looks for the order of an open payment. `linkAnswer` comes from a deep link, so it may belong to another payment.
 */
export async function findLastOrder<Order>(
  ask: FindPaidOrder<Order>,
  linkAnswer?: BankAnswer,
): Promise<Order | undefined> {
  const page = await openPage();
  const attempt = await page.read();
  if (!attempt || isPaying()) return undefined;
  const { bankPage, begun } = attempt;
  if (linkAnswer && bankPage) await page.add({ said: { ...bankPage.known, ...linkAnswer } });
  const order = await settle(page, inTime(ask));
  // After a day the shopper knows the outcome from the bank.
  if (!order && begun + day < Date.now()) await page.clear();
  return order;
}

/** The payment that the shopper must decide about before paying again. Call `findLastOrder` first. */
export async function findOpenPayment(): Promise<Attempt | undefined> {
  const attempt = await (await openPage()).read();
  return !attempt || attempt.isOrdered || isCash(attempt) ? undefined : attempt;
}

/** The shopper has seen the order, so the next start of the app need not show it. */
export async function markOrderAsSeen(): Promise<void> {
  const page = await openPage();
  // The record may already belong to the next payment.
  if (!(await page.read())) await page.clear();
}
