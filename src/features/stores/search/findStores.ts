import { getStoreInfoWithoutStock } from '@/commerce/stores/records';
import type { VariantOption } from '@/records/product';
import type { FoundStore } from '@/records/store';
import { chainActionCreators, type Dispatch } from '@/store';

/** Where to search for stores, and for which product. */
export type StoreSearch = {
  /** The text that the shopper has typed: a town, a region or a postal code. */
  address: string;
  latitude?: number;
  longitude?: number;
  radius: number;
  /** If this is set, the search also returns each store's stock of this size. */
  variantOption?: Partial<Pick<VariantOption, 'code' | 'upc'>>;
};

export const isStockSearch = ({ variantOption }: Pick<StoreSearch, 'variantOption'>) =>
  Boolean(variantOption?.code && variantOption.upc);

/** Returns the stores near a place. The nearest store comes first. */
export async function findStores(dispatch: Dispatch, search: StoreSearch): Promise<FoundStore[]> {
  const { address: query, latitude, longitude, radius, variantOption: { code, upc } = {} } = search;
  const place = { query, radius, latLong: { latitude, longitude } };
  const { storeInfo } = chainActionCreators();
  if (code && upc) {
    const inventory = await storeInfo.fetchNearByStoresWithInventory(dispatch, { ...place, pc13: code, upc });
    return inventory.storeStockData ?? [];
  }
  return getStoreInfoWithoutStock(await storeInfo.fetchNearByStores(dispatch, place)).storeStockData ?? [];
}
