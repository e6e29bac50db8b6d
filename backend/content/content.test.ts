import type { ContentList, DiscoveryFeed, LandingPage, Navigation } from '../../src/records/content.ts';
import { findCategory } from '../catalogue/categories.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { download, Phone } from '../testing.ts';
import { matchesCondition } from './conditions.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

const readContent = async <Entry>(
  content_type: string,
  query: Record<string, string> = {},
): Promise<ContentList<Entry>> => {
  const path = '/mule/vma/cms/v1/vell-zoz/online-live';
  return (await new Phone(backEnd).sendRequest<ContentList<Entry>>('GET', path, { query: { content_type, ...query } }))
    .body;
};

const createVisibilityQuery = (country: string, region: string) => ({
  $and: [
    {
      $or: [
        { 'country_restrictions.region': 'All' },
        { 'country_restrictions.region': region },
        { 'country_restrictions.region': { $exists: false } },
      ],
    },
    {
      $and: [
        { 'country_restrictions.not_allowed': { $ne: country } },
        { $or: [{ 'country_restrictions.allowed': country }, { 'country_restrictions.allowed': [] }] },
      ],
    },
  ],
});

test.each([
  ['no restriction', undefined, true],
  ['a restriction to all regions', { region: 'All', allowed: [], not_allowed: [] }, true],
  ['a restriction to another region', { region: 'Canada', allowed: [], not_allowed: [] }, false],
  ['a restriction that excludes the country', { region: 'Western Europe', allowed: [], not_allowed: ['FR'] }, false],
  ['a restriction to other countries', { region: 'All', allowed: ['DE', 'IT'], not_allowed: [] }, false],
])('shoppers in France see an entry only if its restrictions allow it: %s', (_, country_restrictions, isVisible) => {
  expect(matchesCondition({ country_restrictions }, createVisibilityQuery('FR', 'Western Europe'))).toBe(isVisible);
});

test('a landing page is found by its id, and an unknown id finds nothing', async () => {
  const find = (landing_page_id: string) =>
    readContent<LandingPage>('vma_landing_page_v1', {
      limit: '1',
      query: JSON.stringify({ $and: [{ landing_page_id }, ...createVisibilityQuery('US', 'United States').$and] }),
    });
  expect((await find('tailor-shop')).entries).toMatchObject([{ title: 'Tailor shop' }]);
  expect((await find('nowhere')).entries).toEqual([]);
});

test.each([
  ['en-us', 'US', 'Denim days are here', 'Men'],
  ['fr-ca', 'CA', 'Les jours denim sont là', 'Homme'],
  ['de-de', 'DE', 'Für jedes Wetter angezogen', 'Herren'],
  ['en', 'PL', 'Dressed for any weather', 'Men'],
  ['en-in', 'IN', 'Blue takes its time', 'Men'],
])(
  'the front page for %s in %s has its own texts, and all its links and pictures exist',
  async (locale, country, headline, menu) => {
    const reader = { locale, country };
    const { entries } = await readContent<Navigation>('vma_navigation_v1', reader);
    const feed = await readContent<DiscoveryFeed>('vma_discovery_feed_v1', reader);
    expect(feed.entries[0]?.discovery_feed_layout[0]?.discovery_cards[0]?.title).toBe(headline);
    expect(entries[0]?.links[0]?.link_text).toBe(menu);
    const text = JSON.stringify([entries, feed]);
    const linked = [...text.matchAll(/"(?:related_)?category_id":"(\w+)"/g)].map(([, id]) => id ?? '');
    expect(linked.length).toBeGreaterThan(30);
    expect(linked.filter((id) => !findCategory(id))).toEqual([]);
    const pictures = new Set([...text.matchAll(/"imageBaseUrl":"([^"]+)"/g)].map(([, address]) => address ?? ''));
    for (const address of pictures) expect((await download(`${address}&wid=40`)).type).toBe('image/jpeg');
  },
);
