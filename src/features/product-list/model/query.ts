import { getSortCode } from '@/commerce/productList';
import type { ProductListQuery } from '@/data/product';
import type { ProductList } from '@/records/search';

export const shopAllCategories = { men: 'vell_clothing_men', women: 'vell_clothing_women', kids: 'vell_clothing_kids' };

/** The search knows no use for them. */
export const removeSpecialCharacters = (text: string) => text.replace(/[`~!@#$%^&*()|+=?;'",.<>{}[\]\\/]/g, '');

export const searchQuery = (text: string): ProductListQuery => ({
  keyword: removeSpecialCharacters(text),
  currentPage: 0,
});

/** The list from its start again, under another search or in another order. */
export const firstPageQuery = (
  { categoryCode, sorts }: Partial<Pick<ProductList, 'categoryCode' | 'sorts'>>,
  keyword = '',
  sortBy = getSortCode(sorts),
): ProductListQuery => ({ categoryId: categoryCode, keyword, currentPage: 0, sortBy });

type Searched = Partial<Pick<ProductList, 'currentQuery'>>;

/** A search is its text, the order, and then facets and their values. */
export const hasFacets = ({ currentQuery }: Searched) => (currentQuery?.query.value ?? '').split(':').length > 2;

/** What is left of a search without its facets. */
export const textOfQuery = ({ currentQuery }: Searched) => currentQuery?.query.value.split(':')[0] ?? '';
