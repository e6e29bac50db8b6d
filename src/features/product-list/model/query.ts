import { getSortCode } from '@/commerce/productList';
import { removeMultiSpaces } from '@/commerce/text';
import type { ProductListQuery } from '@/data/product';
import { isMerak } from '@/env';
import type { ProductList } from '@/records/search';
import { type FacetTap, isSortFacet, replaceSortOrder, type ValueChip } from './facets';

/** The code of the category with all products for men or for women. */
export const getShopAllCategory = (isMen: boolean) => {
  if (isMerak) return isMen ? 'Men' : 'Women';
  return isMen ? 'vell_clothing_men' : 'vell_clothing_women';
};

/** The search service expects text without special characters. */
export const removeSpecialCharacters = (text: string) => text.replace(/[`~!@#$%^&*()|+=?;'",.<>{}[\]\\/]/g, '');

/**
 * After a colon, the search service expects a sort order and filters, so typed colons become spaces. India's service
 * accepts all other characters. In the other editions, the apostrophe of "d'homme" is replaced by a typographic one,
 * because removing it would give "dhomme", which finds nothing.
 */
export function toSearchQuery(text: string): ProductListQuery {
  const written = isMerak ? text : removeSpecialCharacters(text.replace(/(?<=\p{L})'(?=\p{L}{2})/gu, '’'));
  return { keyword: removeMultiSpaces(written.replaceAll(':', ' ')), currentPage: 0 };
}

/** The query for the first page of a list, optionally with another search or sort order. */
export const getFirstPageQuery = (
  { categoryCode, sorts }: Partial<Pick<ProductList, 'categoryCode' | 'sorts'>>,
  keyword = '',
  sortBy = getSortCode(sorts),
): ProductListQuery => ({ categoryId: categoryCode, keyword, currentPage: 0, sortBy });

/** Returns the searched text without filters. It is empty if a link has only filters. */
export const getSearchedText = ({ keyword = '' }: ProductListQuery = {}) => String(keyword).split(':')[0] ?? '';

type SearchedList = Partial<Pick<ProductList, 'currentQuery'>>;

/**
 * A search text has the format "text:sort order:facet:value:facet:value", so more than two parts mean that filters are
 * selected.
 */
export const hasFacets = ({ currentQuery }: SearchedList) => (currentQuery?.query.value ?? '').split(':').length > 2;

type ListQuerySource = SearchedList & Parameters<typeof getFirstPageQuery>[0];

const findFacetValue = ({ facets }: Partial<ProductList>, { facet, value }: FacetTap) =>
  facets?.find(({ code }) => code === facet)?.values.find(({ name }) => name === value);

/**
 * Returns the query for a tap on a filter value, or nothing if the value is no longer available. The query contains the
 * filters of the loaded list, so the next tap must wait until the list has reloaded.
 */
export function getQueryAfterTap(
  list: ListQuerySource & Partial<ProductList>,
  { facet, value }: FacetTap,
): ProductListQuery | undefined {
  const { currentQuery, sorts = [] } = list;
  const filter = findFacetValue(list, { facet, value });
  if (!filter) return undefined;
  if (!isSortFacet({ code: facet })) return getFirstPageQuery(list, filter.query.query.value);
  return getFirstPageQuery(list, replaceSortOrder(currentQuery?.query.value ?? '', sorts, filter.code), filter.code);
}

/**
 * Returns the query that removes a filter. Returns nothing if the filter is no longer selected, because the same query
 * would select it again.
 */
export function getQueryWithoutChip(list: ListQuerySource & Partial<ProductList>, { facetCode, name }: ValueChip) {
  const filter = findFacetValue(list, { facet: facetCode, value: name });
  return filter?.selected ? getFirstPageQuery(list, filter.query.query.value) : undefined;
}

/** The query for the same category or search text, but without filters. */
export function getUnfilteredQuery(list: ListQuerySource, sortBy?: string): ProductListQuery {
  const text = getSearchedText({ keyword: list.currentQuery?.query.value });
  // Without a category, an empty search finds nothing, but a search with only a sort order finds all products.
  return getFirstPageQuery(list, text || (list.categoryCode ? '' : ':relevance'), sortBy);
}
