import { isRecord } from '@/core/isRecord';
import { hasEmptyValues } from '@/design/lapis/utilities/values';
import type {
  DiscoveryCard,
  EditorialBlock,
  LinkRecord,
  MediaRecord,
  PagedEditorial,
  ProductCarousel,
  ScrollingEditorial,
} from '@/records/content';
import { applyCarouselProps } from './carousels';
import type { FeedBlockItem, FeedPageItem, FeedStackItem, ResolvedBlocks, ResolvedPages } from './feedItems';
import { generateDeepLink } from './links';
import { resolveMedia } from './media';
import { getMeta, getValidRecords } from './types';

/** Returns "dark" for light text on a dark picture. The CMS describes the colours with fixed texts. */
export function getOverlayColor(value: unknown): 'light' | 'dark' {
  const text = isRecord(value) ? value.overlay_color : value;
  return text === 'Light Foreground, Dark Background' ? 'dark' : 'light';
}

const textPropertyNames: Readonly<Record<string, 'eyebrowText' | 'eyebrowColor' | 'headlineText' | 'headlineColor'>> = {
  eyebrow_text: 'eyebrowText',
  eyebrow_color: 'eyebrowColor',
  headline_text: 'headlineText',
  headline_color: 'headlineColor',
};

function readPageField(name: string, value: unknown, uid?: string, title?: string): Partial<FeedPageItem> {
  const text = textPropertyNames[name];
  if (text) return { [text]: value, uid };
  switch (name) {
    case '_metadata':
      return { uid };
    case 'background_media':
      return { media: resolveMedia(value as MediaRecord), uid };
    case 'overlay_color':
      return { mode: getOverlayColor(value) };
    case 'cta_link': {
      const link = [value as LinkRecord | LinkRecord[]].flat()[0];
      if (!link || hasEmptyValues(link)) return {};
      return { link: generateDeepLink(link, { uid, title, _contentType: 'paged_editorial' }) };
    }
    default:
      return {};
  }
}

/**
 * Converts a story with pages to swipe through. The last text, picture or `_metadata` of a page decides its id: the id
 * of that field, or else the id of the page.
 */
export function resolvePagedEditorial(editorial: Partial<PagedEditorial>): ResolvedPages {
  const meta = getMeta(editorial);
  const data = getValidRecords(editorial.pages).map((page): FeedPageItem => {
    const parts = Object.entries(page).map(([name, value]) =>
      readPageField(name, value, (isRecord(value) && getMeta(value).uid) || page._metadata?.uid, meta.title),
    );
    return Object.assign({}, ...parts, { feedItemType: 'page' });
  });
  return { ...meta, feedItemType: 'page', data };
}

const blockDefaults = { _contentType: 'scrolling_editorial', feedItemType: 'block' } as const;

type Blocks = Required<EditorialBlock> & {
  carousel: ProductCarousel;
  /** Holds the picture. Older content calls it `half_height_media_aem`. */
  half_height_media: { half_height_media_aem?: MediaRecord };
};
type EditorialMeta = { uid?: string; title?: string };

const createMediaBlock = (
  media: MediaRecord | undefined,
  { media_alt_text, enable_audio_controls }: { media_alt_text?: string; enable_audio_controls?: boolean },
  { uid }: EditorialMeta,
): FeedBlockItem => {
  const options = { constrainToAspectRatio: true, enableAudioControls: enable_audio_controls };
  const resolved = resolveMedia(media, options);
  return { ...blockDefaults, uid, media: resolved && { ...resolved, accessibilityLabel: media_alt_text } };
};

function createCarouselBlock(block: ProductCarousel, { uid }: EditorialMeta): FeedStackItem[] {
  const carousel = applyCarouselProps(block);
  return carousel ? [{ ...blockDefaults, ...carousel, uid: carousel.uid ?? uid }] : [];
}

const blockReaders: { [Kind in keyof Blocks]: (value: Blocks[Kind], meta: EditorialMeta) => FeedStackItem[] } = {
  module_references: ({ modules }) => getValidRecords(modules).map((module) => ({ feedItemType: 'module', ...module })),
  carousel: createCarouselBlock,
  product_carousel: createCarouselBlock,
  sweepstakes_contest: (sweepstakes, { uid }) => [{ ...blockDefaults, uid, sweepstakes_contest: { ...sweepstakes } }],
  full_height_media: (block, meta) => [createMediaBlock(block.full_height_media, block, meta)],
  half_height_media: (block, meta) => [
    createMediaBlock(block.half_height_media ?? block.half_height_media_aem, block, meta),
  ],
  spacer: ({ spacer }, { uid }) => [{ ...blockDefaults, uid, spacer: spacer?.replace(/\D/g, '') }],
  cta_link: (link, { uid, title }) =>
    hasEmptyValues(link)
      ? []
      : [{ ...blockDefaults, link: generateDeepLink(link, { uid, title, _contentType: 'scrolling_editorial' }) }],
  copy: ({ copy_rich_text }) => [{ ...blockDefaults, html: copy_rich_text }],
};

function readBlock(block: EditorialBlock, { uid, title }: EditorialMeta): FeedStackItem[] {
  const [kind = '', value] = Object.entries(block)[0] ?? [];
  if (!isRecord(value) || !Object.hasOwn(blockReaders, kind)) return [];
  const toFeedItems = blockReaders[kind as keyof Blocks] as (value: unknown, meta: EditorialMeta) => FeedStackItem[];
  return toFeedItems(value, { uid: value._metadata?.uid ?? uid, title });
}

type CardContent = Partial<NonNullable<DiscoveryCard['discovery_card_content']>>;

/** Converts a story to scroll through. It begins with the texts of the card that opens it. */
export function resolveScrollingEditorial(
  editorial: Partial<ScrollingEditorial>,
  { eyebrow_text: eyebrowText, headline_text: headlineText }: CardContent = {},
): ResolvedBlocks | Record<string, never> {
  const blocks = getValidRecords(editorial.scrolling_editorial_blocks);
  if (!blocks.length) return {};
  const meta = getMeta(editorial);
  const texts: FeedStackItem[] = [
    ...(eyebrowText ? [{ ...blockDefaults, eyebrowText }] : []),
    ...(headlineText ? [{ ...blockDefaults, headlineText }] : []),
  ];
  return { ...meta, ...blockDefaults, data: [...texts, ...blocks.flatMap((block) => readBlock(block, meta))] };
}
