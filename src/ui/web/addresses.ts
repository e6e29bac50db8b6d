import { env, webAddress } from '@/env';

/**
 * Nothing else is shown as a page: no files of the phone, no scripts written as an address. Of "https://a\@b" an iPhone
 * would open b, where `URL` reads a.
 */
export function isWebPage(url: string): boolean {
  try {
    return !url.includes('\\') && ['http:', 'https:'].includes(new URL(url).protocol);
  } catch {
    // No URL, or one with so many slashes that parsing it exceeds the stack.
    return false;
  }
}

/** For the phone itself: it dials, or begins a letter or a message. */
export const isForPhone = (url: string): boolean => /^\s*(tel|mailto|sms):/i.test(url);

/** Whether a page belongs to a site that may talk to the app and learn who the member is. */
export const isTrustedPage = (url?: string): boolean =>
  url !== undefined &&
  isWebPage(url) &&
  env.app.webPages.trustedHosts.some((host) => new URL(webAddress(host)).origin === new URL(url).origin);

export const isForeignPage = (url: string): boolean => isWebPage(url) && !isTrustedPage(url);
