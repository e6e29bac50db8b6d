import { useEffect, useEffectEvent, useState } from 'react';
import type { FoundStore } from '@/records/store';
import { useAppDispatch } from '@/store';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { findStores, type StoreSearch } from '../search/findStores';

/**
 * Searches for stores near a place, and again for each new radius. If the previous screen has already found the stores,
 * it passes them as `initialStores`, and the first search is skipped.
 */
export function useStoreSearch(search: StoreSearch, initialStores?: FoundStore[]) {
  const dispatch = useAppDispatch();
  const [radius, setRadius] = useState(search.radius);
  const { answer: stores, error, isPending, ask } = useLatestAnswer(initialStores);

  const load = (newRadius: number) => {
    setRadius(newRadius);
    void ask(findStores(dispatch, { ...search, radius: newRadius }));
  };
  const loadOnMount = useEffectEvent(() => {
    if (!initialStores) load(radius);
  });
  useEffect(() => loadOnMount(), []);

  return { stores, error, isPending, radius, load, retry: () => load(radius) };
}
