import { sendEvent } from '@/core/analytics/send';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { env, webAddress } from '@/env';
import { device } from '@/platform/device';
import type { Subscription } from '@/platform/events';
import { type DeepLink, deepLinks, links } from '@/platform/links';
import { marketing } from '@/platform/marketing';
import { keepBankLink } from '@/store/flows/lastOrder';
import { openDeeplink, toAppLink } from '@/ui/links';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import { isForeignPage, isWebPage } from '@/ui/web/addresses';
import { dispatch } from '../dispatch';
import { handleDeepLink } from './handleDeepLink';
import { matchPath, parseLink } from './link';

/** The app gets the link that has started it from several services, but must follow it only once. */
let hasHandledLink = false;

/**
 * Reads a web link of the deep-link service. Phones open such a link only in this app, because the website names the
 * app. So the link may contain the token of a password e-mail. A link with the app's own scheme must not contain a
 * token, because another app may receive it.
 */
function readWebLink(url: string): DeepLink | undefined {
  if (!isWebPage(url) || new URL(url).origin !== new URL(webAddress(env.app.branchio.linkDomain)).origin)
    return undefined;
  // Password e-mails do not encode the token, so a "+" in it is a plus sign and not a space.
  const query = new URLSearchParams(new URL(url).search.replaceAll('+', '%2B'));
  return { params: { ...Object.fromEntries(query), '+clicked_branch_link': true } };
}

/**
 * Anyone can send a link, so pages of other websites open in the phone's browser, where the shopper sees their address.
 */
async function openInAppOrBrowser(link: string, open: (link: string) => Promise<void>) {
  // Parses the unchanged link first, because iPhones also open the app by a second scheme. `toAppLink` does not know
  // this scheme, and would turn the link into an invalid one.
  const { path = '' } = parseLink(link) ?? parseLink(toAppLink(link)) ?? {};
  const { url = link.trim() } = matchPath('/webview/:url', path) ?? {};
  await (isForeignPage(url) ? links.open(url) : open(link));
}

function handleListenerUrl({ url }: { url: string }) {
  hasHandledLink = true;
  if (keepBankLink(url)) {
    // If the app is already searching for the shopper's new order, that search may have missed the bank's answer. So
    // the app searches a second time.
    void showUnseenOrder(dispatch).then(() => showUnseenOrder(dispatch));
    return;
  }
  sendEvent('Deep Link Opened', { url });
  const webLink = readWebLink(url);
  if (webLink) handleServiceLink(webLink);
  else if (!isWebPage(url)) openInAppOrBrowser(url, handleDeepLink).catch(ignore);
}

function handleInitialUrl(url: string | null) {
  if (url && !hasHandledLink) handleListenerUrl({ url });
}

/**
 * The only link to which the app adds the token from a password e-mail. Anyone with this token can take over the
 * account.
 */
const getPasswordResetLink = () => toAppLink('/pwreset');

const toText = (value: unknown) => (typeof value === 'string' ? value : '');

function handleServiceLink({ params }: DeepLink) {
  if (!params) return;
  const original = toText(params.$original_url);
  if (params.$3p && params.$web_only && original) {
    if (!isWebPage(original)) return;
    links.open(original).catch((error) => {
      createAndLogVellsError({ error, devNote: `Error sending external request${original}` });
    });
    return;
  }
  if (params['+non_branch_link']) {
    handleInitialUrl(toText(params['+non_branch_link']));
    return;
  }
  if (!('+clicked_branch_link' in params)) return;
  const path = toText(params.$deeplink_path);
  const token = toText(params.token);
  if (path)
    openInAppOrBrowser(
      token && toAppLink(path) === getPasswordResetLink() ? `${path}?token=${token}` : path,
      openDeeplink,
    ).catch(ignore);
}

function subscribeToLinks(): Subscription[] {
  const initialLink = device.os === 'ios' ? marketing.initialLink() : links.initial();
  initialLink.then(handleInitialUrl).catch(ignore);
  return [{ remove: deepLinks.subscribe(handleServiceLink) }, links.onUrl(handleListenerUrl)];
}

/**
 * Opens a link that has arrived while the app was starting. Called once there is a screen that the app start does not
 * replace.
 */
let openEarlyLink: (() => void) | undefined;
const subscribeToEarlyLinks = (): Subscription[] => [
  links.onUrl((event) => {
    openEarlyLink = () => handleListenerUrl(event);
  }),
  {
    remove: deepLinks.subscribe((link) => {
      openEarlyLink = () => handleServiceLink(link);
    }),
  },
];

let isStarting = true;
let subscriptions = subscribeToEarlyLinks();

function replaceSubscriptions(subscribe: () => Subscription[]) {
  for (const subscription of subscriptions) subscription.remove();
  subscriptions = subscribe();
}

/** Follows links that come from outside the app. */
export const DeepLinking = {
  getInstance(isRenewed = false) {
    if (!isStarting && !isRenewed) return;
    isStarting = false;
    replaceSubscriptions(subscribeToLinks);
    openEarlyLink?.();
    openEarlyLink = undefined;
  },

  /**
   * Call this when the app restarts. New links then wait, because a screen opened now would disappear together with the
   * loading screen.
   */
  pause() {
    isStarting = true;
    replaceSubscriptions(subscribeToEarlyLinks);
  },
};

/**
 * Subscribes to links again after a change of language. Does nothing before the first screen is shown, because links
 * must wait until then.
 */
export const renewDeepLinking = () => {
  if (!isStarting) DeepLinking.getInstance(true);
};
