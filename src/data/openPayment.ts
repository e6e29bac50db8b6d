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
import { tr, trKeys } from '@/i18n';
import { appState } from '@/platform/device';
import { events } from '@/platform/events';
import {
  type BankAnswer,
  type BankPage,
  forgetRunningPayments,
  getOpenPaymentRecord,
  isPaymentRunning,
  type PaymentAttempt,
  type PaymentRecord,
  runPayment,
} from './paymentRecord';

// How a payment ends: the answer of the shop or the bank is final. After an order, the shopper sees the order. After a
// refusal, the shopper can pay again. Without an answer, the payment is open: the answer was lost, the app was closed,
// or the shopper closed the bank's page. The app then looks for the order: at once, at the next start, whenever the
// shopper returns to the app, and before the next payment. If there is still no order, the shopper decides: back to the
// bank's page, or a new payment. Nothing else keeps the shopper from paying.

/**
 * Asks the shop for the order. If the outcome is unknown, it resolves to `undefined` or rejects with a lost answer. If
 * nothing was paid, it rejects with the refusal.
 */
export type FindPaidOrder<Order> = (attempt: PaymentAttempt, record: PaymentRecord) => Promise<Order | undefined>;

const refusalTypes: VellsErrorType[] = ['PaymentFailed', 'TransactionCancelled', 'OutOfStock'];
const isUnpaid = ({ errorType }: VellsException) => refusalTypes.includes(errorType);

/**
 * Use this when the app sends a bank's answer to the shop again. Rejects if the shop says that nothing was paid. After
 * any other refusal, the outcome stays unknown, because the shop may only have refused the repetition.
 */
export const rethrowIfUnpaid = (failure: VellsException) => (isUnpaid(failure) ? Promise.reject(failure) : undefined);

/**
 * Use this if no payment page was opened yet. The shopper cannot have paid, so a lost answer counts as a refused
 * payment.
 */
export function rethrowAsUnpaid(failure: VellsException): never {
  const { name: devNote, uiMessage: uiMessageOverwrite } = failure;
  throw isAnswerLost(failure)
    ? createAndLogVellsError({ devNote, errorType: 'PaymentFailed', uiMessageOverwrite })
    : failure;
}

/**
 * Returns true for cash on delivery, which is never an open payment: no bank is involved, and the bag stays until the
 * shop has placed the order. So a new attempt cannot order twice.
 */
const isCashOnDelivery = ({ bill }: Pick<PaymentAttempt, 'bill'>) => bill?.paymentMethod === PaymentMode.cod;

const getRecord = () => getOpenPaymentRecord(VellsClient.getInstance());

/** Resolves to `undefined` if there is no answer after 10 seconds, so that the shopper can decide what to do. */
export const waitUpToTenSeconds = <Answer>(answer: Promise<Answer>): Promise<Answer | undefined> =>
  new Promise((resolve, reject) => {
    const tooLate = setTimeout(resolve, 10_000, undefined);
    answer.then(resolve, reject).finally(() => clearTimeout(tooLate));
  });
const withTimeout =
  <Order>(findOrder: FindPaidOrder<Order>): FindPaidOrder<Order> =>
  (...values) =>
    waitUpToTenSeconds(findOrder(...values));

async function findOutcome<Order>(record: PaymentRecord, findOrder: FindPaidOrder<Order>): Promise<Order | undefined> {
  const attempt = await record.read();
  if (!attempt) return undefined;
  try {
    const order = await findOrder({ ...attempt, answer: attempt.answer ?? attempt.linkAnswer }, record);
    if (order) await record.markAsOrdered();
    return order;
  } catch (failure) {
    if (isAnswerLost(failure)) return undefined;
    if (!isUserCancelled(failure)) await record.clear();
    throw failure;
  }
}

/** The error that ends a payment if the shopper presses a button in the app while the bank's page is still open. */
const leftBankError = Object.assign(new Error('The bank was left'), { code: 'cancel' });
/** The error that ends a visit to the bank if the shop already has the order. The payment then looks for this order. */
const alreadyOrderedError = new Error('The order exists');

