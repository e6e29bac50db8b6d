import sum from 'lodash/sum';
import { trackInstoreAvailability } from '@/core/analytics/scan';
import type { ChannelInventory, StoreInventoryList, VariantOption } from '@/records/product';
import { extractSizeFromPC13, extractWaistLengthFromPC13 } from './sizes';

/** The number of units in stock for each size code, each waist and each length. */
export type Inventory = Record<'size' | 'waist' | 'length', Record<string, number>>;

type Variant = Pick<VariantOption, 'code'> & Partial<VariantOption>;
type ChannelStock<Quantity extends string> = ({ sku: string } & Partial<Record<Quantity, number>>)[];

function addUnits(units: Record<string, number>, key: string, quantity: number) {
  units[key] = (units[key] ?? 0) + quantity;
}

/**
 * Returns the total stock of the warehouse and of the stores that ship. Ignores sizes that are missing in the given
 * inventory.
 */
export function renderProductInventory(
  { size, waist, length }: Inventory,
  onlineDC: ChannelStock<'quantityOnStock'> = [],
  stores: ChannelStock<'sfsAvailableToSellQuantity'> = [],
): Inventory {
  const total = { size: { ...size }, waist: { ...waist }, length: { ...length } };
  const stock = [
    ...onlineDC.map(({ sku, quantityOnStock = 0 }) => [sku, quantityOnStock] as const),
    ...stores.map(({ sku, sfsAvailableToSellQuantity = 0 }) => [sku, sfsAvailableToSellQuantity] as const),
  ];
  for (const [sku, quantity] of stock) {
    const code = extractSizeFromPC13(sku);
    if (!(code in size)) continue;
    addUnits(total.size, code, quantity);
    addUnits(total.waist, code.slice(0, 2), quantity);
    addUnits(total.length, code.slice(2, 4), quantity);
  }
  return total;
}

/** Returns the stock that the product record contains, for cases in which the inventory service does not answer. */
export function fallbackToHybris(variantOptions: Variant[] = []) {
  const inventory: Inventory = { size: {}, waist: {}, length: {} };
  for (const { code, stock } of variantOptions) {
    const quantity = stock?.stockLevel ?? 0;
    const { waist, length } = extractWaistLengthFromPC13(code);
    inventory.size[extractSizeFromPC13(code)] = quantity;
    addUnits(inventory.waist, waist, quantity);
    addUnits(inventory.length, length, quantity);
  }
  return inventory;
}

type Channels = ChannelInventory['inventoryItems'][number]['channels'];

/**
 * Returns the stock that can be shipped, for each size. If the inventory service reports no stock at all, returns the
 * stock in the product record.
 */
export function getSellableInventory(variantOptions: Variant[] = [], channels: Channels = []) {
  const inventoryOf = (type: Channels[number]['channelType']) =>
    channels.find(({ channelType }) => channelType === type)?.inventory;
  const none = fallbackToHybris(variantOptions.map(({ code }) => ({ code })));
  const total = renderProductInventory(none, inventoryOf('onlineDC'), inventoryOf('stores'));
  return sum(Object.values(total.size)) === 0 ? fallbackToHybris(variantOptions) : total;
}

/** Returns the number of units in the store where the shopper is. */
export const getInStoreProductCount = (storeInventory?: StoreInventoryList, sku?: string) =>
  storeInventory?.inventoryItems?.find((item) => item.sku === sku)?.quantityOnStock ?? 0;

export const isOutOfStockInStore = (storeInventory?: StoreInventoryList, sku?: string) =>
  getInStoreProductCount(storeInventory, sku) <= 0;
export const isInStockInStore = (storeInventory?: StoreInventoryList, sku?: string) =>
  getInStoreProductCount(storeInventory, sku) > 3;
export const isLowStockInStore = (storeInventory?: StoreInventoryList, sku?: string) =>
  !isOutOfStockInStore(storeInventory, sku) && !isInStockInStore(storeInventory, sku);

export const showOnlineInventoryAvailability = (
  quantityDisabled: boolean,
  storeInventory?: StoreInventoryList,
  sku?: string,
) => isOutOfStockInStore(storeInventory, sku) && !quantityDisabled;

/**
 * Sends an event if the size is well stocked in the store where the shopper is. Call this when a size is first shown,
 * not at every render.
 */
export function trackInStockInStore(storeInventory?: StoreInventoryList, sku?: string) {
  if (!isInStockInStore(storeInventory, sku)) return;
  const inventory = getInStoreProductCount(storeInventory, sku);
  trackInstoreAvailability({ eventName: 'Instore Availability', inventory }).catch(() => {});
}
