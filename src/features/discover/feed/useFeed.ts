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

/** The stories that the cards open, by names under which they can be found. */
export const getFeedItems = (service: Pick<DiscoveryService, 'pagedEditorials' | 'scrollingEditorials'>) =>
  (['pagedEditorials', 'scrollingEditorials'] as const).flatMap((kind) =>
    Object.entries(service[kind])
      .filter(([, story]) => story.data)
      .map(([id, story]) => ({ id: `@Discovery:${kind}::${id}`, feedItems: story })),
  );

const isItem = (entry: unknown): entry is FeedItem => typeof entry === 'object' && entry !== null;

/** What was chosen for one person comes as data, so that its carousels don't know yet how their products open. */
export const readChosen = (entries: unknown): FeedItem[] =>
  (Array.isArray(entries) ? entries.filter(isItem) : []).map((item) =>
    item.feedItemType === 'carousel'
      ? { ...item, itemMapper: carouselItemMapper, link: item.link ?? { hide: true } }
      : item,
  );

async function buildFeed(entry: DiscoveryFeed | undefined, cards: ContentCard['extras'][]) {
  const service = new DiscoveryService(entry);
  const chosen = await getTargetLocationContent<{ entries?: unknown }>(TargetLocation.DiscoverScreen, { entries: [] });
  const fromMarketers = cards.map((cardData): BrazeCardItem => ({ feedItemType: 'braze_card', cardData }));
  return {
    items: [...fromMarketers, ...readChosen(chosen?.entries), ...service.items],
    stories: getFeedItems(service),
  };
}

type Feed = { items: FeedItem[]; person: () => boolean };

/**
 * The feed of three hands: cards of marketers, what was chosen for this person, and what editors have written. Absent
 * until it is there for the first time; then the last one stays until the next is complete.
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

  // What was chosen for one person is not shown to the next.
  const [person, setPerson] = useState(rememberPerson);
  useEffect(() => {
    const sub = onPersonChanged(() => setPerson(rememberPerson));
    return () => sub.remove();
  }, []);

  // After every refresh: what was chosen for a person changes with what he does, even if the rest stays as it was.
  useEffect(() => {
    if (!detail || isPending) return;
    let isCurrent = true;
    // Where editors have published nothing, there may still be something from the others.
    buildFeed(detail.entries?.[0], cards).then(({ items, stories }) => {
      if (!isCurrent) return;
      actionCreators.cms.setFeedItems(dispatch, stories);
      setFeed((last) => (last?.person === person && isEqual(last.items, items) ? last : { items, person }));
    });
    return () => {
      isCurrent = false;
    };
  }, [detail, cards, isPending, person, dispatch]);

  return feed?.person === person ? feed.items : undefined;
}
