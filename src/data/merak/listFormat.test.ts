import type { Facet, ProductList } from '@/records/search';
import { toSharedListFormat } from './listFormat';

const createFacet = (code: string, values: string[], selected: string[] = [], category = false) =>
  ({
    code,
    name: code,
    category,
    values: values.map((value) => ({
      code: value,
      name: value,
      selected: selected.includes(value),
      query: { query: { value } },
    })),
  }) as Facet;

const convertList = (facets: Facet[], keyword?: string, letters?: string[], products: object[] = [{}]) =>
  toSharedListFormat({ products, facets } as unknown as ProductList, keyword, letters);
const getSearchQuery = (list: ProductList, value: string) =>
  list.facets.flatMap(({ values }) => values).find(({ code }) => code === value)?.query.query.value;

test('each facet value links to the search with that value toggled; a new price replaces the old one', () => {
  const facets = [
    createFacet('cgid', ['men'], ['men'], true),
    createFacet('c_waist', ['30', '32'], ['32']),
    createFacet('fabric_type', ['denim']),
    createFacet('price', ['(0..50)', '(50..100)'], ['(0..50)']),
  ];
  const list = convertList(facets, 'jeans:relevance:waist:32:price:0..50');
  expect(list.currentQuery.query.value).toBe('jeans:relevance:waist:32:price:0..50');
  expect(['30', '32', 'denim', '(50..100)'].map((value) => getSearchQuery(list, value))).toEqual([
    'jeans::waist:32:price:0..50:waist:30',
    'jeans::price:0..50',
    'jeans::waist:32:price:0..50:fabric_type:denim',
    'jeans::waist:32:price:50..100',
  ]);
  expect(list.facets.map(({ code }) => code)).not.toContain('cgid');
});

test.each([
  [
    ['34', '30', '100'],
    ['30', '34', '100'],
  ],
  [
    ['L', 'S', 'M'],
    ['S', 'M', 'L'],
  ],
])('waists %j are sorted', (waists, expected) => {
  const list = convertList([createFacet('c_waist', waists)], undefined, ['S', 'M', 'L']);
  expect(list.facets[0]?.values.map(({ name }) => name)).toEqual(expected);
});

test.each([
  [{ regularPrice: 5499 }, 5499],
  [{ regularPrice: 5499, softPrice: 3799 }, 3799],
])('the amount to pay for the price %j is %d', (price, value) =>
  expect(convertList([], '', [], [{ price }]).products[0]?.price.value).toBe(value),
);

test('a facet value that is a number or has no query does not break the list', () => {
  const waists = createFacet('c_waist', ['30', '32']);
  const [number, nowhere] = waists.values as { query?: object }[];
  Object.assign(number ?? {}, { query: { query: { value: 30 } } });
  delete nowhere?.query;
  expect(getSearchQuery(convertList([waists]), '30')).toBe('::waist:30');
});

test('an empty result list keeps the filters of the search', () => {
  const keyword = 'jeans::color:Red:waist:50';
  const list = convertList([createFacet('color', ['Blue'])], keyword, [], []);
  expect(list.currentQuery.query.value).toBe(keyword);
  expect(getSearchQuery(list, 'Blue')).toBe(`${keyword}:color:Blue`);
});
