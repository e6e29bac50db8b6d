import { http } from '@/platform/http';
import type { ProductList, Sort } from '@/records/search';

/** Creates a token that can cancel a request, for example when a product list closes. */
export const getCancelTokenSource = http.cancelSource;

export const getSortCode = (sorts: Partial<Sort>[] = []) =>
  (sorts.find(({ selected }) => selected) ?? sorts[0])?.code ?? '';

type StoreWithId = { storeId?: string };
type Breadcrumbs = Pick<ProductList['breadcrumbs'][number], 'facetCode' | 'facetValueCode'>[];

/** True if the list is filtered by the shopper's store. */
export function isStoreSelected(
  preferredStore?: StoreWithId,
  recommendedStore?: StoreWithId,
  cartStore?: StoreWithId,
  breadcrumbs: Breadcrumbs = [],
) {
  const id = preferredStore?.storeId || cartStore?.storeId || recommendedStore?.storeId;
  return id !== undefined && id === breadcrumbs.find(({ facetCode }) => facetCode === 'instockStores')?.facetValueCode;
}
