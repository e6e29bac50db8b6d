import { useEffect, useEffectEvent } from 'react';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isWhole } from './model/saved';

/** The member's address book, read anew whenever somebody looks into it. */
export function useSavedAddresses() {
  const dispatch = useAppDispatch();
  const { addressesOf, requestOf, fetch } = addressEdition();
  const saved = useAppSelector(addressesOf);
  const request = useAppSelector(requestOf);
  const load = () => void fetch(dispatch).catch(() => {});
  const start = useEffectEvent(load);
  useEffect(() => start(), []);
  return { saved, listed: saved?.filter(isWhole) ?? [], request, load };
}
