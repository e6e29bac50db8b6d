import type { FoundStores, StoreInventory, StoreStock } from '../../src/records/store.ts';
import type { Call } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { requireToken } from '../members/session.ts';
import { listNearbyStores } from '../stores/routes.ts';
import type { Variant } from './catalogue.ts';
import { requireItem } from './routes.ts';

const storeStockRecord = ({ shop }: Call, variant: Variant, storeId: string): StoreStock => {
  const quantity = shop.catalogue.stockInStore(variant, storeId);
  const status = quantity > 4 ? 'inStock' : quantity ? 'lowStock' : 'outOfStock';
  return { productCode: variant.code, quantity, stockData: { itemId: variant.code, quantity, status } };
};

export const storeStockRoutes: Routes = {
  'GET /storeInventory': (call): StoreInventory => {
    requireToken(call);
    const storeId = call.query.get('storeId') ?? '';
    const { variants } = requireItem({ ...call, params: { product: call.query.get('productCode') ?? '' } });
    return {
      storeStockData: variants.map((variant) => ({ storeId, stockData: storeStockRecord(call, variant, storeId) })),
    };
  },
};

/** Finds stores for pickup. If the path has "0" in place of a product size, the reply contains no stock. */
export const storeLocatorRoutes: Routes = {
  'GET /storeInventory/:variant': (call): FoundStores => {
    requireToken(call);
    const variant = call.shop.catalogue.findVariant(call.params.variant ?? '');
    const stores = listNearbyStores(call);
    if (!variant) return { storeStockData: stores };
    return {
      storeStockData: stores.map((store) => ({ ...store, stockData: storeStockRecord(call, variant, store.storeId) })),
    };
  },
};
