import { backOrderEnabled, preOrderEnabled } from '@/core/featureFlags';
import type { AvailabilityDetail, CartEntry } from '@/records/cart';
import { isBackOrderItem, isPreOrderItem } from './entries';
import type { Reservation } from './reservations';

/**
 * The stock of one product in a warehouse or store, and the quantity in the bag. `skipRequest` means that the stock was
 * not checked.
 */
export type Availability = Partial<AvailabilityDetail> & {
  requestedQuantity?: number;
  skipRequest?: boolean;
  /**
   * Only Europe's stock check sets `sku`, the product's code, and `inStockPlusAllocatedQuantity`, the available units
   * including those that are reserved for this bag.
   */
  sku?: string;
  inStockPlusAllocatedQuantity?: number;
};

export const skippedAvailabilityCheck = (availabilities: Availability[] = []) =>
  availabilities.some(({ skipRequest }) => skipRequest);

export const skippedReservationCheck = (reservation?: Partial<Reservation>) => reservation?.skipRequest === true;

type ProductStock = { productCode?: string; storeId?: string; storeInventory?: number; dcInventory?: number };

/** Returns the stock of one product in the chosen store and in the distribution centre. */
export function filterInventoryAsProductCode(productCode: string, availabilities: Availability[] = []) {
  const stock: ProductStock = {};
  for (const { itemName, viewName, facilityName, atcQuantity, dcGroupQuantity = 0 } of availabilities) {
    if (itemName !== productCode) continue;
    stock.productCode = productCode;
    if (viewName === 'BOPIS-GLOBAL-STORE') {
      stock.storeId = facilityName;
      stock.storeInventory = atcQuantity;
    } else {
      stock.dcInventory = dcGroupQuantity > 0 ? dcGroupQuantity : (atcQuantity ?? 0);
    }
  }
  return stock;
}

/** True if the distribution centre has no stock of a product, so that a store must ship it. */
export const includesInStoreItem = (availabilities: Availability[] = []) =>
  !skippedAvailabilityCheck(availabilities) &&
  availabilities.some(
    ({ viewConfiguration, dcGroupQuantity, atcQuantity = 0 }) =>
      viewConfiguration !== 'Vells-BOPIS' && dcGroupQuantity !== undefined && dcGroupQuantity <= 0 && atcQuantity > 0,
  );

export const shippedFromStore = (availabilities?: Availability[], reservation?: Partial<Reservation>) =>
  includesInStoreItem(availabilities) ||
  (!skippedReservationCheck(reservation) &&
    (reservation?.reservationItems ?? [])
      .flatMap(({ allocationDetails }) => allocationDetails)
      .some(({ allocationType, facilityType }) => allocationType !== 'PICKUP' && facilityType === 'CS'));

type Entry = { product: Partial<Pick<CartEntry['product'], 'code' | 'preOrder' | 'backOrder' | 'stock'>> };

function hasTooLittleStock(availability: Availability, entries: Entry[]) {
  const { itemName, atcQuantity = 0, requestedQuantity = 0, futureInventory } = availability;
  const entry = entries.find(({ product }) => Number(product.code) === Number(itemName));
  const inTransit = futureInventory?.totalInTransitQuantity ?? 0;
  const isPreOrder = entry !== undefined && isPreOrderItem(entry);
  if (!inTransit || !entry || !(isPreOrder || isBackOrderItem(entry)))
    return atcQuantity <= 0 || requestedQuantity > atcQuantity;
  const isOffered = isPreOrder ? preOrderEnabled() : backOrderEnabled();
  return !isOffered || requestedQuantity > inTransit;
}

/** True if the bag contains more of a product than is available. @public For a warning about the whole bag. */
export const showAvailabilityWarning = (availabilities: Availability[] = [], entries: Entry[] = []) =>
  !skippedAvailabilityCheck(availabilities) &&
  availabilities.some((availability) => hasTooLittleStock(availability, entries));

type StockLevelGetter = () => number | undefined;

export const getVariantStockLevel = (stockLevel?: StockLevelGetter) => stockLevel?.() || 0;

/**
 * Returns the largest quantity that the shopper can choose. `maxQuantity` is the number of units that can still be
 * added to the `quantity` in the bag.
 */
export function getMaxOrderQuantity(
  quantity: number,
  productMaximum?: number,
  maxQuantity?: number,
  stockLevel?: StockLevelGetter,
) {
  const allowed = maxQuantity === undefined ? productMaximum || 1 : maxQuantity + quantity;
  return Math.min(allowed, getVariantStockLevel(stockLevel));
}
