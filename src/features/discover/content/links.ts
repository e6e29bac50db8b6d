import pick from 'lodash/pick';
import { getNonEmptyEntries } from '@/design/lapis/utilities/values';
import type { LinkAction, LinkRecord } from '@/records/content';
import type { FeedLink } from './feedItems';
import { CSCMS, type DeepLinkType } from './types';

type LinkTarget = [kind: DeepLinkType, value: LinkAction[DeepLinkType]];

/** Returns the first target of a link that is not empty. */
export const findDeepLink = (action: LinkAction = {}): LinkTarget | undefined =>
  Object.entries(getNonEmptyEntries(pick(action, CSCMS.DeepLinkTypes)) ?? {})[0] as LinkTarget | undefined;

/**
 * Converts a link from the CMS. If the link has no target at all, the result contains only its text. Returns
 * `undefined` if the link has an empty target.
 */
export function generateDeepLink(link: Partial<LinkRecord> | undefined, extras: FeedLink): FeedLink | undefined {
  const target = findDeepLink(link?.link_action);
  if (link?.link_action && !target) return undefined;
  const [deepLinkType, value] = target ?? [];
  const deepLink = Array.isArray(value) ? value[0] : value;
  return { deepLink, deepLinkType, text: link?.link_text ?? '', ...extras };
}
