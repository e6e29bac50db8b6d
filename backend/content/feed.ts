import type { DiscoveryCard, DiscoveryFeed, ElevatedProductList, LinkRecord } from '../../src/records/content.ts';
import type { SceneName } from '../pictures/editorials.ts';
import { carousel, toCategory, toScreen, toStory } from './links.ts';
import type { ContentContext } from './media.ts';
import { createStory, fitPages, stories } from './stories.ts';
import type { Texts } from './texts/texts.ts';

type CardTexts = Texts['cards']['denim'];

const card = (
  context: ContentContext,
  scene: SceneName,
  texts: CardTexts,
  link: LinkRecord,
  isFilm = false,
): DiscoveryCard => ({
  uid: `card-${scene}`,
  title: texts.headline,
  _content_type_uid: 'vma_discovery_feed_card_v1',
  discovery_card_content: {
    eyebrow_text: texts.eyebrow,
    headline_text: texts.headline,
    background_image_or_video_aem: { image_or_video_aem: isFilm ? context.film(scene) : context.picture(scene) },
    enable_audio_controls: false,
    deep_link_card_id: '',
  },
  card_link: [link],
});

const story =
  (name: keyof typeof stories, isFilm = false) =>
  (context: ContentContext): DiscoveryCard => {
    const texts = context.texts.stories[name];
    return card(
      context,
      stories[name].cover,
      texts,
      toStory(`link-${name}`, texts.link, createStory(context, name)),
      isFilm,
    );
  };

const shopCard = (name: keyof Texts['cards'], scene: SceneName, category: string) => (context: ContentContext) => {
  const texts = context.texts.cards[name];
  return card(context, scene, texts, toCategory(`link-${name}`, texts.link, category));
};

const products =
  (name: keyof Texts['carousels'], category: string) =>
  (context: ContentContext): DiscoveryCard => ({
    uid: `carousel-${category}`,
    title: context.texts.carousels[name],
    _content_type_uid: 'vma_product_carousel_v1',
    product_carousel: carousel(context, `carousel-${category}`, category, context.texts.carousels[name]),
  });

const fits = (context: ContentContext) =>
  card(
    context,
    'wide-open',
    context.texts.fits,
    toStory('link-fits', context.texts.fits.link, fitPages(context)),
    true,
  );

const nextDrop = (context: ContentContext) => {
  const texts = context.texts.cards.nextDrop;
  return card(context, 'second-life', texts, toScreen('link-drops', texts.link, 'upcomingDrops'));
};

const newForMen = products('men', 'men_new');
const newForWomen = products('women', 'women_new');
const dresses = products('dresses', 'women_dresses');
const shirts = products('shirts', 'men_shirts');
const kids = shopCard('kids', 'little-ones', 'vell_clothing_kids');
const flannel = shopCard('flannel', 'flannel-season', 'men_shirts');

/** The cards on each edition's Discover page, from top to bottom. */
const feeds: Record<ContentContext['edition'], ((context: ContentContext) => DiscoveryCard)[]> = {
  americas: [
    shopCard('denim', 'denim-days', 'new_arrivals'),
    newForMen,
    story('trucker', true),
    fits,
    dresses,
    story('tailor'),
    nextDrop,
    kids,
    flannel,
    shirts,
    story('members'),
  ],
  europe: [
    shopCard('coast', 'north-coast', 'new_arrivals'),
    newForMen,
    story('selvedge', true),
    fits,
    newForWomen,
    story('tailor'),
    flannel,
    shirts,
    nextDrop,
    kids,
    story('members'),
  ],
  india: [
    story('indigo'),
    newForMen,
    fits,
    newForWomen,
    story('trucker', true),
    shopCard('road', 'long-road', 'vell_clothing_men'),
    dresses,
    story('tailor'),
    kids,
    nextDrop,
  ],
};

export const discoveryFeed = (context: ContentContext): DiscoveryFeed[] => [
  {
    uid: 'discovery-feed',
    title: 'Discover',
    discovery_feed_layout: [{ discovery_cards: feeds[context.edition].map((write) => write(context)) }],
  },
];

const header = (
  context: ContentContext,
  name: keyof Texts['lists'],
  category_id: string,
  scene: SceneName,
): ElevatedProductList => {
  const [eyebrow_text, headline_text] = context.texts.lists[name];
  return {
    uid: `header-${category_id}`,
    title: headline_text,
    category_id,
    header: { eyebrow_text, headline_text, background_media: context.picture(scene) },
  };
};

/** Headers with a picture, shown above lists of products. */
export const elevatedProductLists = (context: ContentContext): ElevatedProductList[] => [
  header(context, 'men', 'men_new', 'men-header'),
  header(context, 'women', 'women_new', 'women-header'),
  header(context, 'dresses', 'women_dresses', 'women-header'),
  header(context, 'kids', 'vell_clothing_kids', 'kids-header'),
];
