import { useEffect, useEffectEvent, useState } from 'react';
import type { FoundStore } from '@/records/store';
import { useAppDispatch } from '@/store';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { findStores, type StoreSearch } from '../search/findStores';

/**
 * Searches for stores near a place, and again for each new radius. If the previous screen has already found the stores,
 * it passes them as `found`, and the first search is skipped.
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
