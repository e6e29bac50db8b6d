import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { getRadarLocationId } from '@/core/location';
import { navDismissAll } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { env } from '@/env';
import { md5, signJws } from '@/platform/crypto';
import { brazeCustomEvent } from '@/store/marketing';
import { isTrustedPage } from './addresses';

function parseMessage(data: string): Record<string, unknown> {
  try {
    const message: unknown = JSON.parse(data);
    return isRecord(message) ? message : {};
  } catch {
    return {};
  }
}

/**
 * Handles a message from a page. Only messages from the brand's own pages are accepted, because a deep link can open
 * any page.
 */
export function handlePageMessage({ data, url }: { data: string; url: string }): void {
  if (!isTrustedPage(url)) return;
  const { action, eventName, eventProperties, deeplink } = parseMessage(data);
  if (action === 'BRAZE_EVENT' && typeof eventName === 'string')
    brazeCustomEvent(eventName, isRecord(eventProperties) ? eventProperties : {});
  else if (action === 'CLOSE_MODAL') navDismissAll().catch(ignore);
  else if (action === 'DEEPLINK' && typeof deeplink === 'string') runtime.handleDeepLink(deeplink).catch(ignore);
}

/** The data about the member that a page can request, by the names that the page uses. */
const memberDataGetters: Record<string, (uid: string) => unknown> = {
  trackingId: md5,
  locationId: () => getRadarLocationId().catch(ignore),
};

/**
 * Resolves to a signed message that says who the member is and in which store. Resolves to `undefined` if there is no
 * key to sign with.
 */
export async function createMemberMessage(postOnLoad: string, uid = ''): Promise<string | undefined> {
  const { signingKey } = env.app.webPages;
  if (!signingKey) return undefined;
  const payload: Record<string, unknown> = {};
  for (const name of postOnLoad.split(','))
    if (Object.hasOwn(memberDataGetters, name)) payload[name] = await memberDataGetters[name]?.(uid);
  return JSON.stringify({ type: 'jwt', token: signJws(payload, signingKey) });
}
