import { resultIn } from '@/commerce/adyen';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissOrPop, navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import type { PaymentRedirect } from '@/records/india';

/** A page may merely mention the address that leads back, so the whole beginning has to fit. */
const leadsBack = (url: string, returnUrl: string) =>
  url.startsWith(returnUrl) && (returnUrl.endsWith('/') || /^([/?#]|$)/.test(url.slice(returnUrl.length)));

const isPage = (url: string) => /^(https?|about|data|blob|file|javascript):/i.test(url);

/** UPI, wallets and banks have apps of their own. Pages may name those in the way that Android's browsers know. */
const appAddress = (url: string) => url.replace(/^intent:(.*)#Intent;.*?scheme=([^;]+);.*$/s, '$2:$1');

/**
 * A page of a bank or a wallet, from which the shopper may go on in another app. Fails with "TransactionCancelled" when he
 * closes it.
 */
export const openPayPage = (page: { url: string } | { html: string }, returnUrl: string): Promise<string> =>
  new Promise((resolve, reject) => {
    let componentId = '';
    const end = () => {
      for (const sub of subs) sub.remove();
    };
    const closed = () => {
      end();
      reject(createAndLogVellsError({ devNote: 'Transaction cancelled', errorType: 'TransactionCancelled' }));
    };
    const leadBack = (url: string) => {
      end();
      resolve(resultIn(url));
      navDismissOrPop({ componentId }).catch(ignore);
    };
    const subs = [
      navigation.on('modalDismissed', (modal) => {
        if (modal.componentId === componentId) closed();
      }),
      // Whoever has paid in another app may be led back from there, and the page here never hears of it.
      links.onUrl(({ url }) => {
        if (leadsBack(url, returnUrl) && resultIn(url)) leadBack(url);
      }),
    ];
    const passProps = {
      ...page,
      headerTitle: tr.string(trKeys.Checkout.COMPLETE_PAYMENT),
      enableBackButton: 'url' in page,
      setComponentId: (id: string) => {
        componentId = id;
      },
      onNavStateChange: ({ url }: { url: string }) => {
        if (leadsBack(url, returnUrl)) leadBack(url);
        else if (!isPage(url)) links.open(appAddress(url)).catch(ignore);
      },
    };
    navShowModal({ name: 'WebViewScreen', passProps }).catch(closed);
  });

const escapeHtml = (text = '') => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** Sends the shopper to the bank's page by itself. */
export const cardPage = ({ url, data = {} }: PaymentRedirect) => `<!DOCTYPE html>
<html>
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1"></head>
<body onload="document.forms[0].submit()">
<p style="margin-top: 40vh; text-align: center; font: 14px sans-serif; color: black">Processing your transaction...</p>
<form hidden method="post" action="${escapeHtml(url)}">
${(['MD', 'PaReq', 'TermUrl'] as const)
  .map((name) => `<input type="text" name="${name}" value="${escapeHtml(data[name])}">`)
  .join('\n')}
<input type="submit">
</form>
</body>
</html>`;
