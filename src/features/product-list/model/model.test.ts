import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import type { ProductTile, Swatch } from '@/records/product';
import type { Facet, Pagination, Sort } from '@/records/search';
import {
  applyTaps,
  getChipTitle,
  getFacetAmount,
  getFormattedFacetTitle,
  getSelectedFacets,
  getVisibleFacets,
  replaceSortOrder,
} from './facets';
import { getNextPageQuery, getPositionInList, isLastPage } from './paging';
import {
  getFirstPageQuery,
  getQueryAfterTap,
  getUnfilteredQuery,
  hasFacets,
  removeSpecialCharacters,
  toSearchQuery,
} from './query';
import { getRedirectTarget, isValidLink } from './redirects';
import { getAccessibilityLabel, getTileSwatches } from './tile';
import { formatTitleWithCount } from './title';

const texts = tr.current();

const createFacet = (code: string, selected: string[], others: string[] = [], name = code): Facet => ({
  code,
  name,
  priority: 1,
  category: false,
  multiSelect: true,
  values: [...selected, ...others].map((value) => ({
    // The back end sends no code for most values.
    code: '',
    name: value,
    count: 1,
    // Some shops send `selected` only for selected values.
    selected: selected.includes(value) || (undefined as unknown as boolean),
    query: { query: { value: `:relevance:${code}:${value}` }, url: '' },
  })),
});
const createPagination = (currentPage: number, totalPages: number) => ({ currentPage, totalPages }) as Pagination;
const products = [{ code: '1' }, { code: '2' }] as ProductTile[];
const sorts: Sort[] = [
  { code: 'relevance', name: 'Featured', selected: false },
  { code: 'price-asc', name: 'Price', selected: true },
];

test.each([
  [createPagination(0, 1), true],
  [createPagination(1, 3), false],
  [createPagination(2, 3), true],
  [{ currentPage: 0 }, false],
  [undefined, false],
])('%j is the last page: %s', (pagination, isLast) => expect(isLastPage(pagination)).toBe(isLast));

test('the next page is requested with the current search and sort order', () => {
  const currentQuery = { query: { value: ':relevance:color:Blue' }, url: '' };
  const list = { products, pagination: createPagination(1, 3), currentQuery, categoryCode: 'jeans', sorts };
  expect(getNextPageQuery(list)).toEqual({
    categoryId: 'jeans',
    keyword: ':relevance:color:Blue',
    currentPage: 2,
    sortBy: 'price-asc',
  });
  expect(getNextPageQuery({ ...list, pagination: createPagination(2, 3) })).toBeUndefined();
  expect(getNextPageQuery({ ...list, products: [], pagination: createPagination(0, 0) })).toBeUndefined();
});

test('a reloaded list keeps its sort order unless another one is given', () => {
  expect(getFirstPageQuery({ categoryCode: 'jeans', sorts }, 'q')).toMatchObject({
    sortBy: 'price-asc',
    currentPage: 0,
  });
  expect(getFirstPageQuery({ sorts }, 'q', '')).toMatchObject({ sortBy: '', keyword: 'q' });
});

test('the position of a product starts at 1, and is 0 if the product is missing', () => {
  expect([
    getPositionInList(products, '2'),
    getPositionInList(products, '3'),
    getPositionInList(undefined, '2'),
  ]).toEqual(['2', '0', '-1']);
});

test.each([
  ['Jeans', 120, 'Jeans (120)'],
  ['Jeans (120)', 7, 'Jeans (7)'],
  ['Jeans (Men)', 120, 'Jeans (120)'],
])('%s with %d results is titled %s', (title, count, text) => expect(formatTitleWithCount(title, count)).toBe(text));

test('a search text loses its special characters, but keeps hyphens, underscores and colons', () => {
  expect(removeSpecialCharacters('501® jean’s! (blue/white) a-b_c:d "e" \\ [f]')).toBe(
    '501® jean’s bluewhite a-b_c:d e  f',
  );
});

test.each([
  ['vka_local', 'mens shirt d’homme relevance'],
  ['merak_local', "men's shirt d'homme relevance!"],
])('%s: a typed colon cannot set a sort order or a filter', (name, keyword) => {
  const current = env;
  enterEnvironment(name);
  const query = toSearchQuery(" men's shirt d'homme:relevance!");
  setEnvironment(current);
  expect(query.keyword).toBe(keyword);
});

