import { setTimeout } from 'node:timers/promises';
import { bankPage, endedPage, isAppAddress, wayBack } from '../checkout/pages.ts';
import { type Handler, refusal, type Shop } from '../http/call.ts';
import { money } from '../money.ts';

/** What a shopper can do on the page of a bank. */
const choices = {
  Authorised: 'Pay',
  Slow: 'Pay, but let the bank take its time',
  Refused: 'Pay from an empty account',
  Cancelled: 'Cancel',
};
type Choice = keyof typeof choices;

export const bankPageOf = ({ origin }: Shop, payment: string): string =>
  `${origin.replace('//', '//payments.')}/europe/bank?MD=${payment}`;

/** Leads back to the app, and nowhere else. */
const visit: Handler = ({ query, shop }) => {
  const name = query.get('MD') ?? '';
  const payment = shop.openPayments.get(name);
  if (!payment || !isAppAddress(payment.returnUrl)) return endedPage('Your bank');
  const { bag, take, total, returnUrl } = payment;
  const chosen = query.get('answer');
  if (chosen) {
    if (chosen === 'Authorised') take?.();
    else if (chosen === 'Slow')
      setTimeout(5000)
        .then(take)
        .catch(() => {});
    const answer = `${name}.${chosen}`;
    return wayBack(`${returnUrl}?${new URLSearchParams({ MD: name, PaRes: answer, redirectResult: answer })}`);
  }
  return bankPage(money(total, bag.country), bankPageOf(shop, name), choices);
};

export const bankPages = { 'GET /europe/bank': visit };

/** The answer that a page has sent back with the shopper, if it is about this payment. */
export async function readAnswer(answer: string, payment: string): Promise<Exclude<Choice, 'Slow'>> {
  const [name, choice = ''] = answer.split('.');
  if (name !== payment || !Object.hasOwn(choices, choice)) throw refusal('ValidationError', 'The answer is unknown');
  if (choice !== 'Slow') return choice as Exclude<Choice, 'Slow'>;
  await setTimeout(5000);
  return 'Authorised';
}
