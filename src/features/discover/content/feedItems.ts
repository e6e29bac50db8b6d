import { findContentKind } from '@/design/lapis/feed/feedModel';
import type {
  DropsModule,
  Entry,
  FacetRecord,
  PagedEditorial,
  ScrollingEditorial,
  Sweepstakes,
} from '@/records/content';
import type { ProductTile } from '@/records/product';
import type { CarouselProduct } from '@/store/slices/content';
import type { DeepLinkType, DiscoveryContentType, Meta } from './types';

/** @public */
export const FeedItemType = {
  BLOCK: 'block',
  CARD: 'card',
  CAROUSEL: 'carousel',
  PAGE: 'page',
  MODULE: 'module',
  BRAZE_CARD: 'braze_card',
} as const;

/** The fields that tell what a block of a story shows. */
export const FEED_STACK_BLOCK_TYPES = [
  'carousel',
  'eyebrowText',
  'headlineText',
  'html',
  'link',
  'media',
  'spacer',
  'sweepstakes_contest',
  'module',
] as const;

/** What a feed hands down to all its items, for each kind of part. @public */
export const feedItemPropKeys = [
  'boxStyleProps',
  'carouselProps',
  'ctaProps',
  'eyebrowProps',
  'headlineProps',
  'htmlProps',
  'mediaProps',
  'onFeedItemPress',
] as const;

export type FeedMedia = {
  w: number;
  h: number;
  /** Of a film, what is shown until it plays. */
  bgImg?: string;
  videoUrl?: string;
  enableAudioControls?: boolean;
  muted?: boolean;
  paused?: boolean;
  repeat?: boolean;
  accessibilityLabel?: string;
};

export type CategoryTarget = { category_id: string; category_facets?: FacetRecord[]; facets?: FacetRecord[] };

/** What a pressed link brings to whoever opens it. */
export type FeedLink = {
  /** A link without one leads nowhere. */
  deepLinkType?: DeepLinkType;
  deepLink?: string | CategoryTarget | PagedEditorial | ScrollingEditorial;
  /** The story that it opens, or the product. */
  payload?: ResolvedEditorial | ProductTile;
  text?: string;
  hide?: boolean;
  title?: string;
  uid?: string;
  index?: number;
  _contentType?: DiscoveryContentType;
  feedItemType?: 'card';
  deepLinkCardId?: string;
  /** The picture that goes along from the card to its story. */
  sharedElement?: FeedMedia;
};

export type FeedCardItem = {
  feedItemType: 'card';
  uid?: string;
  eyebrowText?: string;
  headlineText?: string;
  mode: 'dark' | 'light';
  link?: FeedLink;
  media?: FeedMedia;
};

export type FeedCarouselItem = {
  feedItemType: 'carousel';
  uid?: string;
  eyebrowText?: string;
  headlineText?: string;
  link: FeedLink;
  itemMapper: (product: CarouselProduct) => FeedLink;
  /** There once the products were loaded. */
  items?: CarouselProduct[];
};

export type FeedPageItem = {
  feedItemType: 'page';
  uid?: string;
  media?: FeedMedia;
  link?: FeedLink;
  mode?: 'dark' | 'light';
  eyebrowText?: string;
  eyebrowColor?: string;
  headlineText?: string;
  headlineColor?: string;
};

export type FeedModuleItem = { feedItemType: 'module' } & (Entry | DropsModule);

/** One of its fields tells what it shows. */
export type FeedBlockItem = {
  feedItemType: 'block';
  _contentType: 'scrolling_editorial';
  uid?: string;
  carousel?: FeedCarouselItem;
  eyebrowText?: string;
  headlineText?: string;
  html?: string;
  link?: FeedLink;
  media?: FeedMedia;
  /** Digits: its height. */
  spacer?: string;
  sweepstakes_contest?: Sweepstakes;
};

export type FeedStackItem = FeedBlockItem | FeedModuleItem | (FeedCarouselItem & { _contentType: string });

export type ResolvedPages = Meta & { feedItemType: 'page'; data: FeedPageItem[] };
export type ResolvedBlocks = Meta & {
  feedItemType: 'block';
  _contentType: 'scrolling_editorial';
  data: FeedStackItem[];
};
/** A scrolling story without blocks is an empty record. */
export type ResolvedEditorial = ResolvedPages | ResolvedBlocks | Record<string, never>;

/** Chosen for one person by the marketing service, which knows its fields. */
export type BrazeCardItem = { feedItemType: 'braze_card'; uid?: string; cardData: unknown };

export type FeedItem = FeedCardItem | FeedCarouselItem | BrazeCardItem;

export const blockTypeOf = (block: object) => findContentKind(block, FEED_STACK_BLOCK_TYPES);
