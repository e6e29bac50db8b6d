import omitBy from 'lodash/omitBy';
import { getNonEmptyEntries } from '../utilities/values';

/** Sent with where a link of a feed leads, when somebody presses it. */
export const FEED_DEEP_LINK = 'feed:deep-link';

export const FeedItemType = { BLOCK: 'block', CARD: 'card', CAROUSEL: 'carousel', PAGE: 'page' } as const;

/** What a carousel itself understands of a record that says more. */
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

/** Content services name what an entry lacks, too: with null or an empty text. */
export const givenFields = <Item extends object>(item: Item) =>
  omitBy(item, (value) => value === null || value === '') as Item;

/** Of the fields that tell what a block shows, the first that says something. */
export const findContentKind = <Kind extends string>(block: object, kinds: readonly Kind[]): Kind | undefined =>
  Object.keys(getNonEmptyEntries(block) ?? {}).find((name): name is Kind => kinds.some((kind) => kind === name));

type Measured = { w?: number | string; h?: number | string; aspectRatio?: string };

/** No wider than its block, and as high as it would be in the whole width. */
export function mediaSize({ w, h, aspectRatio = '' }: Measured, blockWidth: number) {
  const [ownWidth, ownHeight] = [w, h].map((side) => Number.parseFloat(String(side)));
  const isMeasured = ownWidth !== undefined && ownWidth > 0;
  const width = isMeasured ? Math.min(ownWidth, blockWidth) : blockWidth;
  const [across = 0, down = 0] = aspectRatio.split(':').map(Number);
  if (across > 0 && down > 0) return { width, height: (width * down) / across };
  if (!ownHeight) return { width };
  return { width, height: isMeasured ? (blockWidth * ownHeight) / ownWidth : ownHeight };
}