test.each([
  ['shirt:relevance', undefined, false, 'shirt'],
  ['shirt:relevance:color:Blue', undefined, true, 'shirt'],
  [':relevance:color:Blue', 'jeans', true, ''],
  // An empty search would find nothing.
  [':relevance:color:Blue', undefined, true, ':relevance'],
  // If a search is not limited to a category, India's shop may send "none" as the category.
  ['shirt::color:Blue', 'none', true, 'shirt'],
])(
  'the search %s in the category %s: whether it has filters, and the search without them',
  (value, categoryCode, isFiltered, text) => {
    const list = { currentQuery: { query: { value }, url: '' }, categoryCode };
    expect(hasFacets(list)).toBe(isFiltered);
    expect(getUnfilteredQuery(list)).toMatchObject({ keyword: text, categoryId: categoryCode });
  },
);

describe('facets', () => {
  const facets = [
    createFacet('cgid', ['Men']),
    createFacet('color', ['Blue', 'Red'], ['Green'], 'COLOR'),
    createFacet('instockStores', ['4321']),
    createFacet('Waist', [], ['32'], 'Waist'),
  ];

  test('each selected value has a chip, and the last chip clears them all', () => {
    const chips = getSelectedFacets(facets, texts);
    expect(chips.map(({ name }) => name)).toEqual(['Blue', 'Red', '4321', 'Clear All']);
    expect(chips.at(-1)).toEqual({ name: 'Clear All', facetCode: 'clearAll' });
    expect(getSelectedFacets([createFacet('color', [], ['Red'])], texts)).toEqual([]);
  });

  test('a chip shows the name of its facet', () => {
    const chip = (facetName: string) => ({ facetName }) as Parameters<typeof getChipTitle>[0];
    expect(getChipTitle(chip('COLOR GROUP'))).toBe('Color Group');
    expect(getChipTitle(chip('instockStores'), 'US')).toBe('In-stock Stores');
    expect(getChipTitle(chip('instockStores'), 'CA')).toBe('Instock Stores');
  });

  test('the number in the title does not count stores and categories', () => expect(getFacetAmount(facets)).toBe(2));

  test('the titles of size facets begin with "SIZE"', () => {
    expect(facets.map((facet) => getFormattedFacetTitle(facet, texts))).toEqual([
      'cgid',
      'COLOR',
      'instockStores',
      'SIZE - Waist',
    ]);
  });

  test.each([
    ['some products can be bought', [{ soldOutForever: false }], [], ['color', 'waist']],
    ['all products are sold out', [{ soldOutForever: true }], [], ['color']],
    ['all products are sold out and a waist is selected', [{ soldOutForever: true }], ['32'], ['color', 'waist']],
  ])('which facets the filter screen shows if %s', (_case, sold, waists, codes) => {
    const all = [
      createFacet('color', [], ['Red']),
      createFacet('waist', waists, ['34']),
      createFacet('x', [], ['y'], 'Sustainability'),
    ];
    expect(getVisibleFacets(all, sold as ProductTile[], createPagination(0, 1)).map(({ code }) => code)).toEqual(codes);
  });

  test('India has a filter for sustainability', () => {
    const before = env;
    enterEnvironment('merak_local');
    const visibleFacets = getVisibleFacets([createFacet('x', [], ['y'], 'Sustainability')]);
    setEnvironment(before);
    expect(visibleFacets).toHaveLength(1);
  });

  test.each([
    [[], ['Blue']],
    [['Red'], ['Blue', 'Red']],
    [['Blue', 'Red', 'Red'], []],
  ])('after taps on %j, the checkboxes change before the filtered list arrives', (taps, ticked) => {
    const [colours] = applyTaps(
      [createFacet('color', ['Blue'], ['Red'])],
      taps.map((value) => ({ facet: 'color', value })),
    );
    expect(colours?.values.filter(({ selected }) => selected).map(({ name }) => name)).toEqual(ticked);
  });

  test('a tap on a filter value uses the search that the loaded list contains for this value', () => {
    const orders = createFacet('sort_by', [], ['Newest']);
    for (const value of orders.values) value.code = 'newest';
    const list = {
      facets: [...facets, orders],
      sorts,
      categoryCode: 'men',
      currentQuery: { query: { value: ':price-asc:color:Blue' }, url: '' },
    };
    const keywordAfter = (code: string, value: string) => getQueryAfterTap(list, { facet: code, value })?.keyword;
    expect(keywordAfter('color', 'Green')).toBe(':relevance:color:Green');
    expect(keywordAfter('sort_by', 'Newest')).toBe(':newest:color:Blue');
    expect(keywordAfter('color', 'Gone')).toBeUndefined();
  });

  test('a new sort order replaces the one in the search text', () => {
    expect(replaceSortOrder(':price-asc:color:Blue', sorts, 'newest')).toBe(':newest:color:Blue');
    expect(replaceSortOrder(':topRated', sorts, 'newest')).toBe(':topRated');
  });
});

