import { type Handler, type Reply, refusal } from '../http/call.ts';
import { isThisMachine } from '../http/origin.ts';
import { escapeHtml, page } from '../page.ts';

/** A page of another company, where the shopper agrees to pay or turns back. */
export const approvalPage = (company: string, amount: string, agree: string, cancel: string): Reply =>
  page(
    company,
    `<p>Pay ${escapeHtml(amount)} to Vell’s?</p>
<a id="agree" href="${escapeHtml(agree)}">Agree and pay</a><a id="cancel" href="${escapeHtml(cancel)}">Cancel</a>`,
  );

/** The app watches for these addresses and closes the page as soon as it gets there. */
const waiting: Handler = () => page('Vell’s', '<p>One moment, please.</p>');

export const returnRoutes = { 'GET /_ui/responsive/theme-vell/images/loading.gif': waiting };
export const afterpayReturnRoutes = {
  'GET /US/en_US/checkout/payment/afterpay/handleAfpResponse': waiting,
  'GET /US/en_US/checkout/payment/afterpay/cancelAfpResponse': waiting,
};

/** An approval page sends the shopper only where the address is one of this machine. */
export function requireLocal(address: unknown): string {
  const url = URL.parse(String(address));
  if (!url || !/^https?:$/.test(url.protocol) || !isThisMachine(url.host)) {
    throw refusal('ValidationError', 'The return address is foreign');
  }
  return url.href;
}
