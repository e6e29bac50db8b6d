import { sendEvent } from '@/core/analytics/send';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { env, webAddress } from '@/env';
import { device } from '@/platform/device';
import type { Sub } from '@/platform/events';
import { type DeepLink, deepLinks, links } from '@/platform/links';
import { marketing } from '@/platform/marketing';
import { keepBankLink } from '@/store/flows/lastOrder';
import { appLink, openDeeplink } from '@/ui/links';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import { isForeignPage, isWebPage } from '@/ui/web/addresses';
import { dispatch } from '../dispatch';
import { handleDeepLink } from './handleDeepLink';
import { matchPath, parseLink } from './link';

/** The link that has started the app is told by several services, and is followed once. */
let isAnyHandled = false;

/**
 * Phones hand the web links of the service to this app alone, since its site names the app. So these may carry what a
 * link with the app's scheme, which any app may claim, may not: the token of a letter.
 */
function readWebLink(url: string): DeepLink | undefined {
  if (!isWebPage(url) || new URL(url).origin !== new URL(webAddress(env.app.branchio.linkDomain)).origin)
    return undefined;
  // A token may hold any character, and the mails write it as it is.
  const query = new URLSearchParams(new URL(url).search.replaceAll('+', '%2B'));
  return { params: { ...Object.fromEntries(query), '+clicked_branch_link': true } };
}

/** Anybody can send a link. A foreign page that it names belongs in the phone's browser, which shows its address. */
async function follow(link: string, open: (link: string) => Promise<void>) {
  // iPhones know the app by a second scheme, too.
  const { path = '' } = parseLink(link) ?? parseLink(appLink(link)) ?? {};
  const { url = link.trim() } = matchPath('/webview/:url', path) ?? {};
  await (isForeignPage(url) ? links.open(url) : open(link));
}

function handleListenerUrl({ url }: { url: string }) {
  isAnyHandled = true;
  if (keepBankLink(url)) {
    // A look that is under way may have missed the answer.
    void showUnseenOrder(dispatch).then(() => showUnseenOrder(dispatch));
    return;
  }
  sendEvent('Deep Link Opened', { url });
  const webLink = readWebLink(url);
  if (webLink) handleServiceLink(webLink);
  else if (!isWebPage(url)) follow(url, handleDeepLink).catch(ignore);
}

function handleInitialUrl(url: string | null) {
  if (url && !isAnyHandled) handleListenerUrl({ url });
}

/** Whoever has the token of a letter can take the account, so it goes to this page only. */
const resetPage = () => appLink('/pwreset');

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

function handleServiceLink({ params }: DeepLink) {
  if (!params) return;
  const original = textOf(params.$original_url);
  if (params.$3p && params.$web_only && original) {
    if (!isWebPage(original)) return;
    links.open(original).catch((error) => {
      createAndLogVellsError({ error, devNote: `Error sending external request${original}` });
    });
    return;
  }
  if (params['+non_branch_link']) {
    handleInitialUrl(textOf(params['+non_branch_link']));
    return;
  }
  if (!('+clicked_branch_link' in params)) return;
  const path = textOf(params.$deeplink_path);
  const token = textOf(params.token);
  if (path)
    follow(token && appLink(path) === resetPage() ? `${path}?token=${token}` : path, openDeeplink).catch(ignore);
}

function listen(): Sub[] {
  const initialLink = device.os === 'ios' ? marketing.initialLink() : links.initial();
  initialLink.then(handleInitialUrl).catch(ignore);
  return [{ remove: deepLinks.subscribe(handleServiceLink) }, links.onUrl(handleListenerUrl)];
}

/** A link that comes while the app starts is followed as soon as there is a screen that stays. */
let early: (() => void) | undefined;
const waitForScreen = (): Sub[] => [
  links.onUrl((event) => {
    early = () => handleListenerUrl(event);
  }),
  {
    remove: deepLinks.subscribe((link) => {
      early = () => handleServiceLink(link);
    }),
  },
];

let isStarting = true;
let subscriptions = waitForScreen();

function renew(subscribe: () => Sub[]) {
  for (const subscription of subscriptions) subscription.remove();
  subscriptions = subscribe();
}

/** Follows links that come from outside the app. */
export const DeepLinking = {
  getInstance(isRenewed = false) {
    if (!isStarting && !isRenewed) return;
    isStarting = false;
    renew(listen);
    early?.();
    early = undefined;
  },

  /** The app starts anew: what a link opens now would be gone with the waiting screen. */
  pause() {
    isStarting = true;
    renew(waitForScreen);
  },
};

/** Nothing is followed before the first screen is there. */
export const renewDeepLinking = () => {
  if (!isStarting) DeepLinking.getInstance(true);
};
