import { vkaDataSourceFactory } from './vka';

/** Europe shares these groups with America. */
export function vkeDataSourceFactory() {
  const { contactlessReturn, recommendationCAHomepage, recommendationHomepage, shopTheStore, ...shared } =
    vkaDataSourceFactory();
  const { fetchStoreInventoryList } = shared.storeInfo;
  return { ...shared, storeInfo: { fetchStoreInventoryList } };
}

export type VKEDataSource = ReturnType<typeof vkeDataSourceFactory>;
