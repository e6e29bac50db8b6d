import { tr } from '@/i18n';
import type { DropTile } from '@/records/content';
import { actionTextOf, badgeOf, collectionLink, sectionsOf } from './drops';

const tile = (headline_text: string, more: Partial<DropTile> = {}): DropTile => ({
  _metadata: { uid: headline_text },
  headline_text,
  copy: '',
  image_video_aem: { imageBaseUrl: '' },
  ...more,
});
const link = (link_text_site = '', link_url_app = '', link_url_site = '') => ({
  cta_link_primary: { link_text_site, link_url_app, link_url_site },
});

test('only what is out can be over, and empty sections are left out', () => {
  const module = {
    tiles_live_and_past: [tile('Out'), tile('Over', { past_drop: true })],
    tiles_coming_soon: [tile('Next', { past_drop: true })],
  };
  const shown = sectionsOf(module).map(({ name, tiles }) => [name, ...tiles.map((one) => one.headline_text)]);
  expect(shown).toEqual([
    ['Live Now', 'Out'],
    ['Coming Soon', 'Next'],
    ['Past Drops', 'Over'],
  ]);
  expect(sectionsOf({ tiles_coming_soon: [] })).toEqual([]);
});

test.each([
  ['its own text', link('Have a look'), 'Have a look'],
  ['the usual text', link(), 'SHOP NOW'],
  ['that it is gone', { ...link(), sold_out: true }, 'SOLD OUT'],
  ['an offer to be told', { push_notification_campaign_id: 'drop' }, 'NOTIFY ME'],
  ['nothing', {}, ''],
])('on the button stands %s', (_, more, text) => expect(actionTextOf(tile('A', more), tr)).toBe(text));

test.each([
  [link('', 'vell://app/shop/products/a', '/c/a'), 'vell://app/shop/products/a?headerTitle=Shirts%20%26%20Tops'],
  [
    link('', 'vell://app/shop/products/a?facets=b'),
    'vell://app/shop/products/a?facets=b&headerTitle=Shirts%20%26%20Tops',
  ],
  [link(), ''],
  [{}, undefined],
])('the collection of %j', (more, address) => expect(collectionLink(tile('Shirts & Tops', more))).toBe(address));

test('a badge that nobody knows is the app’s own', () => {
  const badges = ['limited_edition', 'whatever', ''].map((exclusivity) => badgeOf(tile('A', { exclusivity })));
  expect(badges.map((key) => key && tr.string(key))).toEqual(['Limited Edition', 'App Exclusive', undefined]);
});
