import type {
  EditorialBlock,
  ElevatedProductPage,
  LandingPage,
  LinkRecord,
  PagedEditorial,
  ScrollingEditorial,
  Sweepstakes,
} from '../../src/records/content.ts';
import type { SceneName } from '../pictures/editorials.ts';
import { categoryLink, productCarousel, screenLink } from './links.ts';
import type { ContentContext } from './media.ts';
import type { Texts } from './texts/texts.ts';

type StoryName = keyof Texts['stories'];

type Story = {
  /** The picture on the card that opens the story. A story without a card begins with this picture. */
  cover: SceneName;
  /** The picture in the middle of the story. */
  detail?: SceneName;
  /** Products of this category follow the text. */
  category?: string;
  link(text: string): LinkRecord;
};

export const stories: Record<StoryName, Story> = {
  trucker: {
    cover: 'trucker-story',
    detail: 'long-road',
    category: 'men_jackets',
    link: (text) => categoryLink('trucker-all', text, 'men_jackets'),
  },
  tailor: {
    cover: 'tailor-shop',
    detail: 'made-to-mend',
    link: (text) => screenLink('tailor-stores', text, 'findAStore'),
  },
  selvedge: {
    cover: 'turned-up',
    detail: 'second-life',
    category: 'men_jeans',
    link: (text) => categoryLink('selvedge-all', text, 'men_jeans'),
  },
  indigo: {
    cover: 'indigo-days',
    detail: 'trucker-story',
    category: 'women_jackets',
    link: (text) => categoryLink('indigo-all', text, 'women_jackets'),
  },
  members: { cover: 'gold-loop', link: (text) => screenLink('members-benefits', text, 'benefits') },
};

const textBlock = (uid: string, html: string): EditorialBlock => ({
  copy: { _metadata: { uid }, copy_rich_text: html },
});

const fullPicture = (context: ContentContext, scene: SceneName, media_alt_text: string): EditorialBlock => ({
  full_height_media: { _metadata: { uid: `full-${scene}` }, full_height_media: context.picture(scene), media_alt_text },
});

/** The ratio of 1:1 makes the app show only the middle of a tall picture. */
const halfPicture = (context: ContentContext, scene: SceneName, media_alt_text: string): EditorialBlock => ({
  half_height_media: {
    _metadata: { uid: `half-${scene}` },
    half_height_media: { ...context.picture(scene), aspectRatioWidth: 1, aspectRatioLength: 1 },
    media_alt_text,
  },
});

const sweepstakes = ({ texts }: ContentContext): Sweepstakes => {
  const { rulesLink, rules, enter, full, success, error } = texts.sweepstakes;
  const step = ([headline_text, copy]: [string, string]) => ({ headline_text, copy });
  return {
    _metadata: { uid: 'sweepstakes' },
    sweepstakes_id: 'vells-year-of-denim',
    rules_modal_link_text: rulesLink,
    rules_modal: [{ copy: { copy: rules } }],
    enter_sweepstakes: step(enter),
    max_entries_confirmation: step(full),
    success_confirmation: step(success),
    error_confirmation: step(error),
  };
};

export function createStory(context: ContentContext, name: StoryName): ScrollingEditorial {
  const { detail, category, link } = stories[name];
  const texts = context.texts.stories[name];
  const [opening = '', ...rest] = texts.copy;
  // Only the loyalty programme of the Americas has sweepstakes.
  const hasSweepstakes = name === 'members' && context.edition === 'americas';
  return {
    uid: `story-${name}`,
    title: texts.headline,
    _content_type_uid: 'vma_scrolling_editorial_v1',
    scrolling_editorial_blocks: [
      textBlock(`${name}-opening`, opening),
      ...(detail ? [halfPicture(context, detail, texts.detail)] : []),
      ...rest.map((html, i) => textBlock(`${name}-${i}`, html)),
      ...(category
        ? [{ product_carousel: productCarousel(context, `${name}-carousel`, category, texts.products) }]
        : []),
      hasSweepstakes ? { sweepstakes_contest: sweepstakes(context) } : { cta_link: link(texts.shop) },
    ],
  };
}

const fitSeeds = [
  { name: 'wide', scene: 'high-rise', category: 'women_jeans', fit: 'Sierra Wide Leg' },
  { name: 'straight', scene: 'straight-seam', category: 'women_jeans', fit: 'Valencia Straight' },
  { name: 'relaxed', scene: 'back-pocket', category: 'men_jeans', fit: 'Quarry Relaxed' },
] as const;

/** A story about three fits of jeans, with pages that shoppers swipe through. */
export const createFitStory = (context: ContentContext): PagedEditorial => ({
  uid: 'fit-pages',
  title: context.texts.fits.eyebrow,
  _content_type_uid: 'vma_paged_editorial_v1',
  pages: fitSeeds.map(({ name, scene, category, fit }) => {
    const { eyebrow, headline, link } = context.texts.fits[name];
    return {
      background_media: context.picture(scene),
      overlay_color: 'Light Foreground, Dark Background',
      eyebrow_text: eyebrow,
      headline_text: headline,
      cta_link: categoryLink(`fit-${name}`, link, category, [{ facet_type: 'fit', facet_value: fit }]),
      _metadata: { uid: `fit-page-${name}` },
    };
  }),
});

/**
 * Creates a story that is not opened from a card in the feed. The shopper has not seen its cover picture yet, so the
 * story begins with it.
 */
function createStandaloneStory(context: ContentContext, name: StoryName): ScrollingEditorial {
  const story = createStory(context, name);
  const cover = fullPicture(context, stories[name].cover, context.texts.stories[name].cover);
  return { ...story, scrolling_editorial_blocks: [cover, ...story.scrolling_editorial_blocks] };
}

/** The stories that links from outside can open, by the id in the link. */
const storiesByPageId: Record<string, StoryName> = {
  trucker: 'trucker',
  'tailor-shop': 'tailor',
  selvedge: 'selvedge',
  indigo: 'indigo',
  'gold-loop': 'members',
};

export const landingPages = (context: ContentContext): LandingPage[] =>
  Object.entries(storiesByPageId).map(([landing_page_id, name]) => ({
    uid: `landing-${name}`,
    title: context.texts.stories[name].eyebrow,
    landing_page_id,
    stories: [createStandaloneStory(context, name)],
  }));

export const elevatedProductPages = (context: ContentContext): ElevatedProductPage[] => [
  {
    uid: 'elevated-trucker',
    title: context.texts.stories.trucker.headline,
    stories: [createStandaloneStory(context, 'trucker')],
  },
];
