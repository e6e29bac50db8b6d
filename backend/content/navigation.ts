import type { Navigation, NavigationLink } from '../../src/records/content.ts';
import { categories, findCategory } from '../catalogue/categories.ts';
import { translate } from '../languages/languages.ts';
import { drops } from './drops.ts';
import type { ContentContext } from './media.ts';

const categoryMenuLink = (category_id: string, link_text: string, facet?: string): NavigationLink => ({
  uid: `nav-${category_id}${facet ? `-${facet.replace(/\W+/g, '-').toLowerCase()}` : ''}`,
  title: link_text,
  _content_type_uid: 'vma_nav_deep_link_category_v1',
  link_text,
  category_link: { category_id, link_text, facets: facet ? [{ facet_type: 'fit', facet_value: facet }] : [] },
});

const expandableLink = (uid: string, link_text: string, child_links: NavigationLink[]): NavigationLink => ({
  uid: `nav-${uid}`,
  title: link_text,
  _content_type_uid: 'vma_nav_expandable_link_v1',
  link_text,
  child_links,
});

/** Shoppers look for jeans by their fit, so these two categories have a submenu with fits. */
const fitsByCategory: Record<string, string[]> = {
  men_jeans: ['Harbor Skinny', 'Prospect Slim', 'Foundry Straight', 'Juniper Bootcut', 'Quarry Relaxed', 'Depot Loose'],
  women_jeans: ['Willow Super Skinny', 'Valencia Straight', 'Magnolia Bootcut', 'Clementine Mom', 'Sierra Wide Leg'],
};

function departmentMenu(context: ContentContext, id: string): NavigationLink {
  const { allOf, everythingFor } = context.texts.menu;
  const nameOf = (category: string) => translate(findCategory(category)?.name ?? '', context.language);
  const subcategories = categories.filter(({ parent }) => parent === id);
  return {
    ...expandableLink(id, nameOf(id), [
      ...subcategories.map(({ id }) => ({
        ...(fitsByCategory[id]
          ? expandableLink(id, nameOf(id), [
              categoryMenuLink(id, allOf(nameOf(id))),
              ...fitsByCategory[id].map((fit) => categoryMenuLink(id, fit, fit)),
            ])
          : categoryMenuLink(id, nameOf(id))),
        image_aem: context.category(id),
      })),
      { ...categoryMenuLink(id, everythingFor(nameOf(id))), image_aem: context.category(id) },
    ]),
    related_category_id: id,
  };
}

export const navigation = (context: ContentContext): Navigation[] => [
  {
    uid: 'navigation',
    title: 'Shop navigation',
    links: [
      departmentMenu(context, 'vell_clothing_men'),
      departmentMenu(context, 'vell_clothing_women'),
      departmentMenu(context, 'vell_clothing_kids'),
      {
        uid: 'nav-drops',
        title: context.texts.drops.title,
        _content_type_uid: 'vma_nav_editorial_link_v1',
        link_text: context.texts.drops.title,
        open_editoral_content: [
          {
            uid: 'drops-story',
            title: 'Drops',
            _content_type_uid: 'vma_scrolling_editorial_v1',
            scrolling_editorial_blocks: [
              { module_references: { _metadata: { uid: 'drops-modules' }, modules: [drops(context)] } },
            ],
          },
        ],
      },
    ],
  },
];
