import { useEffect, useEffectEvent } from 'react';
import { isServed } from '@/commerce/addressRules';
import { useAppDispatch, useAppSelector } from '@/store';
import { addressEdition } from './editions';
import { isWhole } from './model/saved';

/**
 * The member's address book, read anew whenever somebody looks into it. `isForParcel`: only where the shop sends to.
 * `isRead`: that has just been done, and is done again only where it failed.
 */
export function useSavedAddresses({ isForParcel = false, isRead = false } = {}) {
  const dispatch = useAppDispatch();
  const { addressesOf, requestOf, fetch } = addressEdition();
  const saved = useAppSelector(addressesOf);
  const shop = useAppSelector(({ baseStore }) => baseStore.data);
  const request = useAppSelector(requestOf);
  const load = () => void fetch(dispatch).catch(() => {});
  const start = useEffectEvent(() => {
    if (!isRead || request?.error) load();
  });
  useEffect(() => start(), []);
  const listed = saved?.filter((address) => isWhole(address) && (!isForParcel || isServed(address, shop))) ?? [];
  return { saved, listed, request, load };
}
