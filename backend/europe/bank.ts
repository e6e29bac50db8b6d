import { setTimeout } from 'node:timers/promises';
import { type BankWord, bankPage, endedPage, isAppAddress, isBankWord, wayBack } from '../checkout/pages.ts';
import { type Handler, refusal, type Shop } from '../http/call.ts';
import { money } from '../money.ts';
import type { OpenPayment } from './payments.ts';

/** Nobody can pay here later than that. */
const pageLife = 15 * 60_000;

export const bankPageOf = ({ origin }: Shop, payment: string): string =>
  `${origin.replace('//', '//payments.')}/europe/bank?MD=${payment}`;

/** Leads back to the app, and nowhere else. */
const visit: Handler = async ({ query, shop }) => {
  const name = query.get('MD') ?? '';
  const payment = shop.openPayments.get(name);
  const isOver = payment && !payment.answer && payment.opened + pageLife < shop.clock.now();
  if (!payment || isOver || !isAppAddress(payment.returnUrl)) return endedPage('Your bank');
  const { bag, take, total, returnUrl } = payment;
  // Whoever opens it again is led back with the same answer.
  const chosen = payment.answer ?? query.get('answer');
  if (chosen) {
    // Where the shop refuses, because the bag has changed, nothing is taken.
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

/** The answer that a page has sent back with the shopper, if it is about this payment. */
export async function readAnswer(answer: unknown, { id }: Pick<OpenPayment, 'id'>): Promise<BankWord> {
  const [name, choice = ''] = String(answer).split('.');
  if (name !== id || !isBankWord(choice)) throw refusal('ValidationError', 'The answer is unknown');
  if (choice !== 'Pending') return choice;
  await setTimeout(5000);
  return 'Authorised';
}
