import type { Facet } from '@/records/search';

const storeFacetCode = 'instockStores';

/** Adds a store filter to a search text, or removes it if `storeId` is empty. */
export function setStoreFilter(search = '', storeId = ''): string {
  const free = search.replace(new RegExp(`:${storeFacetCode}:[^:]*`, 'g'), '');
  if (!storeId) return free;
  return `${free.includes(':') ? free : `${free}:relevance`}:${storeFacetCode}:${storeId}`;
}

/** Whether the store has at least one product of the list. */
export const hasProductsInStore = (facets: Facet[] = [], storeId = '') =>
  facets
    .filter(({ code }) => code === storeFacetCode)
    .some(({ values }) =>
      values.some(({ code, query }) => [code, query.query.value.split(':').at(-1)].includes(storeId)),
    );
