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
import { metaOf, recordsIn } from './types';

/** Returns "dark" for light text on a dark picture. The CMS describes the colours with fixed texts. */
export function getOverlayColor(value: unknown): 'light' | 'dark' {
  const text = isRecord(value) ? value.overlay_color : value;
  return text === 'Light Foreground, Dark Background' ? 'dark' : 'light';
}

const pageTexts: Readonly<Record<string, 'eyebrowText' | 'eyebrowColor' | 'headlineText' | 'headlineColor'>> = {
  eyebrow_text: 'eyebrowText',
  eyebrow_color: 'eyebrowColor',
  headline_text: 'headlineText',
  headline_color: 'headlineColor',
};

function readPageField(name: string, value: unknown, uid?: string, title?: string): Partial<FeedPageItem> {
  const text = pageTexts[name];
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

/** Converts a story with pages to swipe through. A page gets the id of its last field that has an id. */
export function resolvePagedEditorial(editorial: Partial<PagedEditorial>): ResolvedPages {
  const meta = metaOf(editorial);
  const data = recordsIn(editorial.pages).map((page): FeedPageItem => {
    const parts = Object.entries(page).map(([name, value]) =>
      readPageField(name, value, (isRecord(value) && metaOf(value).uid) || page._metadata?.uid, meta.title),
    );
    return Object.assign({}, ...parts, { feedItemType: 'page' });
  });
  return { ...meta, feedItemType: 'page', data };
}

const base = { _contentType: 'scrolling_editorial', feedItemType: 'block' } as const;

type Blocks = Required<EditorialBlock> & {
  carousel: ProductCarousel;
  /** `half_height_media_aem` is an older name of the field `half_height_media`. */
  half_height_media: { half_height_media_aem?: MediaRecord };
};
type Place = { uid?: string; title?: string };

const mediaBlock = (
  media: MediaRecord | undefined,
  { media_alt_text, enable_audio_controls }: { media_alt_text?: string; enable_audio_controls?: boolean },
  { uid }: Place,
): FeedBlockItem => {
  const options = { constrainToAspectRatio: true, enableAudioControls: enable_audio_controls };
  const resolved = resolveMedia(media, options);
  return { ...base, uid, media: resolved && { ...resolved, accessibilityLabel: media_alt_text } };
};

function carouselBlock(block: ProductCarousel, { uid }: Place): FeedStackItem[] {
  const carousel = applyCarouselProps(block);
  return carousel ? [{ ...base, ...carousel, uid: carousel.uid ?? uid }] : [];
}

const readers: { [Kind in keyof Blocks]: (value: Blocks[Kind], place: Place) => FeedStackItem[] } = {
  module_references: ({ modules }) => recordsIn(modules).map((module) => ({ feedItemType: 'module', ...module })),
  carousel: carouselBlock,
  product_carousel: carouselBlock,
  sweepstakes_contest: (sweepstakes, { uid }) => [{ ...base, uid, sweepstakes_contest: { ...sweepstakes } }],
  full_height_media: (block, place) => [mediaBlock(block.full_height_media, block, place)],
  half_height_media: (block, place) => [
    mediaBlock(block.half_height_media ?? block.half_height_media_aem, block, place),
  ],
  spacer: ({ spacer }, { uid }) => [{ ...base, uid, spacer: spacer?.replace(/\D/g, '') }],
  cta_link: (link, { uid, title }) =>
    hasEmptyValues(link)
      ? []
      : [{ ...base, link: generateDeepLink(link, { uid, title, _contentType: 'scrolling_editorial' }) }],
  copy: ({ copy_rich_text }) => [{ ...base, html: copy_rich_text }],
};

function readBlock(block: EditorialBlock, { uid, title }: Place): FeedStackItem[] {
  const [kind = '', value] = Object.entries(block)[0] ?? [];
  if (!isRecord(value) || !Object.hasOwn(readers, kind)) return [];
  const read = readers[kind as keyof Blocks] as (value: unknown, place: Place) => FeedStackItem[];
  return read(value, { uid: value._metadata?.uid ?? uid, title });
}

type CardContent = Partial<NonNullable<DiscoveryCard['discovery_card_content']>>;

/** Converts a story to scroll through. It begins with the texts of the card that opens it. */
export function resolveScrollingEditorial(
  editorial: Partial<ScrollingEditorial>,
  { eyebrow_text: eyebrowText, headline_text: headlineText }: CardContent = {},
): ResolvedBlocks | Record<string, never> {
  const blocks = recordsIn(editorial.scrolling_editorial_blocks);
  if (!blocks.length) return {};
  const meta = metaOf(editorial);
  const texts: FeedStackItem[] = [
    ...(eyebrowText ? [{ ...base, eyebrowText }] : []),
    ...(headlineText ? [{ ...base, headlineText }] : []),
  ];
  return { ...meta, ...base, data: [...texts, ...blocks.flatMap((block) => readBlock(block, meta))] };
}
