import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { VellsException } from '@/core/errors';
import type { FoundStore } from '@/records/store';
import { useAppDispatch } from '@/store';
import { findStores, type StoreSearch } from '../search/findStores';

type Answer = { stores?: FoundStore[]; error?: VellsException };

/** The stores around a place, searched anew for each radius. `found` is what the screen before has found already. */
export function useStoreSearch(search: StoreSearch, found?: FoundStore[]) {
  const dispatch = useAppDispatch();
  const [radius, setRadius] = useState(search.radius);
  const [{ stores, error }, setAnswer] = useState<Answer>({ stores: found });
  const [isPending, setIsPending] = useState(false);
  const newest = useRef(0);

  async function load(within: number) {
    newest.current += 1;
    const own = newest.current;
    setRadius(within);
    setIsPending(true);
    const answer = await findStores(dispatch, { ...search, radius: within }).then(
      (stores): Answer => ({ stores }),
      (error: VellsException): Answer => ({ error }),
    );
    // The answer to a radius that is not shown any more.
    if (own !== newest.current) return;
    setAnswer(answer);
    setIsPending(false);
  }

  const start = useEffectEvent(() => {
    if (!found) void load(radius);
  });
  useEffect(() => start(), []);

  return { stores, error, isPending, radius, load, retry: () => load(radius) };
}
