import type { Facet } from '@/records/search';

const byStore = 'instockStores';

/** A list's search, narrowed down to what one store has; without a store, to that of none. */
export function inStore(search = '', storeId = ''): string {
  const free = search.replace(new RegExp(`:${byStore}:[^:]*`, 'g'), '');
  if (!storeId) return free;
  return `${free.includes(':') ? free : `${free}:relevance`}:${byStore}:${storeId}`;
}

/** Whether a store has something of the list. */
export const isInStore = (facets: Facet[] = [], storeId = '') =>
  facets
    .filter(({ code }) => code === byStore)
    .some(({ values }) =>
      values.some(({ code, query }) => [code, query.query.value.split(':').at(-1)].includes(storeId)),
    );
