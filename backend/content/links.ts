import type { FacetRecord, LinkAction, LinkRecord, ProductCarousel } from '../../src/records/content.ts';
import type { ContentContext } from './media.ts';

const createLink = (uid: string, link_text: string, link_action: LinkAction): LinkRecord => ({
  _metadata: { uid },
  link_text,
  link_action,
});

export const categoryLink = (uid: string, text: string, category_id: string, facets: FacetRecord[] = []): LinkRecord =>
  createLink(uid, text, { category_deep_link: { category_id, facets } });

export const screenLink = (uid: string, text: string, path: string): LinkRecord =>
  createLink(uid, text, { custom_deep_link: `vell://app/${path}` });

export const storyLink = (
  uid: string,
  text: string,
  story: NonNullable<LinkAction['open_editorial_content']>[number],
) => createLink(uid, text, { open_editorial_content: [story] });

export const productCarousel = (
  { texts }: ContentContext,
  uid: string,
  category_id: string,
  headline_text = '',
): ProductCarousel => ({
  _metadata: { uid },
  category_id,
  category_facets: [],
  hide_category_deep_link: false,
  link_text_optional: texts.all,
  headline_text,
});
