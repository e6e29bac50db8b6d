import { Box } from '../components/Box';
import type { DimensionProps, SpacingProps } from '../styles/props';
import { FeedBlock, type FeedBlockRecord } from './FeedBlock';
import { FeedCard, type FeedCardRecord, type FeedMedia } from './FeedCard';
import { FeedCarousel, type FeedCarouselRecord } from './FeedCarousel';
import { FeedItemType, omitEmptyFields } from './feedModel';

/** A feed item from the content service. */
export type FeedItemRecord = { uid?: string } & (
  | FeedCardRecord
  | ({ feedItemType: 'carousel' } & FeedCarouselRecord)
  | ({ feedItemType: 'block' } & FeedBlockRecord)
);

/** The props that a feed passes to each of its items. */
type PropsFromFeed = Pick<DimensionProps, 'w' | 'h'> &
  Pick<SpacingProps, 'mb'> & {
    index?: number;
    isFirstItem?: boolean;
    isLastItem?: boolean;
    mediaProps?: FeedMedia;
    onFeedItemPress?: () => void;
  };

function Content(item: FeedItemRecord & Omit<PropsFromFeed, 'mb'>) {
  switch (item.feedItemType) {
    case FeedItemType.CARD:
    case FeedItemType.PAGE:
      return <FeedCard {...item} />;
    case FeedItemType.CAROUSEL:
      return <FeedCarousel {...item} />;
    case FeedItemType.BLOCK:
      return <FeedBlock {...item} />;
    default:
      return null;
  }
}

/** Draws nothing if the type of the item is unknown. */
export function FeedItem({ mb, ...item }: FeedItemRecord & PropsFromFeed) {
  const content = <Content {...omitEmptyFields(item)} />;
  return mb ? <Box mb={mb}>{content}</Box> : content;
}
