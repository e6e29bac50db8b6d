import type { Money } from '../../src/records/money.ts';
import { type Handler, refusal } from '../http/call.ts';
import { isThisMachine } from '../http/origin.ts';
import { createPage, escapeHtml } from '../page.ts';

type PageButton = [id: string, text: string, url: string];

/** Another company's page, on which the shopper approves or cancels the payment. */
export const createApprovalPage = (company: string, amount: Money, buttons: PageButton[]) =>
  createPage(
    company,
    `<p>Pay ${escapeHtml(amount.formattedValue)} to Vell’s?</p>
${buttons.map(([id, text, url]) => `<a id="${id}" href="${escapeHtml(url)}">${text}</a>`).join('\n')}`,
  );

/** The possible results of a bank payment. Each has a button on the simulated bank's page. */
const bankButtons = {
  Authorised: 'Pay',
  Pending: 'Pay, but let the bank take its time',
  Refused: 'Pay from an empty account',
  Cancelled: 'Cancel',
};
export type BankAnswer = keyof typeof bankButtons;
export const isBankAnswer = (answer: string): answer is BankAnswer => Object.hasOwn(bankButtons, answer);

/** Each button opens `address` with the button's result in the parameter `answer`. */
export const createBankPage = (amount: Money, address: string) =>
  createApprovalPage(
    'Your bank',
    amount,
    Object.entries(bankButtons).map(([answer, text]) => [answer.toLowerCase(), text, `${address}&answer=${answer}`]),
  );

export const createExpiredPaymentPage = (company: string) => createPage(company, '<p>This payment has ended.</p>');

/** The last page of a payment. The app closes the web view as soon as it reaches one of the addresses below. */
const showWaitingPage: Handler = () => createPage('Vell’s', '<p>One moment, please.</p>');

export const paymentEndRoutes = { 'GET /_ui/responsive/theme-vell/images/loading.gif': showWaitingPage };
export const afterpayEndRoutes = {
  'GET /US/en_US/checkout/payment/afterpay/handleAfpResponse': showWaitingPage,
  'GET /US/en_US/checkout/payment/afterpay/cancelAfpResponse': showWaitingPage,
};

/** The page that the bank shows after the payment. It returns to the shop automatically. */
export const createBackToShopPage = (url: string) =>
  createPage(
    'Your bank',
    `<p>One moment, please.</p><a id="back" href="${escapeHtml(url)}">Back to the shop</a>
<script>addEventListener('load', () => document.getElementById('back').click())</script>`,
  );

/** True for links with this app's own URL schemes. They can only open the app, and never a website. */
export const isAppLink = (url: string): boolean => /^(vell|adyencheckout):\/\//.test(url);

/**
 * The page on which a shopper approves a payment must lead back to this machine. Other return addresses are rejected.
 */
export function requireLocalUrl(address: unknown): string {
  const url = URL.parse(String(address));
  if (!url || !/^https?:$/.test(url.protocol) || !isThisMachine(url.host)) {
    throw refusal('ValidationError', 'The return address is foreign');
  }
  return url.href;
}
