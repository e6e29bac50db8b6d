import { createAndLogVellsError } from '@/core/errors';
import { navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { env } from '@/env';
import { isWebPage } from '@/ui/web/addresses';

/** Returns the full app link. Editors write routes with or without scheme, host and leading slash. */
export function toAppLink(link: string): string {
  const start = `${env.app.urlScheme}://app`;
  const text = link.trim();
  if (text.includes(start)) return text;
  return `${start}${text.startsWith('/') ? '' : '/'}${text}`;
}

/** Opens a link from the shop's content: a web page in the app, or a route of the app. Never rejects. */
export async function openDeeplink(link: string | URL, headerTitle?: string): Promise<void> {
  const text = String(link);
  if (isWebPage(text)) {
    await navShowModal({ name: 'WebViewScreen', passProps: { url: text, headerTitle } }).catch(() => {});
    return;
  }
  try {
    await runtime.handleDeepLink(toAppLink(text));
  } catch (error) {
    createAndLogVellsError({ error, devNote: `Error sending deeplink request${text}` });
  }
}
