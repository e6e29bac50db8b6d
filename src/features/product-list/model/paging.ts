import { getSortCode } from '@/commerce/productList';
import type { ProductListQuery } from '@/data/product';
import type { Pagination, ProductList } from '@/records/search';

/** The first page of a list with one page is its last. */
export const isLastPage = ({ currentPage, totalPages }: Partial<Pagination> = {}) =>
  currentPage !== undefined && Boolean(totalPages) && currentPage + 1 === totalPages;

/** What asks for the page after those that are there; nothing when they are all there. */
export function nextPageQuery(list: Partial<ProductList>): ProductListQuery | undefined {
  const { categoryCode, currentQuery, pagination, products, sorts } = list;
  if (!pagination || !products?.length || isLastPage(pagination)) return undefined;
  return {
    categoryId: categoryCode,
    keyword: currentQuery?.query.value,
    currentPage: (pagination.currentPage || 0) + 1,
    sortBy: getSortCode(sorts),
  };
}

/** Another one for other products or another order: such a list starts at its top. */
export const listKey = ({ pagination, currentQuery }: Partial<ProductList>) =>
  JSON.stringify([pagination?.sort, currentQuery?.query.value, currentQuery?.url]);

/** One-based; "0" for a product that isn't there, "-1" without a list. */
export const getPositionInList = (products: readonly { code: string }[] | undefined, code: string) =>
  products ? String(products.findIndex((product) => product.code === code) + 1) : '-1';
