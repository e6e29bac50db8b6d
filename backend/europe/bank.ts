import { setTimeout } from 'node:timers/promises';
import { type BankWord, bankPage, endedPage, isAppAddress, isBankWord, wayBack } from '../checkout/pages.ts';
import { type Handler, refusal, type Shop } from '../http/call.ts';
import { money } from '../money.ts';
import type { OpenPayment } from './payments.ts';

/** After this time, the shopper can no longer pay on the bank's page. */
const pageLife = 15 * 60_000;

export const bankPageOf = ({ origin }: Shop, payment: string): string =>
  `${origin.replace('//', '//payments.')}/europe/bank?MD=${payment}`;

/** The bank's page. It only returns to the app, never to another address. */
const visit: Handler = async ({ query, shop }) => {
  const name = query.get('MD') ?? '';
  const payment = shop.openPayments.get(name);
  const isOver = payment && !payment.answer && payment.opened + pageLife < shop.clock.now();
  if (!payment || isOver || !isAppAddress(payment.returnUrl)) return endedPage('Your bank');
  const { bag, take, total, returnUrl } = payment;
  // If the shopper opens the page again, it returns the same answer.
  const chosen = payment.answer ?? query.get('answer');
  if (chosen) {
    // The shop refuses the payment if the bag has changed. The bank then charges nothing.
    const ask = async () => take?.();
    if (chosen === 'Authorised') await ask().catch(() => {});
    else if (chosen === 'Pending')
      setTimeout(5000)
        .then(ask)
        .catch(() => {});
    else if (chosen === 'Refused' || chosen === 'Cancelled') payment.answer = chosen;
    const answer = `${name}.${payment.answer ?? chosen}`;
    return wayBack(`${returnUrl}?${new URLSearchParams({ MD: name, PaRes: answer, redirectResult: answer })}`);
  }
  return bankPage(money(total, bag.country), bankPageOf(shop, name));
};

export const bankPages = { 'GET /europe/bank': visit };

/** Reads the bank's answer that the app sends. Rejects an answer that belongs to another payment. */
export async function readAnswer(answer: unknown, { id }: Pick<OpenPayment, 'id'>): Promise<BankWord> {
  const [name, choice = ''] = String(answer).split('.');
  if (name !== id || !isBankWord(choice)) throw refusal('ValidationError', 'The answer is unknown');
  if (choice !== 'Pending') return choice;
  await setTimeout(5000);
  return 'Authorised';
}
