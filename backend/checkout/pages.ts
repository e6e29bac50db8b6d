import { type Handler, refusal } from '../http/call.ts';
import { isThisMachine } from '../http/origin.ts';
import { escapeHtml, page } from '../page.ts';

/** A page of another company, where the shopper agrees to pay or turns back. */
export const approvalPage = (
  company: string,
  amount: string,
  links: { agree: string; cancel: string; fail?: string },
) => {
  const link = (id: keyof typeof links, text: string) =>
    links[id] ? `<a id="${id}" href="${escapeHtml(links[id])}">${text}</a>` : '';
  return page(
    company,
    `<p>Pay ${escapeHtml(amount)} to Vell’s?</p>
${link('agree', 'Agree and pay')}${link('cancel', 'Cancel')}${link('fail', 'Pay with a card that is refused')}`,
  );
};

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
