import { env } from '@/env';
import { type Texts, trKeys } from '@/i18n';
import { type ReturnedOrder, toSecureUrl } from '../navigation';

/**
 * Returns the URLs of the web pages for returns. If there is an order, the forms behind `dropOff` and `mail` are
 * already filled in.
 */
export function getProductReturnUrls({ code = '', email = '', returnLink }: ReturnedOrder, tr: Texts) {
  const [number, address] = [encodeURIComponent(code), encodeURIComponent(email)];
  return {
    dropOff: tr.string(trKeys.ExchangeReturns.HAPPY_RETURNS_URL, {
      env: env.app.happyReturns,
      order_number: number,
      email: address,
    }),
    mail: toSecureUrl(returnLink) ?? tr.string(trKeys.Order.EXCHANGE_RETURN_URL, { order: number, email: address }),
    policy: tr.string(trKeys.ExchangeReturns.RETURNS_POLICY),
  };
}
