import { useEffect, useEffectEvent, useState } from 'react';
import { toStoreFinderData } from '@/commerce/stores/records';
import type { VellsException } from '@/core/errors';
import type { FoundStore } from '@/records/store';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';

/** A store or its id. Without either, the store that was loaded last is used. */
export type StoreRef = string | Partial<FoundStore>;

const isStoreRefTypeData = (ref: StoreRef): ref is Partial<FoundStore> => typeof ref === 'object' && !!ref.storeId;

export function useStoreDetails(storeRef: StoreRef = '') {
  const dispatch = useAppDispatch();
  const [error, setError] = useState<VellsException>();
  const held = useAppSelector(({ storeInfo }) => storeInfo?.data.storeDetails);
  const given = isStoreRefTypeData(storeRef) ? storeRef : undefined;
  const storeId = typeof storeRef === 'string' ? storeRef : '';

  const load = () => {
    setError(undefined);
    chainActionCreators().storeInfo.fetchStoreDetails(dispatch, { storeId, fields: 'BOPIS' }).catch(setError);
  };
  const start = useEffectEvent(() => {
    if (storeId) load();
  });
  useEffect(() => start(), []);

  const store: Partial<FoundStore> | undefined =
    given ?? (!storeId || held?.storeId === storeId ? toStoreFinderData(held) : undefined);
  return { store, isPending: !store && Boolean(storeId) && !error, error: store ? undefined : error, retry: load };
}
