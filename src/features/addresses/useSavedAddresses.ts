import { useEffect, useEffectEvent } from 'react';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isComplete } from './model/saved';

/**
 * The member's address book, which is read again whenever it is opened. With `isRead`, it has just been read, and is
 * only read again if that failed.
 */
export function useSavedAddresses({ isRead = false } = {}) {
  const dispatch = useAppDispatch();
  const { addressesOf, requestOf, fetch } = addressEdition();
  const saved = useAppSelector(addressesOf);
  const request = useAppSelector(requestOf);
  const load = () => void fetch(dispatch).catch(() => {});
  const start = useEffectEvent(() => {
    if (!isRead || request?.error) load();
  });
  useEffect(() => start(), []);
  const listed = saved?.filter(isComplete) ?? [];
  return { saved, listed, request, load };
}
