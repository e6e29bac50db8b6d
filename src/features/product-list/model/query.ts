import { getSortCode } from '@/commerce/productList';
import { removeMultiSpaces } from '@/commerce/text';
import type { ProductListQuery } from '@/data/product';
import { isMerak } from '@/env';
import type { ProductList } from '@/records/search';
import { isSort, resorted, type Tap, type ValueChip } from './facets';

/** All that there is for men, or for women. India's shop has names of its own for it. */
export const shopAllCategory = (isMen: boolean) => {
  if (isMerak) return isMen ? 'Men' : 'Women';
  return isMen ? 'vell_clothing_men' : 'vell_clothing_women';
};

/** The search knows no use for them. */
export const removeSpecialCharacters = (text: string) => text.replace(/[`~!@#$%^&*()|+=?;'",.<>{}[\]\\/]/g, '');

/**
 * Behind a colon the search expects an order and facets. India's takes everything else as it is typed. In "d'homme" the
 * sign stays, as iPhones write it: nothing is called "dhomme".
 */
export function searchQuery(text: string): ProductListQuery {
  const written = isMerak ? text : removeSpecialCharacters(text.replace(/(?<=\p{L})'(?=\p{L}{2})/gu, '’'));
  return { keyword: removeMultiSpaces(written.replaceAll(':', ' ')), currentPage: 0 };
}

/** The list from its start again, under another search or in another order. */
export const firstPageQuery = (
  { categoryCode, sorts }: Partial<Pick<ProductList, 'categoryCode' | 'sorts'>>,
  keyword = '',
  sortBy = getSortCode(sorts),
): ProductListQuery => ({ categoryId: categoryCode, keyword, currentPage: 0, sortBy });

type Searched = Partial<Pick<ProductList, 'currentQuery'>>;

/** A search is its text, the order, and then facets and their values. */
export const hasFacets = ({ currentQuery }: Searched) => (currentQuery?.query.value ?? '').split(':').length > 2;

type Listed = Searched & Parameters<typeof firstPageQuery>[0];

const facetValue = ({ facets }: Partial<ProductList>, { facet, value }: Tap) =>
  facets?.find(({ code }) => code === facet)?.values.find(({ name }) => name === value);

/**
 * The list after a choice. Each value knows only the search that it leads to from the last answer on, so several choices
 * are sent one by one; what has left the facets meanwhile leads nowhere.
 */
export function queryAfter(list: Listed & Partial<ProductList>, { facet, value }: Tap): ProductListQuery | undefined {
  const { currentQuery, sorts = [] } = list;
  const chosen = facetValue(list, { facet, value });
  if (!chosen) return undefined;
  if (!isSort({ code: facet })) return firstPageQuery(list, chosen.query.query.value);
  return firstPageQuery(list, resorted(currentQuery?.query.value ?? '', sorts, chosen.code), chosen.code);
}

/** A value that has been taken away already would come back. */
export function queryWithout(list: Listed & Partial<ProductList>, { facetCode, name }: ValueChip) {
  const chosen = facetValue(list, { facet: facetCode, value: name });
  return chosen?.selected ? firstPageQuery(list, chosen.query.query.value) : undefined;
}

/** The same category, or the same search, with nothing taken away. */
export const withoutFilters = (list: Listed, sortBy?: string): ProductListQuery =>
  firstPageQuery(list, list.currentQuery?.query.value.split(':')[0], sortBy);
