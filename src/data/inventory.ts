import { env, getRegionSpecificData } from '@/env';
import type { ChannelInventory } from '@/records/product';
import { combineFactories, operation } from './operation';

/** The only credential that the barcode and inventory services need. */
export const getApiKeyHeader = () => ({ 'x-api-key': env.app.microservice.apiKey });

export const fetchInventoryApiFactory = operation<[productId: string], ChannelInventory>({
  method: 'get',
  url: ({ apiConfig }) => `${apiConfig.vellsBaseDomain}/api/inventory-acc/v1/vell/channel/inventory`,
  query: (client, itemId) => ({
    itemType: 'pc9',
    itemId,
    countryCode: client.getAppCountry(),
    aggregationLevel: 'pc13',
  }),
  headers: async () => ({ ...getApiKeyHeader(), 'x-api-location': getRegionSpecificData('us', 'eu', 'eu') }),
  hasKeys: ['inventoryItems'],
  reloginOnUnauthorized: false,
});

export const InventoryDataSourceFactory = combineFactories({ fetchInventory: fetchInventoryApiFactory });
