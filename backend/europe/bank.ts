import { setTimeout } from 'node:timers/promises';
import { bankPage, endedPage, isAppAddress, wayBack } from '../checkout/pages.ts';
import { type Handler, refusal, type Shop } from '../http/call.ts';
import { money } from '../money.ts';
import type { OpenPayment } from './payments.ts';

/** What a shopper can do on the page of a bank. */
const choices = {
  Authorised: 'Pay',
  Slow: 'Pay, but let the bank take its time',
  Refused: 'Pay from an empty account',
  Cancelled: 'Cancel',
};
type Choice = keyof typeof choices;
export type BankWord = Exclude<Choice, 'Slow'>;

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
    else if (chosen === 'Slow')
      setTimeout(5000)
        .then(ask)
        .catch(() => {});
    else if (chosen === 'Refused' || chosen === 'Cancelled') payment.answer = chosen;
    const answer = `${name}.${payment.answer ?? chosen}`;
    return wayBack(`${returnUrl}?${new URLSearchParams({ MD: name, PaRes: answer, redirectResult: answer })}`);
  }
  return bankPage(money(total, bag.country), bankPageOf(shop, name), choices);
};

export const bankPages = { 'GET /europe/bank': visit };

/** The answer that a page has sent back with the shopper, if it is about this payment. */
export async function readAnswer(answer: unknown, { id }: Pick<OpenPayment, 'id'>): Promise<BankWord> {
  const [name, choice = ''] = String(answer).split('.');
  if (name !== id || !Object.hasOwn(choices, choice)) throw refusal('ValidationError', 'The answer is unknown');
  if (choice !== 'Slow') return choice as BankWord;
  await setTimeout(5000);
  return 'Authorised';
}
