import { useEffect, useEffectEvent } from 'react';
import { getState, type RootState, useAppSelector } from '@/store';

/** Whenever the bag is read, what could not be read for it is asked for again: nobody should pay more because of that. */
export function useReadAgain(failureIn: (state: RootState) => unknown, load: () => unknown) {
  const readAt = useAppSelector(({ cart }) => cart.dataUpdatedAt);
  const look = useEffectEvent(() => {
    if (failureIn(getState())) void load();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it says that the bag was read
  useEffect(() => look(), [readAt]);
}
