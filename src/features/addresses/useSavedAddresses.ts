import { useEffect, useEffectEvent } from 'react';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isAddressComplete } from './model/savedAddresses';

/**
 * Returns the member's saved addresses, and loads them when the component appears. `isRead` is true if the caller has
 * just requested them. They are then loaded again only if that request has failed.
 */
export function useSavedAddresses({ isRead = false } = {}) {
  const dispatch = useAppDispatch();
  const { addressesOf, requestOf, fetch } = addressEdition();
  const saved = useAppSelector(addressesOf);
  const request = useAppSelector(requestOf);
  const load = () => void fetch(dispatch).catch(() => {});
  const loadIfNeeded = useEffectEvent(() => {
    if (!isRead || request?.error) load();
  });
  useEffect(() => loadIfNeeded(), []);
  const listed = saved?.filter(isAddressComplete) ?? [];
  return { saved, listed, request, load };
}
