import { http } from '@/platform/http';
import type { Facet, ProductList, Sort } from '@/records/search';

/** Lists cancel what they still wait for when they go. */
export const getCancelTokenSource = http.cancelSource;

/** The filter for what can be picked up, in front of the shop's own. */
export const pickupStoreFacets = {
  category: false,
  code: 'pickup-in-store',
  multiSelect: false,
  name: 'pickup-in-store',
  nofollow: false,
  priority: 2147483599,
  values: [{ count: 1 }],
  visible: true,
};

export const inStockStoresFilterQuery = (query: string, store: string) => `${query}:relevance:instockStores:${store}`;

export const getSortCode = (sorts: Partial<Sort>[] = []) =>
  (sorts.find(({ selected }) => selected) ?? sorts[0])?.code ?? '';

type WithId = { storeId?: string };
type Breadcrumbs = Pick<ProductList['breadcrumbs'][number], 'facetCode' | 'facetValueCode'>[];
type StoreFilter = { query: { query: { value: string } } };

const stores = 'instockStores';
const selectedStoreId = (preferred?: WithId, cart?: WithId, recommended?: WithId) =>
  preferred?.storeId || cart?.storeId || recommended?.storeId;

/** Whether the list shows what the shopper's store has. */
export function isStoreSelected(
  preferredStore?: WithId,
  recommendedStore?: WithId,
  cartStore?: WithId,
  breadcrumbs: Breadcrumbs = [],
) {
  const id = selectedStoreId(preferredStore, cartStore, recommendedStore);
  return id !== undefined && id === breadcrumbs.find(({ facetCode }) => facetCode === stores)?.facetValueCode;
}

/** The searches that turn the filter by the shopper's store on or off. */
export function getPickupInStoreFacetCode(
  facets: (Pick<Facet, 'code'> & { values?: StoreFilter[] })[] = [],
  preferredStore?: WithId,
  cartStore?: WithId,
  recommendedStore?: WithId,
  breadcrumbs?: Breadcrumbs,
): StoreFilter[] {
  const id = selectedStoreId(preferredStore, cartStore, recommendedStore);
  if (!id) return [];
  const values = facets.find(({ code }) => code === stores)?.values ?? [];
  const isSelected = isStoreSelected(preferredStore, recommendedStore, cartStore, breadcrumbs);
  if (isSelected && values.length === 1) return values;

  const parts = ({ query }: StoreFilter) => query.query.value.split(`${stores}:`);
  const own = values.filter((value) => parts(value)[1] === id);
  if (own.length > 0 || isSelected) return own;
  const search = values[0] ? parts(values[0])[0] : ':relevance:';
  return [{ query: { query: { value: `${search}${stores}:${id}` } } }];
}
