import { useEffect, useEffectEvent } from 'react';
import { getState, type RootState, useAppSelector } from '@/store';

/**
 * If the last request has failed, calls `load` again whenever the bag is read. Otherwise the shopper could miss a
 * discount.
 */
export function useRetryWithBag(getError: (state: RootState) => unknown, load: () => unknown) {
  const readAt = useAppSelector(({ cart }) => cart.dataUpdatedAt);
  const look = useEffectEvent(() => {
    if (getError(getState())) void load();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever the bag was read
  useEffect(() => look(), [readAt]);
}
