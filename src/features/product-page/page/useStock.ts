import { useEffect } from 'react';
import { getSellableInventory } from '@/commerce/inventory';
import { choosePickupStore, getRecommendedStore, type PartialStore } from '@/commerce/stores/records';
import { appScanToLearn, inventoryAccuracyApiEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { getRadarData } from '@/core/storeMode';
import {
  ApiRequestStatus,
  actionCreators,
  chainActionCreators,
  getState,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import type { PageProduct } from '../model/product';
import type { EditionRules } from '../rules';
import type { PageProps } from '../types';
import { useLoadedValue } from './useLoadedValue';

/**
 * The stock of the product in the warehouse and in the shopper's store. It is requested again each time the page
 * appears.
 */
export function useStock(
  { componentId, isStoreMode, cartStore, recommendedStore }: PageProps,
  edition: EditionRules,
  visits: number,
  product?: PageProduct,
) {
  const dispatch = useAppDispatch();
  const pc9 = product?.code;

  const preferredStore = useAppSelector(({ shopTheStore }) => shopTheStore?.data.preferredStore);
  const store = edition.hasStores
    ? choosePickupStore<PartialStore>(preferredStore, cartStore, getRecommendedStore(recommendedStore))
    : undefined;
  const storeId = store?.storeId;
  const canPickUp = useAppSelector(edition.canPickUp);
  useEffect(() => {
    if (!visits || !canPickUp) return;
    // A guest has no preferred store, so the store of the account must be loaded after a sign-in.
    if (!getState().shopTheStore?.data.preferredStore?.storeId)
      chainActionCreators().shopTheStore.fetchPreferredStore(dispatch).catch(ignore);
  }, [visits, canPickUp, dispatch]);

  const asksService = useAppSelector(inventoryAccuracyApiEnabled);
  // Each page has its own entry in the Redux state, so that closing a page does not delete the stock of the page below.
  const answer = useAppSelector(({ inventory }) => inventory?.[componentId]);
  useEffect(() => {
    actionCreators.inventory.initItem(dispatch, componentId);
    return () => {
      actionCreators.inventory.removeItem(dispatch, componentId);
      chainActionCreators().storeInfo.removeStoreInventory(dispatch).catch(ignore);
    };
  }, [dispatch, componentId]);
  useEffect(() => {
    if (visits && pc9 && asksService)
      chainActionCreators().inventory.fetchInventory(dispatch, componentId, pc9).catch(ignore);
  }, [visits, pc9, asksService, dispatch, componentId]);

  useEffect(() => {
    if (visits && pc9 && storeId && canPickUp)
      chainActionCreators().storeInfo.fetchStoreInventory(dispatch, { pc9, storeId }).catch(ignore);
  }, [visits, pc9, storeId, canPickUp, dispatch]);
  const lastStoreInventory = useAppSelector(({ storeInfo }) => storeInfo?.data.storeInventory);
  const isCheckingStore = useAppSelector(
    ({ storeInfo }) => storeInfo?.requests.fetchStoreInventory.status === ApiRequestStatus.Pending,
  );

  const readsInStoreStock = useAppSelector(appScanToLearn) && isStoreMode === true;
  const inStoreStock = useLoadedValue(readsInStoreStock && visits && pc9 ? `${pc9} ${visits}` : undefined, async () => {
    const batch = await getRadarData();
    const location = batch ? batch.events[0]?.geofence?.externalId : undefined;
    if (!location) return undefined;
    const params = { countryCode: '', itemId: pc9 ?? '', itemType: 'pc9' as const, location };
    return chainActionCreators().storeInfo.fetchStoreInventoryList(dispatch, params);
  });

  const item = answer?.data.inventoryItems.find(({ itemId }) => itemId === pc9);
  return {
    store,
    canPickUp,
    /** Absent if the last loaded stock belongs to another colour or to another store. */
    storeInventory:
      lastStoreInventory?.pc9 === pc9 && lastStoreInventory?.storeId === storeId ? lastStoreInventory : undefined,
    isCheckingStore,
    /** The stock of the store that the shopper is in. Absent if the shopper is not in a store. */
    inStoreStock,
    /** The stock from the inventory service. Absent if the product itself contains the stock. */
    inventory: asksService ? getSellableInventory(product?.variantOptions, item?.channels) : undefined,
    isPending: answer?.hasPendingRequest ?? false,
  };
}
