import { useEffect, useEffectEvent } from 'react';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isWhole } from './model/saved';

/**
 * The member's address book, read anew whenever somebody looks into it. `isRead`: that has just been done, and is done
 * again only where it failed.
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
  const listed = saved?.filter(isWhole) ?? [];
  return { saved, listed, request, load };
}