test.each([
  ['/giftcards', 'GiftCardsScreen', {}],
  ['/egift-card', 'GiftCardsScreen', {}],
  ['/features/drops', 'UpcomingDropsScreen', {}],
  ['/p/123450000', 'ProductDisplayScreen', { productId: '123450000' }],
  ['/c/men/facets/size/32', 'ProductListScreen', { query: { categoryId: 'men', keyword: ':relevance:size:32' } }],
  ['/c/men/size/32', 'ProductListScreen', { query: { categoryId: 'men', keyword: ':relevance:size:32' } }],
  ['/c/men/facets/', 'ProductListScreen', { query: { categoryId: 'men', keyword: '' } }],
  [
    '/c/men/facets/color/blue/size/32',
    'ProductListScreen',
    { query: { categoryId: 'men', keyword: ':relevance:color:blue/size/32' } },
  ],
  ['/c/men/color/50%', 'ProductListScreen', { query: { categoryId: 'men', keyword: ':relevance:color:50%' } }],
])('a search can redirect to %s', (path, name, passProps) => {
  expect(isValidLink(path)).toBe(true);
  expect(getRedirectTarget(path)).toMatchObject({ name, passProps });
});

test.each([undefined, '', '/p/12345-0000', '/p/1?x=1', 'https://example.com/p/1', '/stores'])(
  'a search cannot redirect to %s',
  (path) => expect(isValidLink(path)).toBe(false),
);

test.each(['vke_local', 'merak_local'])(
  '%s: searches for gift cards do not redirect, because the app has no page for them',
  (name) => {
    const current = env;
    enterEnvironment(name);
    expect(isValidLink('/giftcard')).toBe(false);
    setEnvironment(current);
  },
);

describe('product tiles', () => {
  const price = { regularPriceFormattedValue: '$60', softPriceFormattedValue: '$40', hardPriceFormattedValue: '$30' };

  test.each([
    [{ price }, 'Jeans,\n$30 marked down from $40 marked down from $60,\n,\n'],
    [{ price: { ...price, hardPriceFormattedValue: '' } }, 'Jeans,\n$40 marked down from $60,\n,\n'],
    [{ soldOutForever: true, preOrder: true }, 'Jeans,\n,\nPreorder,\nSold Out, alert,\n'],
    [{ soldOutForever: true, comingSoon: true }, 'Jeans,\n,\n,\nComing Soon,\n'],
  ])('the screen reader text for %j', (more, label) => {
    const product = { code: '1', name: 'Jeans', ...more } as Parameters<typeof getAccessibilityLabel>[0];
    expect(getAccessibilityLabel(product, false, texts)).toBe(label);
  });

  test('a tile shows the last four colours, and the number of further colours', () => {
    const option = (code: string) => ({
      code,
      variantOptionQualifiers: [{ qualifier: 'swatch' as const, value: code }],
    });
    const { visibleSwatches, hiddenCount } = getTileSwatches({
      variantOptions: ['1', '2', '3', '4', '5', '6'].map(option),
    });
    expect([visibleSwatches.map(({ imageUrl }) => imageUrl), hiddenCount]).toEqual([['3', '4', '5', '6'], 2]);
    expect(getTileSwatches({ variantOptions: ['1', '2', '3', '4'].map(option) }).hiddenCount).toBe(0);
    const swatches = [true, false].map((purchasable) => ({ code: String(purchasable), imageUrl: 'x', purchasable }));
    expect(getTileSwatches({ swatches: swatches as Swatch[] }).visibleSwatches).toMatchObject([{ code: 'true' }]);
  });
});
