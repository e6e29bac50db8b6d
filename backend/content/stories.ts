import type {
  DiscoveryCard,
  DiscoveryFeed,
  EditorialBlock,
  ElevatedProductList,
  ElevatedProductPage,
  LandingPage,
  PagedEditorial,
  ScrollingEditorial,
  Sweepstakes,
} from '../../src/records/content.ts';
import type { SceneName } from '../pictures/editorials.ts';
import { carousel, toCategory, toScreen, toStory } from './links.ts';
import type { Desk } from './media.ts';

const copy = (uid: string, html: string): EditorialBlock => ({ copy: { _metadata: { uid }, copy_rich_text: html } });
const spacer = (uid: string, height: number): EditorialBlock => ({
  spacer: { _metadata: { uid }, spacer: `${height}px` },
});

const fullPicture = (desk: Desk, scene: SceneName, text: string): EditorialBlock => ({
  full_height_media: {
    _metadata: { uid: `full-${scene}` },
    full_height_media: desk.picture(scene),
    media_alt_text: text,
  },
});

const halfPicture = (desk: Desk, scene: SceneName, text: string): EditorialBlock => ({
  half_height_media: {
    _metadata: { uid: `half-${scene}` },
    half_height_media: desk.picture(scene),
    media_alt_text: text,
  },
});

const scrolling = (uid: string, title: string, blocks: EditorialBlock[]): ScrollingEditorial => ({
  uid,
  title,
  _content_type_uid: 'vma_scrolling_editorial_v1',
  scrolling_editorial_blocks: blocks,
});

const truckerStory = (desk: Desk): ScrollingEditorial =>
  scrolling('trucker-story', 'The Trucker Jacket', [
    fullPicture(desk, 'trucker-story', 'A blue trucker jacket on a blue wall'),
    spacer('trucker-space', 24),
    copy(
      'trucker-copy',
      '<h2>Two pockets, seven buttons</h2><p>Made for people who loaded trucks for a living, and worn by everybody since. The seams meet in a V, so that it sits close without holding you back.</p>',
    ),
    { product_carousel: carousel('trucker-carousel', 'men_jackets', 'Find yours') },
    copy('trucker-care', '<p>Wash it rarely, cold and inside out. Let it dry in the shade.</p>'),
    { cta_link: toCategory('trucker-all', 'Shop trucker jackets', 'men_jackets') },
  ]);

const mendingStory = (desk: Desk): ScrollingEditorial =>
  scrolling('made-to-mend', 'Made to mend', [
    fullPicture(desk, 'made-to-mend', 'Dark jeans beside a canvas bag'),
    copy(
      'mend-copy',
      '<h2>The best jeans are the ones you have</h2><p>Bring them to one of our tailor shops. We patch, hem and darn, while you wait.</p>',
    ),
    halfPicture(desk, 'men-header', 'A jacket, jeans and a shirt'),
    { cta_link: toScreen('mend-stores', 'Find a tailor shop', 'findAStore') },
  ]);

const fitPages = (desk: Desk): PagedEditorial => ({
  uid: 'fit-pages',
  title: 'Find your fit',
  _content_type_uid: 'vma_paged_editorial_v1',
  pages: [
    {
      background_media: desk.picture('wide-open'),
      overlay_color: 'Dark Foreground, Light Background',
      eyebrow_text: 'Fit one',
      headline_text: 'Wide leg, high rise',
      cta_link: toCategory('fit-wide', 'Shop wide leg', 'women_jeans', [
        { facet_type: 'fit', facet_value: 'Sierra Wide Leg' },
      ]),
      _metadata: { uid: 'fit-page-wide' },
    },
    {
      background_media: desk.picture('denim-days'),
      overlay_color: 'Light Foreground, Dark Background',
      eyebrow_text: 'Fit two',
      headline_text: 'Straight from waist to hem',
      cta_link: toCategory('fit-straight', 'Shop straight', 'women_jeans', [
        { facet_type: 'fit', facet_value: 'Valencia Straight' },
      ]),
      _metadata: { uid: 'fit-page-straight' },
    },
  ],
});

const sweepstakes: Sweepstakes = {
  _metadata: { uid: 'sweepstakes' },
  sweepstakes_id: 'vells-year-of-denim',
  rules_modal_link_text: 'See the rules',
  rules_modal: [
    {
      copy: {
        copy: '<p>No purchase necessary. One entry a day for each member. Ends on the last day of the month.</p>',
      },
    },
    { link: { custom_deep_link: 'vell://app/contactUs' } },
  ],
  enter_sweepstakes: {
    headline_text: 'Win a year of denim',
    copy: 'Twelve pairs, one for each month. Enter with your member address:',
  },
  max_entries_confirmation: { headline_text: 'You are in already', copy: 'We have all the entries that you can send.' },
  success_confirmation: { headline_text: 'Good luck', copy: 'Your entry has arrived. We write to you at:' },
  error_confirmation: { headline_text: 'That did not work', copy: 'Please try it again.' },
};

