import type { Facet } from '@/records/search';

const storeFacet = 'instockStores';

/** Adds a store filter to a search text, or removes it if `storeId` is empty. */
export function setStoreFilter(search = '', storeId = ''): string {
  const free = search.replace(new RegExp(`:${storeFacet}:[^:]*`, 'g'), '');
  if (!storeId) return free;
  return `${free.includes(':') ? free : `${free}:relevance`}:${storeFacet}:${storeId}`;
}

/** Whether the store has at least one product of the list. */
export const hasProductsInStore = (facets: Facet[] = [], storeId = '') =>
  facets
    .filter(({ code }) => code === storeFacet)
    .some(({ values }) =>
      values.some(({ code, query }) => [code, query.query.value.split(':').at(-1)].includes(storeId)),
    );
