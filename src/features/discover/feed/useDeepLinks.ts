import { useEffect } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { NavigationService, navDismissAll, navDismissAllNoAnimation, navShowModal } from '@/core/navigation';
import { FEED_DEEP_LINK } from '@/design/lapis/feed/feedModel';
import { env } from '@/env';
import { events } from '@/platform/events';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import type { FacetRecord } from '@/records/content';
import { getState } from '@/store';
import { openDeeplink, pushProductDisplayScreen, pushSpecificCategory } from '@/ui/links';
import { isContactLink } from '@/ui/web';
import { trackDiscoverClick, trackDiscoverContentClicked } from '../analytics';
import type { FeedLink } from '../content/feedItems';

/** Sends a tapped link of the feed to the screen that opens all links with `useDeepLinks`. */
export const sendFeedLink = (link?: FeedLink) => events.emit(FEED_DEEP_LINK, link);

/** The open screens that call `useDeepLinks`. Only the first one opens links, so that no link opens twice. */
let linkHandlers: object[] = [];
/** The link that opened the current story. */
let currentStoryLink: FeedLink | undefined;

/** Opens all links that are tapped in feeds, as long as the calling screen exists. */
export function useDeepLinks(sourceLink?: FeedLink) {
  useEffect(() => {
    if (sourceLink) currentStoryLink = sourceLink;
  }, [sourceLink]);

  useEffect(() => {
    const caller = {};
    linkHandlers = [...linkHandlers, caller];
    const sub = events.on<FeedLink | undefined>(FEED_DEEP_LINK, (link) => {
      if (link && linkHandlers[0] === caller) openFeedLink(link);
    });
    return () => {
      sub.remove();
      linkHandlers = linkHandlers.filter((other) => other !== caller);
      currentStoryLink = undefined;
    };
  }, []);
}

function openFeedLink(link: FeedLink) {
  switch (link.deepLinkType) {
    case 'open_editorial_content':
      return openEditorial(link);
    case 'category_deep_link':
      return openCategory(link);
    case 'product_id_deep_link':
      return openProduct(link);
    case 'custom_deep_link':
      void openCustomLink(link);
  }
}

const trackClick = ({ title = '', uid = '' }: FeedLink) =>
  trackDiscoverContentClicked(title, currentStoryLink?.index ?? 0, uid);

const storyScreens = {
  page: { kind: 'pagedEditorials', name: 'PageEditorialScreen', prop: 'pageBlocks' },
  block: { kind: 'scrollingEditorials', name: 'ScrollingEditorialScreen', prop: 'blocks' },
} as const;

/** Finds the story for a card that contains only the id of the story. */
function findStory(id: string): unknown {
  const content = getState().cms.feedItems?.find((story) => story.id === id)?.feedItems;
  return isRecord(content) ? content.data : undefined;
}

function openEditorial(link: FeedLink) {
  const { payload, title = '', index = 0, deepLinkCardId } = link;
  if (!payload || !('feedItemType' in payload)) return;
  const story = Object.hasOwn(storyScreens, payload.feedItemType) ? storyScreens[payload.feedItemType] : undefined;
  if (!story) return;
  const { kind, name, prop } = story;
  // If the link contains its story, that story is used. The id could lead to the story of another card, because copied
  // cards share an id.
  const data = payload.data ?? findStory(`@Discovery:${kind}::${deepLinkCardId}`) ?? [];
  navShowModal({ name, passProps: { sourceLink: link, [prop]: data } }, 'showModalNoAction').catch(ignore);
  trackDiscoverClick(title, index);
}

/** Opens the target in the current tab and closes all stories, because they cover the tab. */
const openInTab = (push: (componentId: string) => void, link: FeedLink) => {
  push(NavigationService.getCurrentRootScreenName());
  trackClick(link);
  navDismissAll().catch(ignore);
};

function openCategory(link: FeedLink) {
  const { deepLink, text } = link;
  if (!isRecord(deepLink) || !('category_id' in deepLink)) return;
  const field = Object.entries(deepLink).find(([name, value]) => name.includes('facets') && Array.isArray(value));
  const facets = field?.[1] as FacetRecord[] | undefined;
  const categoryId = deepLink.category_id;
  if (!categoryId && !facets?.length) return;
  openInTab((tab) => pushSpecificCategory(tab, categoryId, text, facets), link);
}

function openProduct(link: FeedLink) {
  const { deepLink, text } = link;
  if (typeof deepLink === 'string') openInTab((tab) => pushProductDisplayScreen(tab, deepLink, text), link);
}

const isStoryLink = ({ _contentType: type }: FeedLink) => type === 'scrolling_editorial' || type === 'paged_editorial';

async function openCustomLink(link: FeedLink) {
  const { deepLink, _contentType } = link;
  if (typeof deepLink !== 'string') return;
  // Links for calls, text messages and e-mails open without a check, because Android does not tell apps whether another
  // app can open them.
  if (isContactLink(deepLink)) {
    links.open(deepLink.trim()).catch(ignore);
    return trackClick(link);
  }
  // Editors may leave out the scheme of links into the app. The phone cannot check links without a scheme, so these
  // open without a check.
  const hasScheme = /^\s*[a-z][a-z\d+.-]*:/i.test(deepLink);
  if (hasScheme && !(await links.canOpen(deepLink.trim()).catch(() => false))) return;
  // A web page opens above the current screen. For everything else, the story must be closed first.
  const isPage = deepLink.includes(`${env.app.urlScheme}://app/webview/`);
  if (!isPage && isStoryLink(link)) {
    await navigation
      .dismissModal(NavigationService.currentComponentId, { animations: { dismissModal: { enabled: false } } })
      .catch((error: unknown) =>
        createAndLogVellsError({ devNote: 'Error navigating to deeplink due to modal closure issue.', error }),
      );
  } else if (!isPage) {
    await navDismissAllNoAnimation().catch((error: unknown) =>
      createAndLogVellsError({ devNote: 'Could not open CMS deeplink', error }),
    );
  }
  void openDeeplink(deepLink);
  if (isPage || isStoryLink(link) || _contentType === 'discovery_feed_card') trackClick(link);
}