/**
 * Pays, and looks for the order if the answer is lost. Rejects with the refusal. If the outcome is unknown, it rejects
 * with "PaymentUnsettled", or for cash on delivery with "OutcomeUnknown".
 */
export const payOnce = <Order>(
  attempt: Omit<PaymentAttempt, 'begun'>,
  pay: (record: PaymentRecord) => Promise<Order>,
  findOrder: FindPaidOrder<Order>,
): Promise<Order> =>
  runPayment(async () => {
    const record = await getRecord();
    await record.write({ ...attempt, begun: Date.now() });
    try {
      const order = await pay(record);
      await record.markAsOrdered();
      return order;
    } catch (failure) {
      // If another member has signed in, or the shopper has left the bank's page, the record stays, so that
      // `findLastOrder` can find out the outcome later.
      if (isUserCancelled(failure) || failure === leftBankError) throw failure;
      const { bankPage, answer } = (await record.read()) ?? attempt;
      // The connection may break before the app has read the order. The shopper must then not see a cancelled payment.
      const isLost = isAnswerLost(failure) || failure === alreadyOrderedError;
      // The cart may be missing because an earlier attempt has turned it into an order. Some phones repeat a request by
      // themselves after a lost answer.
      const isCartMissing = (failure as VellsException).errorType === 'CartNotFound';
      const isOpen =
        isLost ||
        isCartMissing ||
        // After a visit to the bank's page, the payment stays open: the shopper may have paid there, or may still pay.
        // It ends only if the bank has answered and the shop then says that nothing was paid.
        (bankPage && !(answer && isUnpaid(failure as VellsException)));
      if (!isOpen) {
        await record.clear();
        throw failure;
      }
      const order = await findOutcome(record, withTimeout(findOrder));
      if (order) return order;
      const devNote = (failure as Error).name;
      if (isCartMissing && !isCashOnDelivery(attempt)) {
        // The usual message of this error asks the shopper to try again, but the shopper may have paid.
        const uiMessageOverwrite = tr.string(trKeys.Error.PAYMENT_UNSETTLED);
        throw createAndLogVellsError({ devNote, errorType: 'CartNotFound', uiMessageOverwrite });
      }
      if (!isLost) throw failure;
      const errorType = isCashOnDelivery(attempt) ? 'OutcomeUnknown' : 'PaymentUnsettled';
      throw createAndLogVellsError({ devNote, errorType });
    }
  });

let leaveBank: (reason: Error) => void = ignore;
let bankOpenedAt = 0;
/**
 * True while the app waits for a bank's page or banking app. The buttons of this app still work: if the shopper presses
 * one, the shopper has left the bank.
 */
export const isAtBank = () => leaveBank !== ignore;
/** Calls the handler whenever `isAtBank` changes. */
export const subscribeToBankVisits = (handler: () => void) => {
  const sub = events.on('bank', handler);
  return () => sub.remove();
};
/**
 * Stops waiting for the bank. Call this when the shopper presses a button in this app: the shopper has then left the
 * bank's page, but banking apps and browsers do not report that.
 */
export function stopWaitingForBank() {
  if (isAtBank()) forgetRunningPayments();
  leaveBank(leftBankError);
}

/**
 * Resolves when the shopper has finished at the bank. Before that, it rejects with `leftBankError` if
 * `stopWaitingForBank` is called, and with `alreadyOrderedError` if the app finds the order.
 */
export async function waitForBank<Said>(visit: Promise<Said>): Promise<Said> {
  let leaveThis: typeof leaveBank = ignore;
  const left = new Promise<never>((_resolve, reject) => {
    leaveThis = reject;
  });
  leaveBank = leaveThis;
  bankOpenedAt = performance.now();
  events.emit('bank');
  return Promise.race([visit, left]).finally(() => {
    // If the next visit to a bank has already started, `leaveBank` belongs to that visit and must stay.
    if (leaveBank !== leaveThis) return;
    leaveBank = ignore;
    events.emit('bank');
  });
}

/**
 * Runs one payment at a time, however often the shopper presses the button. If the shopper has come back from a bank's
 * page without an answer and presses again, the old payment ends before the new one starts.
 */
