import type { Money } from '../../src/records/money.ts';
import { type Handler, refusal } from '../http/call.ts';
import { isThisMachine } from '../http/origin.ts';
import { escapeHtml, page } from '../page.ts';

type Way = [id: string, text: string, url: string];

/** A page of another company, where the shopper agrees to pay or turns back. */
export const approvalPage = (company: string, amount: Money, ways: Way[]) =>
  page(
    company,
    `<p>Pay ${escapeHtml(amount.formattedValue)} to Vell’s?</p>
${ways.map(([id, text, url]) => `<a id="${id}" href="${escapeHtml(url)}">${text}</a>`).join('\n')}`,
  );

/** What a shopper can do on the page of a bank, by what the bank then says. */
const choices = {
  Authorised: 'Pay',
  Pending: 'Pay, but let the bank take its time',
  Refused: 'Pay from an empty account',
  Cancelled: 'Cancel',
};
export type BankWord = keyof typeof choices;
export const isBankWord = (answer: string): answer is BankWord => Object.hasOwn(choices, answer);

/** It leads to itself with the answer that the shopper has chosen. */
export const bankPage = (amount: Money, address: string) =>
  approvalPage(
    'Your bank',
    amount,
    Object.entries(choices).map(([answer, text]) => [answer.toLowerCase(), text, `${address}&answer=${answer}`]),
  );

export const endedPage = (company: string) => page(company, '<p>This payment has ended.</p>');

/** The app watches for these addresses and closes the page as soon as it gets there. */
const waiting: Handler = () => page('Vell’s', '<p>One moment, please.</p>');

export const returnRoutes = { 'GET /_ui/responsive/theme-vell/images/loading.gif': waiting };
export const afterpayReturnRoutes = {
  'GET /US/en_US/checkout/payment/afterpay/handleAfpResponse': waiting,
  'GET /US/en_US/checkout/payment/afterpay/cancelAfpResponse': waiting,
};

/** The last page of a bank: it leads back by itself. */
export const wayBack = (url: string) =>
  page(
    'Your bank',
    `<p>One moment, please.</p><a id="back" href="${escapeHtml(url)}">Back to the shop</a>
<script>addEventListener('load', () => document.getElementById('back').click())</script>`,
  );

/** Opens the app, and nothing else on the phone. */
export const isAppAddress = (url: string): boolean => /^(vell|adyencheckout):\/\//.test(url);

/** An approval page sends the shopper only where the address is one of this machine. */
export function requireLocal(address: unknown): string {
  const url = URL.parse(String(address));
  if (!url || !/^https?:$/.test(url.protocol) || !isThisMachine(url.host)) {
    throw refusal('ValidationError', 'The return address is foreign');
  }
  return url.href;
}
