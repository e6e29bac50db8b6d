import { getGlobalProperties } from '@/core/analytics';
import { sendScreenView as screen, sendNamedEvent } from '@/core/analytics/send';
import type { Facet, ProductList, Sort } from '@/records/search';

const filterEventName = 'Product List Filtered';

export const trackSearchSubmitted = (term: string) =>
  sendNamedEvent('Products Searched', { ...getGlobalProperties(), search_term: term, query: term });

export const trackNullSearch = (label: 'Men' | 'Women') =>
  sendNamedEvent('Null Search Result CTA Click', { link_id: `<Shop ${label}>` });

/** `action` is true if the tap deselects the value, and false if it selects the value. */
export const trackFacetChange = (type: string, value: string, action: boolean) =>
  sendNamedEvent(filterEventName, { facet_applied: { type, value, action } });

const parseSortCode = (code: string) => ({
  type: code.includes('price') ? 'price' : code,
  order: code.includes('asc') ? 'asc' : 'desc',
});

export function trackSortApplied(code: string) {
  const { type, order } = parseSortCode(code);
  sendNamedEvent(filterEventName, {
    facets_applied_sorting_order: order,
    facets_applied_sorting_type: type,
    ...getGlobalProperties(),
  });
}

export function trackSortApply(code: string) {
  const { type, order } = parseSortCode(code);
  sendNamedEvent(filterEventName, { facet_applied: { type, value: order } });
}

/** Sends the selected filters and sort order when the shopper presses "Show" on the filter screen. */
export function productFilterAnalytics(
  list_id = '',
  facets: Facet[] = [],
  sorts: Sort[] = [],
  products: ProductList['products'] = [],
) {
  sendNamedEvent(filterEventName, {
    list_id,
    filters: facets.flatMap(({ code = '', values = [] }) =>
      values.filter(({ selected }) => selected).map(({ name = '' }) => ({ type: code, value: name })),
    ),
    sorts: sorts.filter(({ selected }) => selected).map(({ name }) => ({ value: name })),
    products: products.map(({ code, department, name }, position) => ({
      product_id: code,
      category: department,
      name,
      position,
    })),
  });
}

export const trackFilterInteraction = (action: 'expanded' | 'collapsed') =>
  sendNamedEvent('Filter Interaction', { action });

/**
 * Called when the first page of a list or another page has loaded. The event contains all products that are loaded so
 * far.
 */
export function trackProductListViewed({ products, pagination, categoryName }: Partial<ProductList>) {
  if (!products) return;
  const records = products.map(({ code = '', name = '' }, at) => ({ product_id: code, name, position: at + 1 }));
  const globals = getGlobalProperties();
  if (pagination?.currentPage === 0) screen(`plp/${categoryName ?? ''}`, { ...records, ...globals });
  if (records.length === 0) return screen('Zero Search Results', globals);
  const properties = {
    products: records,
    totalResults: records.length,
    pagination: pagination?.currentPage,
    category: categoryName,
    ...globals,
  };
  sendNamedEvent('Product List Viewed', properties);
  screen('Search Results Page', properties);
}