const membersStory = (desk: Desk): ScrollingEditorial =>
  scrolling('gold-loop-story', 'For members', [
    fullPicture(desk, 'gold-loop', 'A black trucker jacket'),
    copy(
      'gold-loop-copy',
      '<h2>First in line</h2><p>Members see new things two days before everybody else, and get free shipping on top.</p>',
    ),
    { sweepstakes_contest: sweepstakes },
  ]);

const filmed: SceneName[] = ['trucker-story', 'wide-open'];

const card = (
  desk: Desk,
  scene: SceneName,
  eyebrow: string,
  headline: string,
  link: NonNullable<DiscoveryCard['card_link']>[number],
): DiscoveryCard => ({
  uid: `card-${scene}`,
  title: headline,
  _content_type_uid: 'vma_discovery_feed_card_v1',
  discovery_card_content: {
    eyebrow_text: eyebrow,
    headline_text: headline,
    background_image_or_video_aem: {
      image_or_video_aem: filmed.includes(scene) ? desk.film(scene) : desk.picture(scene),
    },
    enable_audio_controls: false,
    deep_link_card_id: '',
  },
  card_link: [link],
});

const carouselCard = (category: string, headline: string): DiscoveryCard => ({
  uid: `carousel-${category}`,
  title: headline,
  _content_type_uid: 'vma_product_carousel_v1',
  product_carousel: carousel(`carousel-${category}`, category, headline),
});

export const discoveryFeed = (desk: Desk): DiscoveryFeed[] => [
  {
    uid: 'discovery-feed',
    title: 'Discover',
    locale: 'en-us',
    discovery_feed_layout: [
      {
        discovery_cards: [
          card(
            desk,
            'denim-days',
            'New season',
            'Denim days are here',
            toCategory('link-denim', 'Shop new jeans', 'new_arrivals'),
          ),
          carouselCard('men_new', 'New for men'),
          card(
            desk,
            'trucker-story',
            'The icon',
            'The trucker, explained',
            toStory('link-trucker', 'Read the story', truckerStory(desk)),
          ),
          card(desk, 'wide-open', 'Find your fit', 'Wide open', toStory('link-fit', 'See the fits', fitPages(desk))),
          carouselCard('women_dresses', 'Dresses for warm days'),
          card(
            desk,
            'made-to-mend',
            'Tailor shop',
            'Made to mend',
            toStory('link-mend', 'Learn how', mendingStory(desk)),
          ),
          card(
            desk,
            'little-ones',
            'Kids',
            'For little ones',
            toCategory('link-kids', 'Shop kids', 'vell_clothing_kids'),
          ),
          card(desk, 'gold-loop', 'Members', 'First in line', toStory('link-members', 'See how', membersStory(desk))),
        ],
      },
    ],
  },
];

export const landingPages = (desk: Desk): LandingPage[] => [
  { uid: 'landing-trucker', title: 'The Trucker Jacket', landing_page_id: 'trucker', stories: [truckerStory(desk)] },
  { uid: 'landing-mending', title: 'Made to mend', landing_page_id: 'made-to-mend', stories: [mendingStory(desk)] },
  { uid: 'landing-members', title: 'For members', landing_page_id: 'gold-loop', stories: [membersStory(desk)] },
];

export const elevatedProductPages = (desk: Desk): ElevatedProductPage[] => [
  { uid: 'elevated-trucker', title: 'The Trucker Jacket', stories: [truckerStory(desk)] },
];

const header = (
  desk: Desk,
  category_id: string,
  scene: SceneName,
  eyebrow_text: string,
  headline_text: string,
): ElevatedProductList => ({
  uid: `header-${category_id}`,
  title: headline_text,
  category_id,
  header: { eyebrow_text, headline_text, background_media: desk.picture(scene) },
});

export const elevatedProductLists = (desk: Desk): ElevatedProductList[] => [
  header(desk, 'men_new', 'men-header', 'Just in', 'New for men'),
  header(desk, 'women_new', 'women-header', 'Just in', 'New for women'),
  header(desk, 'women_dresses', 'women-header', 'Warm days', 'Dresses'),
  header(desk, 'vell_clothing_kids', 'kids-header', 'Kids', 'Ready for anything'),
];
