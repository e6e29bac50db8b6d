import { useEffect, useEffectEvent } from 'react';
import { getState, type RootState, useAppSelector } from '@/store';

/**
 * Repeats a failed request whenever the bag is read, because the shopper could otherwise miss a discount. `getError`
 * returns the error of the last attempt, and `load` starts a new one.
 */
export function useRetryWhenBagIsRead(getError: (state: RootState) => unknown, load: () => unknown) {
  const readAt = useAppSelector(({ cart }) => cart.dataUpdatedAt);
  const retryIfFailed = useEffectEvent(() => {
    if (getError(getState())) void load();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever the bag was read
  useEffect(() => retryIfFailed(), [readAt]);
}
