import { env, webAddress } from '@/env';

/**
 * Returns true if the address can be shown as a page. Only http and https are allowed: no files of the phone, and no
 * scripts. Backslashes are refused, because an iPhone opens the host b for "https://a\@b", but `URL` reads the host a.
 */
export function isWebPage(url: string): boolean {
  try {
    return !url.includes('\\') && ['http:', 'https:'].includes(new URL(url).protocol);
  } catch {
    // This is no URL, or it has so many slashes that parsing it exceeds the stack.
    return false;
  }
}

/** Links that the phone handles itself: calls, e-mails and text messages. */
export const isContactLink = (url: string): boolean => /^\s*(tel|mailto|sms):/i.test(url);

/** Returns true if the page's site may send messages to the app and learn who the member is. */
export const isTrustedPage = (url?: string): boolean =>
  url !== undefined &&
  isWebPage(url) &&
  env.app.webPages.trustedHosts.some((host) => new URL(webAddress(host)).origin === new URL(url).origin);

export const isForeignPage = (url: string): boolean => isWebPage(url) && !isTrustedPage(url);
