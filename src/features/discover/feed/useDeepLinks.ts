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
import { isForPhone } from '@/ui/web';
import { trackDiscoverClick, trackDiscoverContentClicked } from '../analytics';
import type { FeedLink } from '../content/feedItems';

/** Views of a feed don't open anything themselves: they send the link to the screen that handles all of them. */
export const sendFeedLink = (link?: FeedLink) => events.emit(FEED_DEEP_LINK, link);

/** The screens that show content now. The one that came first handles the links of all. */
let callers: object[] = [];
/** What has opened the story in view. */
let source: FeedLink | undefined;

/** Opens whatever is pressed in a feed, as long as the calling screen is there. */
export function useDeepLinks(sourceLink?: FeedLink) {
  useEffect(() => {
    if (sourceLink) source = sourceLink;
  }, [sourceLink]);

  useEffect(() => {
    const caller = {};
    callers = [...callers, caller];
    const sub = events.on<FeedLink | undefined>(FEED_DEEP_LINK, (link) => {
      if (link && callers[0] === caller) follow(link);
    });
    return () => {
      sub.remove();
      callers = callers.filter((other) => other !== caller);
      source = undefined;
    };
  }, []);
}

function follow(link: FeedLink) {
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

const trackClick = ({ title = '', uid = '' }: FeedLink) => trackDiscoverContentClicked(title, source?.index ?? 0, uid);

const stories = {
  page: { kind: 'pagedEditorials', name: 'PageEditorialScreen', prop: 'pageBlocks' },
  block: { kind: 'scrollingEditorials', name: 'ScrollingEditorialScreen', prop: 'blocks' },
} as const;

/** For a card that names its story but doesn't bring it along. */
function findStory(id: string): unknown {
  const found = getState().cms.feedItems?.find((story) => story.id === id)?.feedItems;
  return isRecord(found) ? found.data : undefined;
}

function openEditorial(link: FeedLink) {
  const { payload, title = '', index = 0, deepLinkCardId } = link;
  if (!payload || !('feedItemType' in payload)) return;
  const story = Object.hasOwn(stories, payload.feedItemType) ? stories[payload.feedItemType] : undefined;
  if (!story) return;
  const { kind, name, prop } = story;
  // Copied cards share an id, so that the story found by it may be another one's.
  const data = payload.data ?? findStory(`@Discovery:${kind}::${deepLinkCardId}`) ?? [];
  navShowModal({ name, passProps: { sourceLink: link, [prop]: data } }, 'showModalNoAction').catch(ignore);
  trackDiscoverClick(title, index);
}

/** What is pressed opens in the tab in view, whichever screen handles the link, and stories make way. */
const openInTab = (push: (componentId: string) => void, link: FeedLink) => {
  push(NavigationService.getCurrentRootScreenName());
  trackClick(link);
  navDismissAll().catch(ignore);
};

function openCategory(link: FeedLink) {
  const { deepLink, text } = link;
  if (!isRecord(deepLink) || !('category_id' in deepLink) || !deepLink.category_id) return;
  const facets = Object.entries(deepLink).find(([name, value]) => name.includes('facets') && Array.isArray(value));
  const categoryId = deepLink.category_id;
  openInTab((tab) => pushSpecificCategory(tab, categoryId, text, facets?.[1] as FacetRecord[] | undefined), link);
}

function openProduct(link: FeedLink) {
  const { deepLink, text } = link;
  if (typeof deepLink === 'string') openInTab((tab) => pushProductDisplayScreen(tab, deepLink, text), link);
}

const isOfStory = ({ _contentType: type }: FeedLink) => type === 'scrolling_editorial' || type === 'paged_editorial';

async function openCustomLink(link: FeedLink) {
  const { deepLink, _contentType } = link;
  if (typeof deepLink !== 'string') return;
  // Android tells no app who would take these.
  if (isForPhone(deepLink)) {
    links.open(deepLink.trim()).catch(ignore);
    return trackClick(link);
  }
  // Editors may leave out the app's scheme, and phones open nothing without one.
  const hasScheme = /^\s*[a-z][a-z\d+.-]*:/i.test(deepLink);
  if (hasScheme && !(await links.canOpen(deepLink.trim()).catch(() => false))) return;
  // A web page opens above whatever is there. All else needs the place of the story.
  const isPage = deepLink.includes(`${env.app.urlScheme}://app/webview/`);
  if (!isPage && isOfStory(link)) {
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
  if (isPage || isOfStory(link) || _contentType === 'discovery_feed_card') trackClick(link);
}
