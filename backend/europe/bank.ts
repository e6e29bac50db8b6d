import { setTimeout } from 'node:timers/promises';
import {
  type BankAnswer,
  createBackToShopPage,
  createBankPage,
  createExpiredPaymentPage,
  isAppLink,
  isBankAnswer,
} from '../checkout/pages.ts';
import { type Handler, refusal, type Shop } from '../http/call.ts';
import { moneyRecord } from '../money.ts';
import type { OpenPayment } from './payments.ts';

/** After this time, the shopper can no longer pay on the bank's page. */
const pageLifetime = 15 * 60_000;

export const bankPageUrl = ({ origin }: Shop, paymentId: string): string =>
  `${origin.replace('//', '//payments.')}/europe/bank?MD=${paymentId}`;

/** The bank's page. It only returns to the app, never to another address. */
const showBankPage: Handler = async ({ query, shop }) => {
  const name = query.get('MD') ?? '';
  const payment = shop.openPayments.get(name);
  const isOver = payment && !payment.answer && payment.openedAt + pageLifetime < shop.clock.now();
  if (!payment || isOver || !isAppLink(payment.returnUrl)) return createExpiredPaymentPage('Your bank');
  const { bag, chargeOnPage, total, returnUrl } = payment;
  // If the bank has already given its final answer, it repeats this answer.
  const bankAnswer = payment.answer ?? query.get('answer');
  if (bankAnswer) {
    // `chargeOnPage` fails if the total of the bag has changed. Nothing is charged then, and `payment.answer` is
    // "Refused".
    const charge = async () => chargeOnPage?.();
    if (bankAnswer === 'Authorised') await charge().catch(() => {});
    else if (bankAnswer === 'Pending')
      setTimeout(5000)
        .then(charge)
        .catch(() => {});
    else if (bankAnswer === 'Refused' || bankAnswer === 'Cancelled') payment.answer = bankAnswer;
    const answer = `${name}.${payment.answer ?? bankAnswer}`;
    return createBackToShopPage(
      `${returnUrl}?${new URLSearchParams({ MD: name, PaRes: answer, redirectResult: answer })}`,
    );
  }
  return createBankPage(moneyRecord(total, bag.country), bankPageUrl(shop, name));
};

export const bankPages = { 'GET /europe/bank': showBankPage };

/** Reads the bank's answer from the app, in the format "payment id.answer". Rejects an answer to another payment. */
export async function readBankAnswer(answer: unknown, { id }: Pick<OpenPayment, 'id'>): Promise<BankAnswer> {
  const [name, choice = ''] = String(answer).split('.');
  if (name !== id || !isBankAnswer(choice)) throw refusal('ValidationError', 'The answer is unknown');
  if (choice !== 'Pending') return choice;
  await setTimeout(5000);
  return 'Authorised';
}
