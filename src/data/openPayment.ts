import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import {
  createAndLogVellsError,
  isAnswerLost,
  isOwnChoice,
  type VellsErrorType,
  type VellsException,
} from '@/core/errors';
import { ignore } from '@/core/ignore';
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
// shopper has closed the page of his bank, the payment is open. Then the app looks for the order: at once, at the next
// start, at each return, and before he pays again. If there is still none, he decides: he goes back to that page, or pays
// anew. Nobody waits for anything else.

/** Gives the order; nothing where nobody can tell. Fails only where the payment was refused. */
export type Ask<Order> = (attempt: Attempt, page: LedgerPage) => Promise<Order | undefined>;

const refusals: VellsErrorType[] = ['PaymentFailed', 'TransactionCancelled', 'OutOfStock'];
const isUnpaid = ({ errorType }: VellsException) => refusals.includes(errorType);

/** Whoever tells the shop again what a bank has answered may only hear that it has listened before: nobody can tell then. */
export const unlessUnpaid = (failure: VellsException) => (isUnpaid(failure) ? Promise.reject(failure) : undefined);

/** Whoever has got no page to pay on has paid nothing, even if nobody knows what has become of it. */
export function noPage(failure: VellsException): never {
  const { name: devNote, uiMessage: uiMessageOverwrite } = failure;
  throw isAnswerLost(failure)
    ? createAndLogVellsError({ devNote, errorType: 'PaymentFailed', uiMessageOverwrite })
    : failure;
}

/** No bank knows of cash. The bag stays until the shop has ordered it, so that nobody can order it twice. */
const isCash = ({ bill }: Pick<Attempt, 'bill'>) => bill?.paymentMethod === PaymentMode.cod;

const openPage = () => openLedger(VellsClient.getInstance());

/** Nobody waits longer before he may decide for himself. */
const inTime =
  <Order>(ask: Ask<Order>): Ask<Order> =>
  (...asked) =>
    new Promise((resolve, reject) => {
      const tooLate = setTimeout(resolve, 10_000, undefined);
      ask(...asked)
        .then(resolve, reject)
        .finally(() => clearTimeout(tooLate));
    });

async function settle<Order>(page: LedgerPage, ask: Ask<Order>): Promise<Order | undefined> {
  const attempt = await page.read();
  if (!attempt) return undefined;
  try {
    const order = await ask({ ...attempt, answer: attempt.answer ?? attempt.said }, page);
    if (order) await page.finish();
    return order;
  } catch (failure) {
    if (isAnswerLost(failure)) return undefined;
    if (!isOwnChoice(failure)) await page.clear();
    throw failure;
  }
}

/** He has left the page of his bank open behind him, and presses a button here. */
const leftBank = Object.assign(new Error('The bank was left'), { code: 'cancel' });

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
      await page.finish();
      return order;
    } catch (failure) {
      // Whoever has gone, or pays anew, finds it out by his next look.
      if (isOwnChoice(failure) || failure === leftBank) throw failure;
      const { bankPage, answer } = (await page.read()) ?? attempt;
      const isLost = isAnswerLost(failure);
      const isOpen =
        isLost ||
        // An earlier attempt may have made an order of it by now.
        (failure as VellsException).errorType === 'CartNotFound' ||
        // He can still pay on the page that he has closed, and what he has paid there is not undone by a shop that does not
        // understand it.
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
/**
 * Apps and browsers to which a bank's page leads tell nothing when they are left. Whoever presses a button here is no
 * longer there, so that nothing waits for him.
 */
export const leaveBank = () => leave();

/** Waits for what the shopper does at his bank. */
export async function atBank<Said>(visit: Promise<Said>): Promise<Said> {
  const left = new Promise<never>((_resolve, reject) => {
    leave = () => {
      stopWaiting();
      reject(leftBank);
    };
  });
  return Promise.race([visit, left]).finally(() => {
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
    return failure === leftBank ? undefined : settle(page, ask);
  });

const day = 24 * 60 * 60_000;

/** Looks for the order. `said`: what a link has brought, which may be about another payment. */
export async function look<Order>(ask: Ask<Order>, said?: BankAnswer): Promise<Order | undefined> {
  const page = await openPage();
  const attempt = await page.read();
  if (!attempt || isPaying()) return undefined;
  const { bankPage, begun } = attempt;
  if (said && bankPage) await page.add({ said: { ...bankPage.known, ...said } });
  const order = await settle(page, inTime(ask));
  // His bank has told him by then.
  if (!order && begun + day < Date.now()) await page.clear();
  return order;
}

/** What the shopper has to decide about before he pays again, after a look. */
export async function findOpenPayment(): Promise<Attempt | undefined> {
  const attempt = await (await openPage()).read();
  return !attempt || attempt.isOrdered || isCash(attempt) ? undefined : attempt;
}

/** He has seen the order: the next start of the app need not show it. */
export async function orderIsTold(): Promise<void> {
  const page = await openPage();
  // He may be paying for the next one.
  if (!(await page.read())) await page.clear();
}
