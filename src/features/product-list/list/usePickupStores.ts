import { useEffect, useState } from 'react';
import { checkForRecommendedStore, type StoreSearch } from '@/commerce/stores/nearby';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { bopisEnabled } from '@/core/featureFlags';
import type { FoundStore } from '@/records/store';
import { chainActionCreators, type Dispatch, getState, useAppDispatch, useAppSelector } from '@/store';

const searchRadius = 50;

/** Finds a store near the shopper, regardless of its stock. */
async function findNearbyStore(dispatch: Dispatch): Promise<Partial<FoundStore> | undefined> {
  const search = (params: StoreSearch) =>
    chainActionCreators().storeInfo.fetchNearByStoresWithInventory(dispatch, params);
  const store = await checkForRecommendedStore(getState().addresses?.data.addresses, {}, searchRadius, search);
  return Object.keys(store).length > 0 ? store : undefined;
}

/**
 * The stores in which the shopper could pick up an order, if the shop offers pickup. `knownStore` is a nearby store
 * that was already found.
 */
export function usePickupStores(knownStore?: Partial<FoundStore>) {
  const dispatch = useAppDispatch();
  const isOffered = useAppSelector(bopisEnabled);
  const preferredStore = useAppSelector(({ shopTheStore }) => shopTheStore?.data.preferredStore);
  const entries = useAppSelector(({ cart }) => cart.data.entries);
  const [recommendedStore, setRecommendedStore] = useState(knownStore);
  const isWanted = isOffered && !knownStore;
  const [isSearching, setIsSearching] = useState(isWanted);

  useEffect(() => {
    const finishSearch = (store?: Partial<FoundStore>) => {
      setRecommendedStore(store);
      setIsSearching(false);
    };
    if (isWanted) findNearbyStore(dispatch).then(finishSearch, () => finishSearch());
  }, [isWanted, dispatch]);

  const cartStore = isOffered ? convertCartObjectToStoreDetails(entries) : undefined;
  return { preferredStore, cartStore, recommendedStore, isSearching };
}
