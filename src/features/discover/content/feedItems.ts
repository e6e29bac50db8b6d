import { findContentField } from '@/design/lapis/feed/feedModel';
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

/** The possible contents of a block in a story. Each block has one of these fields. */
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

/** Props that a feed passes to all its items, one for each part of an item. @public */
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
  /** For a video, the picture that is shown until it plays. */
  bgImg?: string;
  videoUrl?: string;
  enableAudioControls?: boolean;
  muted?: boolean;
  paused?: boolean;
  repeat?: boolean;
  accessibilityLabel?: string;
};

export type CategoryTarget = { category_id: string; category_facets?: FacetRecord[]; facets?: FacetRecord[] };

/** A link of the feed, with everything that is needed to open it. */
export type FeedLink = {
  /** If this is absent, the link opens nothing. */
  deepLinkType?: DeepLinkType;
  deepLink?: string | CategoryTarget | PagedEditorial | ScrollingEditorial;
  /** The story or the product that the link opens. */
  payload?: ResolvedEditorial | ProductTile;
  text?: string;
  hide?: boolean;
  title?: string;
  uid?: string;
  index?: number;
  _contentType?: DiscoveryContentType;
  feedItemType?: 'card';
  deepLinkCardId?: string;
  /** The card's picture, which its story also shows. */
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
  /** Missing until the products are loaded. */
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

/** A block of a story. One of the optional fields, such as `html` or `media`, has the content that the block shows. */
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
  /** The height in points, for example "40". */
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
/** A scrolling story without blocks is an empty object. */
export type ResolvedEditorial = ResolvedPages | ResolvedBlocks | Record<string, never>;

/** A card that the marketing service has selected for this shopper. Only that service knows its fields. */
export type BrazeCardItem = {
  feedItemType: 'braze_card';
  uid?: string;
  cardData: unknown;
  /** The list plays only films that it finds here. */
  media?: { videoUrl?: string };
};

export type FeedItem = FeedCardItem | FeedCarouselItem | BrazeCardItem;

export const getBlockType = (block: object) => findContentField(block, FEED_STACK_BLOCK_TYPES);
