import { getGlobalProperties, sanitize, segmentClient, trackWithEvent } from '@/core/analytics';
import type { Properties } from '@/platform/analytics';
import type { Facet, ProductList, Sort } from '@/records/search';

const ignore = () => {};
const warn = (text: string) => () => console.warn(text);

const filtered = 'Product List Filtered';

export const trackSearchSubmitted = (term: string) =>
  void trackWithEvent('Products Searched', { ...getGlobalProperties(), search_term: term, query: term }).catch(ignore);

export const trackNullSearch = (label: 'Men' | 'Women') =>
  void trackWithEvent('Null Search Result CTA Click', { link_id: `<Shop ${label}>` }).catch(ignore);

/** `action` tells whether the value was selected before. */
export const trackFacetChange = (type: string, value: string, action: boolean) =>
  void trackWithEvent(filtered, { facet_applied: { type, value, action } }).catch(
    warn('Analytics failed to track filter interface toggle'),
  );

const sortOf = (code: string) => ({
  type: code.includes('price') ? 'price' : code,
  order: code.includes('asc') ? 'asc' : 'desc',
});

export function trackSortApplied(code: string) {
  const { type, order } = sortOf(code);
  void trackWithEvent(filtered, {
    facets_applied_sorting_order: order,
    facets_applied_sorting_type: type,
    ...getGlobalProperties(),
  }).catch(ignore);
}

export function trackSortApply(code: string) {
  const { type, order } = sortOf(code);
  void trackWithEvent(filtered, { facet_applied: { type, value: order } }).catch(
    warn('Analytics failed to track sort interaction'),
  );
}

/** The choices with which the filter screen is left. */
export function productFilterAnalytics(
  list_id = '',
  facets: Facet[] = [],
  sorts: Sort[] = [],
  products: ProductList['products'] = [],
) {
  void trackWithEvent(filtered, {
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
  }).catch(ignore);
}

export const trackFilterInteraction = (action: 'expanded' | 'collapsed') =>
  void trackWithEvent('Filter Interaction', { action }).catch(
    warn(`Analytics filter interface ${action === 'expanded' ? 'open' : 'close'} failed to track`),
  );

const screen = (name: string, properties: Properties) =>
  void segmentClient.screen(name, sanitize(properties)).catch(ignore);

/** After each page, with all products that the list holds by then. */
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
  void trackWithEvent('Product List Viewed', properties).catch(ignore);
  screen('Search Results Page', properties);
}
