import { tr } from '@/i18n';
import type { DropTile } from '@/records/content';
import { getBadgeTextKey, getButtonText, getCollectionLink, getDropSections } from './drops';

const createTile = (headline_text: string, more: Partial<DropTile> = {}): DropTile => ({
  _metadata: { uid: headline_text },
  headline_text,
  copy: '',
  image_video_aem: { imageBaseUrl: '' },
  ...more,
});
const createLink = (link_text_site = '', link_url_app = '', link_url_site = '') => ({
  cta_link_primary: { link_text_site, link_url_app, link_url_site },
});

test('a coming drop is never shown as a past drop, and empty sections are left out', () => {
  const module = {
    tiles_live_and_past: [createTile('Out'), createTile('Over', { past_drop: true })],
    tiles_coming_soon: [createTile('Next', { past_drop: true })],
  };
  const sections = getDropSections(module).map(({ name, tiles }) => [name, ...tiles.map((tile) => tile.headline_text)]);
  expect(sections).toEqual([
    ['Live Now', 'Out'],
    ['Coming Soon', 'Next'],
    ['Past Drops', 'Over'],
  ]);
  expect(getDropSections({ tiles_coming_soon: [] })).toEqual([]);
});

test.each([
  ['its own text', createLink('Have a look'), 'Have a look'],
  ['the default text', createLink(), 'SHOP NOW'],
  ['that the drop is sold out', { ...createLink(), sold_out: true }, 'SOLD OUT'],
  ['that it subscribes to a notification', { push_notification_campaign_id: 'drop' }, 'NOTIFY ME'],
  ['nothing', {}, ''],
])('the button says %s', (_, more, text) => expect(getButtonText(createTile('A', more), tr)).toBe(text));

test.each([
  [createLink('', 'vell://app/shop/products/a', '/c/a'), 'vell://app/shop/products/a?headerTitle=Shirts%20%26%20Tops'],
  [
    createLink('', 'vell://app/shop/products/a?facets=b'),
    'vell://app/shop/products/a?facets=b&headerTitle=Shirts%20%26%20Tops',
  ],
  [createLink(), ''],
  [{}, undefined],
])('the link to the collection of %j', (more, address) =>
  expect(getCollectionLink(createTile('Shirts & Tops', more))).toBe(address),
);

test('an unknown badge becomes “App Exclusive”', () => {
  const badges = ['limited_edition', 'whatever', ''].map((exclusivity) =>
    getBadgeTextKey(createTile('A', { exclusivity })),
  );
  expect(badges.map((key) => key && tr.string(key))).toEqual(['Limited Edition', 'App Exclusive', undefined]);
});
