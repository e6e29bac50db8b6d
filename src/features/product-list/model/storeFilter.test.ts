import type { Facet } from '@/records/search';
import { hasProductsInStore, setStoreFilter } from './storeFilter';

test.each([
  ['', '1101', ':relevance:instockStores:1101'],
  ['jeans', '1101', 'jeans:relevance:instockStores:1101'],
  [':relevance:color:Blue', '1101', ':relevance:color:Blue:instockStores:1101'],
  [':relevance:instockStores:987:color:Blue', '1101', ':relevance:color:Blue:instockStores:1101'],
  [':relevance:color:Blue:instockStores:1101', '', ':relevance:color:Blue'],
])('the search "%s" with the store "%s" becomes "%s"', (search, store, narrowed) =>
  expect(setStoreFilter(search, store)).toBe(narrowed),
);

test('a store has products of the list if it is among the values of the store filter', () => {
  const value = { name: 'Market Street', query: { query: { value: ':relevance:instockStores:1101' } } };
  const facets = [
    { code: 'color', values: [] },
    { code: 'instockStores', values: [value] },
  ] as unknown as Facet[];
  expect([
    hasProductsInStore(facets, '1101'),
    hasProductsInStore(facets, '101'),
    hasProductsInStore([], '1101'),
  ]).toEqual([true, false, false]);
});
