import isEqual from 'lodash/isEqual';
import { useEffect, useState } from 'react';
import { onPersonChanged, rememberPerson } from '@/core/person';
import type { ContentCard } from '@/platform/marketing';
import type { DiscoveryFeed } from '@/records/content';
import { actionCreators, isSpecificRequestPending, useAppDispatch, useAppSelector } from '@/store';
import { getTargetLocationContent, TargetLocation } from '@/store/personalisation';
import { carouselItemMapper } from '../content/carousels';
import { DiscoveryService } from '../content/DiscoveryService';
import type { BrazeCardItem, FeedItem } from '../content/feedItems';

/** Returns the stories that the cards open, with the ids by which they are found later. */
export const getFeedItems = (service: Pick<DiscoveryService, 'pagedEditorials' | 'scrollingEditorials'>) =>
  (['pagedEditorials', 'scrollingEditorials'] as const).flatMap((kind) =>
    Object.entries(service[kind])
      .filter(([, story]) => story.data)
      .map(([id, story]) => ({ id: `@Discovery:${kind}::${id}`, feedItems: story })),
  );

const isFeedItem = (entry: unknown): entry is FeedItem => typeof entry === 'object' && entry !== null;

/**
 * Personalised content arrives as JSON. It cannot contain the function that opens the products of a carousel, so this
 * function is added here.
 */
export const parsePersonalisedItems = (entries: unknown): FeedItem[] =>
  (Array.isArray(entries) ? entries.filter(isFeedItem) : []).map((item) =>
    item.feedItemType === 'carousel'
      ? { ...item, itemMapper: carouselItemMapper, link: item.link ?? { hide: true } }
      : item,
  );

async function buildFeed(entry: DiscoveryFeed | undefined, cards: ContentCard['extras'][]) {
  const service = new DiscoveryService(entry);
  const content = await getTargetLocationContent<{ entries?: unknown }>(TargetLocation.DiscoverScreen, { entries: [] });
  const marketingCards = cards.map(
    (cardData): BrazeCardItem => ({
      feedItemType: 'braze_card',
      cardData,
      media: { videoUrl: cardData.videoUrl },
    }),
  );
  return {
    items: [...marketingCards, ...parsePersonalisedItems(content?.entries), ...service.items],
    stories: getFeedItems(service),
  };
}

type Feed = { items: FeedItem[]; isSamePerson: () => boolean };

/**
 * The feed has three sources: cards of the marketing service, personalised content, and the cards of the editors.
 * Returns nothing until the first feed is complete. After that, the old feed stays visible until the next one is
 * complete.
 */
export function useFeed(): FeedItem[] | undefined {
  const dispatch = useAppDispatch();
  const detail = useAppSelector(({ cms }) => cms.data.discoverDetail);
  const cards = useAppSelector(({ braze }) => braze.data.discover, isEqual);
  const isPending = useAppSelector(
    (state) =>
      isSpecificRequestPending(state, 'cms', 'fetchDiscoverDetail') ||
      isSpecificRequestPending(state, 'braze', 'fetchContentCards'),
  );
  const [feed, setFeed] = useState<Feed>();

  // Personalised content must not be shown to the next person.
  const [isSamePerson, setPerson] = useState(rememberPerson);
  useEffect(() => {
    const sub = onPersonChanged(() => setPerson(rememberPerson));
    return () => sub.remove();
  }, []);

  // Runs after every refresh, because personalised content may have changed even if the rest is the same.
  useEffect(() => {
    if (!detail || isPending) return;
    let isCurrent = true;
    // Without editorial content, the marketing service and the personalised content may still have something to show.
    buildFeed(detail.entries?.[0], cards).then(({ items, stories }) => {
      if (!isCurrent) return;
      actionCreators.cms.setFeedItems(dispatch, stories);
      setFeed((last) =>
        last?.isSamePerson === isSamePerson && isEqual(last.items, items) ? last : { items, isSamePerson },
      );
    });
    return () => {
      isCurrent = false;
    };
  }, [detail, cards, isPending, isSamePerson, dispatch]);

  return feed?.isSamePerson === isSamePerson ? feed.items : undefined;
}

/** True only when the component is rendered for the first time. @public */
export function useIsMount(): boolean {
  const [isMount, setIsMount] = useState(true);
  useEffect(() => setIsMount(false), []);
  return isMount;
}
