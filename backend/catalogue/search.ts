import type { Facet, ProductList } from '../../src/records/search.ts';
import type { CountryCode } from '../countries.ts';
import type { Shop } from '../http/call.ts';
import { translate } from '../languages/languages.ts';
import { type Item, priceOf, type Style } from './catalogue.ts';
import type { Category } from './categories.ts';
import { facetRules } from './facets.ts';
import { formatQuery, type Query, toggleFilter } from './query.ts';
import { productTile } from './records.ts';
import { correctSpelling, createTextFilter, markSearchedWords } from './searchWords.ts';
import { items } from './styles.ts';

type SearchScope = { category?: Category; country: CountryCode; language?: string };

export type SearchRequest = SearchScope & { query: Query; page: number; pageSize: number };

const sortOptions = new Map<string, { name: string; compare?(a: Item, b: Item): number }>([
  ['relevance', { name: 'Featured' }],
  ['newest', { name: 'Newest', compare: (a, b) => b.style.newness - a.style.newness }],
  ['topRated', { name: 'Top Rated', compare: (a, b) => b.style.rating - a.style.rating }],
  ['price-asc', { name: 'Price: Low to High', compare: (a, b) => priceOf(a, 'US').now - priceOf(b, 'US').now }],
  ['price-desc', { name: 'Price: High to Low', compare: (a, b) => priceOf(b, 'US').now - priceOf(a, 'US').now }],
]);

/** For these searches, the app opens another page in place of a list. */
const redirectsByText = new Map([
  ...['gift card', 'giftcard', 'geschenkkarte', 'carte-cadeau', 'carte cadeau'].map(
    (text) => [text, '/giftcard'] as const,
  ),
  ['drops', '/features/drops'],
  ...Object.entries({ 'Gift Cards': '/giftcard', Sale: '/c/sale', 'New Arrivals': '/c/new_arrivals' }).flatMap(
    ([name, page]) => ['en', 'de', 'fr'].map((language) => [translate(name, language).toLowerCase(), page] as const),
  ),
]);

/** A list shows each style only once, in the colour that comes first in the results. */
function keepOneItemPerStyle(results: readonly Item[]): Item[] {
  const itemsByStyle = new Map<Style, Item>();
  for (const item of results) if (!itemsByStyle.has(item.style)) itemsByStyle.set(item.style, item);
  return [...itemsByStyle.values()];
}

const sortedSizes = ['XXS', 'XS', 'S', 'M', 'L', 'XL', 'XXL'];
const compareSizes = (a: string, b: string): number =>
  sortedSizes.includes(a) && sortedSizes.includes(b)
    ? sortedSizes.indexOf(a) - sortedSizes.indexOf(b)
    : a.localeCompare(b, 'en', { numeric: true });

type FilteredProducts = { listedItems: Item[]; facets: Facet[]; respelt?: string };

/** Only the Americas sell gift cards in the app. */
const isSoldIn = (country: CountryCode, { style }: Item) => !style.line.giftCard || ['US', 'CA'].includes(country);

/** A product must match at least one selected value of each filter. */
function filterProducts(
  { catalogue }: Shop,
  query: Query,
  { category, country, language }: SearchScope,
  addressOf: (query: string) => string,
): FilteredProducts {
  const inCategory = items.filter((item) => isSoldIn(country, item) && category?.includesItem(item) !== false);
  let inText = query.text ? inCategory.filter(createTextFilter(query.text)) : inCategory;
  const respelt = inText.length ? undefined : correctSpelling(query.text);
  if (respelt) inText = inCategory.filter(createTextFilter(respelt));

  const filtersByFacet = Map.groupBy(query.filters, ([facet]) => facet);
  const isSelected = (facet: string, value: string) =>
    !!filtersByFacet.get(facet)?.some(([, selectedValue]) => selectedValue === value);
  const passes = (item: Item, except?: string): boolean =>
    facetRules.every(
      ({ code, valuesOf }) =>
        code === except ||
        !filtersByFacet.has(code) ||
        valuesOf(item, catalogue, country).some((value) => isSelected(code, value)),
    );

  const matchingItems = filtersByFacet.size ? inText.filter((item) => passes(item)) : inText;
  const compare = sortOptions.get(query.sort)?.compare;

  const facets = facetRules.map(({ code, name, valuesOf, label }, i): Facet => {
    // Selecting another value of the same filter adds products, so the counts ignore the filter's selected values.
    const countedItems = filtersByFacet.has(code) ? inText.filter((item) => passes(item, code)) : matchingItems;
    const holders = new Map<string, Set<Style>>();
    for (const item of countedItems)
      for (const value of valuesOf(item, catalogue, country))
        holders.set(value, (holders.get(value) ?? new Set()).add(item.style));
    const values = [...holders]
      .sort(([a], [b]) => compareSizes(a, b))
      .map(([value, { size }]) => {
        const toggled = toggleFilter(query, [code, value]);
        return {
          code: value,
          name: label?.(value, country, language) ?? translate(value, language),
          count: size,
          selected: isSelected(code, value),
          query: { query: { value: toggled }, url: addressOf(toggled) },
        };
      });
    return {
      code,
      name: translate(name, language),
      priority: 1000 - i * 10,
      category: code === 'cgid',
      multiSelect: true,
      values,
    };
  });

  return {
    listedItems: keepOneItemPerStyle(compare ? matchingItems.toSorted(compare) : matchingItems),
    facets: facets.filter(({ values }) => values.length),
    respelt,
  };
}

export function searchProducts(shop: Shop, { query: rawQuery, page, pageSize, ...place }: SearchRequest): ProductList {
  const { category, country, language } = place;
  const sort = sortOptions.has(rawQuery.sort) ? rawQuery.sort : 'relevance';
  const query = { ...rawQuery, sort };
  const queryText = formatQuery(query);
  const addressOf = (value: string) => `${category ? `/c/${category.id}` : '/search'}?q=${encodeURIComponent(value)}`;
  const { listedItems, facets, respelt } = shop.catalogue.cacheList(
    `${country} ${language} ${category?.id} ${queryText}`,
    () => filterProducts(shop, query, place, addressOf),
  );
  return {
    products: listedItems
      .slice(page * pageSize, (page + 1) * pageSize)
      .map((item) => productTile(shop, item, country, language))
      .map((product) => ({ ...product, name: markSearchedWords(product.name, respelt ?? query.text) })),
    pagination: {
      currentPage: page,
      pageSize,
      totalPages: Math.ceil(listedItems.length / pageSize),
      totalResults: listedItems.length,
      sort,
    },
    sorts: [...sortOptions].map(([code, { name }]) => ({
      code,
      name: translate(name, language),
      selected: code === sort,
    })),
    facets,
    breadcrumbs: facets.flatMap((facet) =>
      facet.values
        .filter(({ selected }) => selected)
        .map(({ code, name }) => ({
          facetCode: facet.code,
          facetName: facet.name,
          facetValueCode: code,
          facetValueName: name,
        })),
    ),
    currentQuery: { query: { value: queryText }, url: addressOf(queryText) },
    freeTextSearch: query.text,
    categoryCode: category?.id,
    categoryName: category && translate(category.name, language),
    keywordRedirectUrl: redirectsByText.get(query.text.toLowerCase()),
    ...(respelt && { spellingSuggestion: { suggestion: respelt, query: `${respelt}:${sort}` } }),
  };
}
