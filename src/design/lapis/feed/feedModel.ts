import omitBy from 'lodash/omitBy';
import { getNonEmptyEntries } from '../utilities/values';

/** The event that is sent when a link in a feed is pressed. Its payload contains the target. */
export const FEED_DEEP_LINK = 'feed:deep-link';

export const FeedItemType = { BLOCK: 'block', CARD: 'card', CAROUSEL: 'carousel', PAGE: 'page' } as const;

/** The props of the carousel, to pick them from a record with more fields. */
export const carouselPropKeys = [
  'separatorWidth',
  'separatorColor',
  'activeDotColor',
  'emptyDotColor',
  'dotStyle',
  'activeDotStyle',
  'dotsContainerStyle',
  'fullScreen',
] as const;

export const feedItemKeyExtractor = ({ uid }: { uid?: string }, index: number) =>
  uid ? `${index}-${uid}` : `${index}`;

/** Removes null and empty texts, because content services send them for missing fields. */
export const omitEmptyFields = <Item extends object>(item: Item) =>
  omitBy(item, (value) => value === null || value === '') as Item;

/** Returns the name of the block's first non-empty field that is one of `fields`. */
export const findContentField = <Kind extends string>(block: object, fields: readonly Kind[]): Kind | undefined =>
  Object.keys(getNonEmptyEntries(block) ?? {}).find((name): name is Kind => fields.some((kind) => kind === name));

type MediaDimensions = { w?: number | string; h?: number | string; aspectRatio?: string };

/**
 * Returns the size of a picture or a video in a block. The width is never larger than the block. If the picture has a
 * width and a height but no aspect ratio, the height is calculated as if it were as wide as the block.
 */
export function getMediaSize({ w, h, aspectRatio = '' }: MediaDimensions, blockWidth: number) {
  const [ownWidth, ownHeight] = [w, h].map((side) => Number.parseFloat(String(side)));
  const isMeasured = ownWidth !== undefined && ownWidth > 0;
  const width = isMeasured ? Math.min(ownWidth, blockWidth) : blockWidth;
  const [across = 0, down = 0] = aspectRatio.split(':').map(Number);
  if (across > 0 && down > 0) return { width, height: (width * down) / across };
  if (!ownHeight) return { width };
  return { width, height: isMeasured ? (blockWidth * ownHeight) / ownWidth : ownHeight };
}
