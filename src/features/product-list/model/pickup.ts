import type { Facet } from '@/records/search';

const byStore = 'instockStores';

/** Adds a store filter to a search text, or removes it if `storeId` is empty. */
export function inStore(search = '', storeId = ''): string {
  const free = search.replace(new RegExp(`:${byStore}:[^:]*`, 'g'), '');
  if (!storeId) return free;
  return `${free.includes(':') ? free : `${free}:relevance`}:${byStore}:${storeId}`;
}

/** Whether the store has at least one product of the list. */
export const isInStore = (facets: Facet[] = [], storeId = '') =>
  facets
    .filter(({ code }) => code === byStore)
    .some(({ values }) =>
      values.some(({ code, query }) => [code, query.query.value.split(':').at(-1)].includes(storeId)),
    );
