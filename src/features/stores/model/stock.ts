import { type TextKey, trKeys } from '@/i18n';
import type { FoundStore } from '@/records/store';

const { StoreDetails } = trKeys;

/** Returns the store's stock of the size that the shopper is looking for. */
export const getStockQuantity = ({ stockData }: Partial<Pick<FoundStore, 'stockData'>>) =>
  stockData?.stockData?.quantity;

export type StockLevel = 'none' | 'few' | 'enough';

/** Returns how much of the product a store has. Undefined if the store does not report its stock. */
export function getStockLevel(quantity?: number): StockLevel | undefined {
  if (quantity === undefined || Number.isNaN(quantity)) return undefined;
  if (quantity <= 0) return 'none';
  return quantity < 5 ? 'few' : 'enough';
}

type PickupOptions = Partial<Pick<FoundStore, 'isBopis' | 'isCurbsideAllowed' | 'isInstorePickupAllowed'>>;
type Service = { label: TextKey; info: TextKey; isAtCar: boolean };

const curbsideService = { info: StoreDetails.CURBSIDE_AVAILABLE_INFO, isAtCar: true };

/**
 * Returns the text about pickups for a store. Undefined if orders can only be picked up inside the store, which is the
 * usual case. Some services do not send `isInstorePickupAllowed`, so a missing value counts as true.
 */
export function getPickupService({
  isBopis,
  isCurbsideAllowed,
  isInstorePickupAllowed,
}: PickupOptions): Service | undefined {
  if (!isBopis)
    return { label: StoreDetails.IN_STORE_ONLY, info: StoreDetails.IN_STORE_AVAILABLE_INFO, isAtCar: false };
  if (!isCurbsideAllowed) return undefined;
  const isOnly = isInstorePickupAllowed === false;
  return { ...curbsideService, label: isOnly ? StoreDetails.CURBSIDE_PICKY_ONLY : StoreDetails.CURBSIDE_AVAILABLE };
}
