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

test('only a published drop can be a past drop, and empty sections are left out', () => {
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
  ['the default text', link(), 'SHOP NOW'],
  ['that the drop is sold out', { ...link(), sold_out: true }, 'SOLD OUT'],
  ['that it subscribes to a notification', { push_notification_campaign_id: 'drop' }, 'NOTIFY ME'],
  ['nothing', {}, ''],
])('the button says %s', (_, more, text) => expect(actionTextOf(tile('A', more), tr)).toBe(text));

test.each([
  [link('', 'vell://app/shop/products/a', '/c/a'), 'vell://app/shop/products/a?headerTitle=Shirts%20%26%20Tops'],
  [
    link('', 'vell://app/shop/products/a?facets=b'),
    'vell://app/shop/products/a?facets=b&headerTitle=Shirts%20%26%20Tops',
  ],
  [link(), ''],
  [{}, undefined],
])('the link to the collection of %j', (more, address) =>
  expect(collectionLink(tile('Shirts & Tops', more))).toBe(address),
);

test('an unknown badge becomes “App Exclusive”', () => {
  const badges = ['limited_edition', 'whatever', ''].map((exclusivity) => badgeOf(tile('A', { exclusivity })));
  expect(badges.map((key) => key && tr.string(key))).toEqual(['Limited Edition', 'App Exclusive', undefined]);
});
