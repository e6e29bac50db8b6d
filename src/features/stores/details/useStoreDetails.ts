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
  const lastStore = useAppSelector(({ storeInfo }) => storeInfo?.data.storeDetails);
  const storeFromRef = isStoreRefTypeData(storeRef) ? storeRef : undefined;
  const storeId = typeof storeRef === 'string' ? storeRef : '';

  const load = () => {
    setError(undefined);
    chainActionCreators().storeInfo.fetchStoreDetails(dispatch, { storeId, fields: 'BOPIS' }).catch(setError);
  };
  const loadOnMount = useEffectEvent(() => {
    if (storeId) load();
  });
  useEffect(() => loadOnMount(), []);

  const store: Partial<FoundStore> | undefined =
    storeFromRef ?? (!storeId || lastStore?.storeId === storeId ? toStoreFinderData(lastStore) : undefined);
  return { store, isPending: !store && Boolean(storeId) && !error, error: store ? undefined : error, retry: load };
}
