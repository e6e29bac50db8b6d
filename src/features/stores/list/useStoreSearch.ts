import { useEffect, useEffectEvent, useState } from 'react';
import type { FoundStore } from '@/records/store';
import { useAppDispatch } from '@/store';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { findStores, type StoreSearch } from '../search/findStores';

/**
 * The stores around a place. A new radius starts a new search. `found` contains the stores that the previous screen has
 * already found.
 */
export function useStoreSearch(search: StoreSearch, found?: FoundStore[]) {
  const dispatch = useAppDispatch();
  const [radius, setRadius] = useState(search.radius);
  const { answer: stores, error, isPending, ask } = useLatestAnswer(found);

  const load = (within: number) => {
    setRadius(within);
    void ask(findStores(dispatch, { ...search, radius: within }));
  };
  const start = useEffectEvent(() => {
    if (!found) load(radius);
  });
  useEffect(() => start(), []);

  return { stores, error, isPending, radius, load, retry: () => load(radius) };
}
