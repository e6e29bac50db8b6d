import { getSortCode } from '@/commerce/productList';
import type { ProductListQuery } from '@/data/product';
import type { Pagination, ProductList } from '@/records/search';

/** `currentPage` starts at 0. */
export const isLastPage = ({ currentPage, totalPages }: Partial<Pagination> = {}) =>
  currentPage !== undefined && Boolean(totalPages) && currentPage + 1 === totalPages;

/** The query for the next page, or nothing if all pages are loaded. */
export function getNextPageQuery(list: Partial<ProductList>): ProductListQuery | undefined {
  const { categoryCode, currentQuery, pagination, products, sorts } = list;
  if (!pagination || !products?.length || isLastPage(pagination)) return undefined;
  return {
    categoryId: categoryCode,
    keyword: currentQuery?.query.value,
    currentPage: (pagination.currentPage || 0) + 1,
    sortBy: getSortCode(sorts),
  };
}

/**
 * A React key for the list. It changes with the search and the sort order, so that the list starts at the top again.
 */
export const getListKey = ({ pagination, currentQuery }: Partial<ProductList>) =>
  JSON.stringify([pagination?.sort, currentQuery?.query.value, currentQuery?.url]);

/** Positions start at 1. Returns "0" if the product is missing, and "-1" without a list. */
export const getPositionInList = (products: readonly { code: string }[] | undefined, code: string) =>
  products ? String(products.findIndex((product) => product.code === code) + 1) : '-1';
