import { readRedirectResult } from '@/commerce/adyen';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissOrPop, navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import type { PaymentRedirect } from '@/records/india';

/** Other URLs may contain the return URL as a parameter, so the whole beginning must match. */
const isReturnUrl = (url: string, returnUrl: string) =>
  url.startsWith(returnUrl) && (returnUrl.endsWith('/') || /^([/?#]|$)/.test(url.slice(returnUrl.length)));

const isPageUrl = (url: string) => /^(https?|about|data|blob|file|javascript):/i.test(url);

/**
 * Converts an Android `intent:` URL to the URL of the app that it opens. Payment pages use `intent:` URLs to open the
 * apps of UPI, wallets and banks.
 */
const toAppUrl = (url: string) => url.replace(/^intent:(.*)#Intent;.*?scheme=([^;]+);.*$/s, '$2:$1');

/**
 * Opens the page of a bank or a wallet, which may lead to another app. Rejects with "TransactionCancelled" if the
 * shopper closes it.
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
    const returnToApp = (url: string) => {
      end();
      resolve(readRedirectResult(url));
      navDismissOrPop({ componentId }).catch(ignore);
    };
    const subs = [
      navigation.on('modalDismissed', (modal) => {
        if (modal.componentId === componentId) closed();
      }),
      // After a payment in another app, the shopper may return through a link that the page never sees.
      links.onUrl(({ url }) => {
        if (isReturnUrl(url, returnUrl) && readRedirectResult(url)) returnToApp(url);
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
        if (isReturnUrl(url, returnUrl)) returnToApp(url);
        else if (!isPageUrl(url)) links.open(toAppUrl(url)).catch(ignore);
      },
    };
    // A swipe from the edge of an iPhone must not end the payment, so the page counts as a popup.
    const options = { modalPresentationStyle: 'overCurrentContext' } as const;
    navShowModal({ name: 'WebViewScreen', passProps, options }).catch(closed);
  });

const escapeHtml = (text = '') => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** Creates a page with a form that submits itself, and so opens the bank's page. */
export const createRedirectPage = ({ url, data = {} }: PaymentRedirect) => `<!DOCTYPE html>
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
