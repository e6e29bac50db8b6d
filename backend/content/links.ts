import type { FacetRecord, LinkAction, LinkRecord, ProductCarousel } from '../../src/records/content.ts';
import type { ContentContext } from './media.ts';

const link = (uid: string, link_text: string, link_action: LinkAction): LinkRecord => ({
  _metadata: { uid },
  link_text,
  link_action,
});

export const toCategory = (uid: string, text: string, category_id: string, facets: FacetRecord[] = []): LinkRecord =>
  link(uid, text, { category_deep_link: { category_id, facets } });

export const toScreen = (uid: string, text: string, path: string): LinkRecord =>
  link(uid, text, { custom_deep_link: `vell://app/${path}` });

export const toStory = (uid: string, text: string, story: NonNullable<LinkAction['open_editorial_content']>[number]) =>
  link(uid, text, { open_editorial_content: [story] });

export const carousel = (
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
