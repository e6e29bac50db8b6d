import { useEffect, useEffectEvent } from 'react';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isAddressComplete } from './model/savedAddresses';

/**
 * Returns the member's saved addresses, and loads them when the component appears. If `isRead` is true, the caller has
 * just loaded them, so this loads them only if the caller's request has failed.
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
  const listed = saved?.filter(isAddressComplete) ?? [];
  return { saved, listed, request, load };
}