export function onePaymentAtATime<Values extends unknown[]>(pay: (...values: Values) => Promise<void>) {
  let start = singleFlight(pay);
  let last = Promise.resolve();
  return (...values: Values): Promise<void> => {
    // The bank's page takes a moment to cover the app, so a second press in the first two seconds is only a double
    // press.
    if (isAtBank() && performance.now() - bankOpenedAt > 2000) {
      stopWaitingForBank();
      const left = last;
      start = singleFlight((...next: Values) => left.catch(ignore).then(() => pay(...next)));
    }
    last = start(...values);
    return last;
  };
}

/**
 * Banking apps and browsers do not report that the shopper has paid and then returned by hand. So whenever the shopper
 * returns and the app still waits for the bank, this looks for the order. If there is one, the app stops waiting.
 */
const watchForOrder = (record: PaymentRecord, findOrder: FindPaidOrder<unknown>) =>
  appState.onChange(async (status) => {
    const leaveThis = leaveBank;
    // The bank's own answer arrives at once. Without one, the shop may learn of the payment a few seconds later.
    for (const pause of status === 'active' ? [1500, 3000, 6000] : []) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      const attempt = leaveBank === leaveThis ? await record.read() : undefined;
      if (attempt && (await findOrder(attempt, record).catch(ignore))) leaveThis(alreadyOrderedError);
    }
  });

/**
 * Stores the bank's page, so that the app can open it again later, and waits until the shopper has finished there.
 * Resolves to the answer to send to the shop. India has no `findOrder`, because its shop learns of a payment only from
 * the app.
 */
export async function visitBank(
  record: PaymentRecord,
  bankPage: BankPage,
  visit: (page: BankPage) => Promise<BankAnswer>,
  findOrder: FindPaidOrder<unknown> = async () => undefined,
): Promise<BankAnswer> {
  await record.update({ bankPage, answer: undefined, linkAnswer: undefined });
  const sub = watchForOrder(record, findOrder);
  const answer = { ...bankPage.known, ...(await waitForBank(visit(bankPage)).finally(() => sub.remove())) };
  await record.update({ answer });
  record.checkPerson();
  return answer;
}

/** Reopens the bank's page that the shopper has closed, and then looks for the order. */
export const reopenBankPage = <Order>(
  visit: (page: BankPage) => Promise<BankAnswer>,
  findOrder: FindPaidOrder<Order>,
) =>
  runPayment(async () => {
    const record = await getRecord();
    const { bankPage } = (await record.read()) ?? {};
    const failure =
      bankPage && (await visitBank(record, bankPage, visit, findOrder).then(ignore, (failure) => failure));
    return failure === leftBankError ? undefined : findOutcome(record, findOrder);
  });

const oneDay = 24 * 60 * 60_000;

/**
 * Looks for the order of an open payment. `linkAnswer` comes from a deep link, so it may belong to another payment.
 */
export async function findLastOrder<Order>(
  findOrder: FindPaidOrder<Order>,
  linkAnswer?: BankAnswer,
): Promise<Order | undefined> {
  const record = await getRecord();
  const attempt = await record.read();
  if (!attempt || isPaymentRunning()) return undefined;
  const { bankPage, begun } = attempt;
  if (linkAnswer && bankPage) await record.update({ linkAnswer: { ...bankPage.known, ...linkAnswer } });
  const order = await findOutcome(record, withTimeout(findOrder));
  // After a day, the shopper knows the outcome from the bank, so the app forgets the payment.
  if (!order && begun + oneDay < Date.now()) await record.clear();
  return order;
}

/**
 * Resolves to an open payment, if there is one. The shopper must decide about it before paying again. Call
 * `findLastOrder` first, because it may find the order.
 */
export async function findOpenPayment(): Promise<PaymentAttempt | undefined> {
  const attempt = await (await getRecord()).read();
  return !attempt || attempt.isOrdered || isCashOnDelivery(attempt) ? undefined : attempt;
}

/** Call this when the shopper has seen the order. Otherwise the app shows it again after the next start. */
export async function markOrderAsSeen(): Promise<void> {
  const record = await getRecord();
  // `markAsOrdered` hides the record of an order from `read`. A record that `read` finds belongs to the next payment,
  // and must stay.
  if (!(await record.read())) await record.clear();
}
