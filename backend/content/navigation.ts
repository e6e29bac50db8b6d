import type { DropsModule, Navigation, NavigationLink } from '../../src/records/content.ts';
import { categories } from '../catalogue/categories.ts';
import type { Desk } from './media.ts';

const toCategory = (category_id: string, link_text: string, facet?: string): NavigationLink => ({
  uid: `nav-${category_id}${facet ? `-${facet.replace(/\W+/g, '-').toLowerCase()}` : ''}`,
  title: link_text,
  _content_type_uid: 'vma_nav_deep_link_category_v1',
  link_text,
  category_link: { category_id, link_text, facets: facet ? [{ facet_type: 'fit', facet_value: facet }] : [] },
});

const group = (uid: string, link_text: string, child_links: NavigationLink[]): NavigationLink => ({
  uid: `nav-${uid}`,
  title: link_text,
  _content_type_uid: 'vma_nav_expandable_link_v1',
  link_text,
  child_links,
});

/** Jeans are looked for by their fit, so these open a list of their own. */
const fits: Record<string, string[]> = {
  men_jeans: ['Harbor Skinny', 'Prospect Slim', 'Foundry Straight', 'Juniper Bootcut', 'Quarry Relaxed', 'Depot Loose'],
  women_jeans: ['Willow Super Skinny', 'Valencia Straight', 'Magnolia Bootcut', 'Clementine Mom', 'Sierra Wide Leg'],
};

const department = (desk: Desk, id: string, name: string): NavigationLink => ({
  ...group(id, name, [
    ...categories
      .filter(({ parent }) => parent === id)
      .map(({ id, name }) => ({
        ...(fits[id]
          ? group(id, name, [toCategory(id, `All ${name}`), ...fits[id].map((fit) => toCategory(id, fit, fit))])
          : toCategory(id, name)),
        image_aem: desk.category(id),
      })),
    { ...toCategory(id, `Shop All ${name}`), image_aem: desk.category(id) },
  ]),
  related_category_id: id,
});

const drops = (desk: Desk): DropsModule => ({
  uid: 'drops',
  title: 'Upcoming drops',
  _content_type_uid: 'module_drops_v1',
  configure_sections: {
    section_live: { headline_text: 'Live Now', copy: 'Small runs. When they are gone, they are gone.' },
    section_coming_soon: { headline_text: 'Coming Soon', copy: 'Be the first to know.' },
    section_past: { headline_text: 'Past Drops', copy: 'The ones that got away.' },
  },
  tiles_live_and_past: [
    {
      _metadata: { uid: 'drop-trucker' },
      headline_text: 'The Indigo Workshop',
      copy: 'Trucker jackets, dyed by hand.',
      image_video_aem: desk.picture('trucker-story'),
      exclusivity: 'limited_edition',
      cta_link_primary: {
        link_text_site: 'SHOP NOW',
        link_url_app: 'vell://app/shop/products/men_jackets',
        link_url_site: '/c/men_jackets',
      },
      past_drop: false,
    },
    {
      _metadata: { uid: 'drop-wide' },
      headline_text: 'Wide Open',
      copy: 'The widest leg that we have ever cut.',
      image_video_aem: desk.picture('wide-open'),
      exclusivity: 'app_only',
      cta_link_primary: {
        link_text_site: 'SHOP NOW',
        link_url_app: 'vell://app/shop/products/women_jeans',
        link_url_site: '/c/women_jeans',
      },
      past_drop: false,
    },
    {
      _metadata: { uid: 'drop-flannel' },
      headline_text: 'Flannel Season',
      copy: 'Heavy checks from one small mill.',
      image_video_aem: desk.picture('flannel-season'),
      exclusivity: 'online_exclusive',
      cta_link_primary: { link_text_site: '', link_url_app: '', link_url_site: '' },
      sold_out: true,
      past_drop: true,
    },
  ],
  tiles_coming_soon: [
    {
      _metadata: { uid: 'drop-gold-loop' },
      headline_text: 'After Dark',
      copy: 'All black, for members first.',
      image_video_aem: desk.picture('gold-loop'),
      exclusivity: 'gold_loop_early_access',
      push_notification_campaign_id: 'drop_after_dark',
    },
    {
      _metadata: { uid: 'drop-mended' },
      headline_text: 'Second Life',
      copy: 'Worn, mended and signed by our tailors.',
      image_video_aem: desk.picture('made-to-mend'),
      push_notification_campaign_id: 'drop_second_life',
    },
  ],
});

export const navigation = (desk: Desk): Navigation[] => [
  {
    uid: 'navigation',
    title: 'Shop navigation',
    links: [
      department(desk, 'vell_clothing_men', 'Men'),
      department(desk, 'vell_clothing_women', 'Women'),
      department(desk, 'vell_clothing_kids', 'Kids'),
      {
        uid: 'nav-drops',
        title: 'Drops',
        _content_type_uid: 'vma_nav_editorial_link_v1',
        link_text: 'Drops',
        open_editoral_content: [
          {
            uid: 'drops-story',
            title: 'Drops',
            _content_type_uid: 'vma_scrolling_editorial_v1',
            scrolling_editorial_blocks: [
              { module_references: { _metadata: { uid: 'drops-modules' }, modules: [drops(desk)] } },
            ],
          },
        ],
      },
    ],
  },
];
