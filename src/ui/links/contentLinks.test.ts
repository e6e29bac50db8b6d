import { navigation } from '@/platform/navigation';
import type { LinkAction } from '@/records/content';
import { findDeepLink, pushDeepLink, pushSpecificCategory } from './contentLinks';

const shopLink = 'vell://app/shop';
const facets = [
  { facet_type: 'color', facet_value: 'Blue' },
  { facet_type: 'fit', facet_value: 'Slim & Straight' },
];

test.each<[LinkAction | undefined, string]>([
  [undefined, ''],
  [{ category_deep_link: { category_id: '', facets: [] } }, ''],
  [{ custom_deep_link: 'vell://app/cart', product_id_deep_link: '1' }, 'vell://app/cart'],
  [{ product_id_deep_link: '100000001' }, `${shopLink}/product/100000001`],
  [
    { category_deep_link: { category_id: 'men', facets: [] } },
    `${shopLink}/products/men?headerTitle=Tops%20%26%20More`,
  ],
  [
    { category_deep_link: { category_id: 'men', facets } },
    `${shopLink}/products/men?facets=:relevance:color:Blue:fit:Slim%20%26%20Straight&headerTitle=Tops%20%26%20More`,
  ],
])('%j becomes the app link "%s"', (link_action, link) =>
  expect(findDeepLink({ link_action, link_text: 'Tops & More' })).toBe(link),
);

test('a category opens as a product list that is filtered by the facets', () => {
  const push = jest.spyOn(navigation, 'push').mockRejectedValue(new Error('gone'));
  pushSpecificCategory('Home', 'men', 'Men', facets);
  pushSpecificCategory('Home');
  const queries = push.mock.calls.map(([, { component }]) => component.passProps);
  expect(queries).toMatchObject([
    { query: { categoryId: 'men', currentPage: 0, keyword: ':relevance:color:Blue:fit:Slim & Straight' } },
    { query: { categoryId: '', keyword: '' }, headerTitle: '' },
  ]);
});

test('only https pages open with a title', () => {
  const show = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  pushDeepLink('https://example.com/', 'Care');
  pushDeepLink('http://example.com/', 'Care');
  const titles = show.mock.calls.map(([layout]) => JSON.stringify(layout).includes('"headerTitle":"Care"'));
  expect(titles).toEqual([true, false]);
});
