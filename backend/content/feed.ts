import type { DiscoveryCard, DiscoveryFeed, ElevatedProductList, LinkRecord } from '../../src/records/content.ts';
import type { SceneName } from '../pictures/editorials.ts';
import { categoryLink, productCarousel, screenLink, storyLink } from './links.ts';
import type { ContentContext } from './media.ts';
import { createFitStory, createStory, stories } from './stories.ts';
import type { Texts } from './texts/texts.ts';

type CardTexts = Texts['cards']['denim'];

const createCard = (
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

const storyCard =
  (name: keyof typeof stories, isFilm = false) =>
  (context: ContentContext): DiscoveryCard => {
    const texts = context.texts.stories[name];
    return createCard(
      context,
      stories[name].cover,
      texts,
      storyLink(`link-${name}`, texts.link, createStory(context, name)),
      isFilm,
    );
  };

const shopCard = (name: keyof Texts['cards'], scene: SceneName, category: string) => (context: ContentContext) => {
  const texts = context.texts.cards[name];
  return createCard(context, scene, texts, categoryLink(`link-${name}`, texts.link, category));
};

const carouselCard =
  (name: keyof Texts['carousels'], category: string) =>
  (context: ContentContext): DiscoveryCard => ({
    uid: `carousel-${category}`,
    title: context.texts.carousels[name],
    _content_type_uid: 'vma_product_carousel_v1',
    product_carousel: productCarousel(context, `carousel-${category}`, category, context.texts.carousels[name]),
  });

const fitsCard = (context: ContentContext) =>
  createCard(
    context,
    'wide-open',
    context.texts.fits,
    storyLink('link-fits', context.texts.fits.link, createFitStory(context)),
    true,
  );

const nextDropCard = (context: ContentContext) => {
  const texts = context.texts.cards.nextDrop;
  return createCard(context, 'second-life', texts, screenLink('link-drops', texts.link, 'upcomingDrops'));
};

const newForMenCarousel = carouselCard('men', 'men_new');
const newForWomenCarousel = carouselCard('women', 'women_new');
const dressCarousel = carouselCard('dresses', 'women_dresses');
const shirtCarousel = carouselCard('shirts', 'men_shirts');
const kidsCard = shopCard('kids', 'little-ones', 'vell_clothing_kids');
const flannelCard = shopCard('flannel', 'flannel-season', 'men_shirts');

/** The cards on each edition's Discover page, from top to bottom. */
const feeds: Record<ContentContext['edition'], ((context: ContentContext) => DiscoveryCard)[]> = {
  americas: [
    shopCard('denim', 'denim-days', 'new_arrivals'),
    newForMenCarousel,
    storyCard('trucker', true),
    fitsCard,
    dressCarousel,
    storyCard('tailor'),
    nextDropCard,
    kidsCard,
    flannelCard,
    shirtCarousel,
    storyCard('members'),
  ],
  europe: [
    shopCard('coast', 'north-coast', 'new_arrivals'),
    newForMenCarousel,
    storyCard('selvedge', true),
    fitsCard,
    newForWomenCarousel,
    storyCard('tailor'),
    flannelCard,
    shirtCarousel,
    nextDropCard,
    kidsCard,
    storyCard('members'),
  ],
  india: [
    storyCard('indigo'),
    newForMenCarousel,
    fitsCard,
    newForWomenCarousel,
    storyCard('trucker', true),
    shopCard('road', 'long-road', 'vell_clothing_men'),
    dressCarousel,
    storyCard('tailor'),
    kidsCard,
    nextDropCard,
  ],
};

export const discoveryFeed = (context: ContentContext): DiscoveryFeed[] => [
  {
    uid: 'discovery-feed',
    title: 'Discover',
    discovery_feed_layout: [{ discovery_cards: feeds[context.edition].map((write) => write(context)) }],
  },
];

const productListHeader = (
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
  productListHeader(context, 'men', 'men_new', 'men-header'),
  productListHeader(context, 'women', 'women_new', 'women-header'),
  productListHeader(context, 'dresses', 'women_dresses', 'women-header'),
  productListHeader(context, 'kids', 'vell_clothing_kids', 'kids-header'),
];
