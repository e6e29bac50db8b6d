import { isRecord } from '@/core/isRecord';
import { createStoredData } from '@/core/storage';
import type { CartEntry, CartProduct } from '@/records/cart';

/**
 * A reserved product, as the order management system describes it. Values that an edition's service does not send are
 * absent or empty.
 */
export type ReservedItem = {
  /** The product's code. */
  id: string;
  isAllocated: boolean;
  shipVia: string;
  /** "GWP" (gift with purchase) marks a free gift. */
  referenceField6?: string;
  orderedQuantity?: string;
  availableQty?: string;
  totalAllocatedQuantity?: string;
  allocationDetails: {
    /** "PICKUP" for pick-up in a store. Any other value means shipping. */
    allocationType?: string;
    /** "CS" means a store. */
    facilityType?: string;
    originFacilityAliasID?: string;
    /** Format: "MM/DD/YY HH:mm Z" */
    committedDeliveryDate?: string;
    committedShipDate?: string;
    expirationDate?: string;
    reservationID?: string;
    shipNode?: string;
  }[];
};

/**
 * The products that are reserved for a bag. `skipRequest` means that nothing was reserved, but that the shopper can
 * order anyway.
 */
export type Reservation = { skipRequest: boolean; reservationItems: ReservedItem[] };

/** True if the reservation has expired. A reservation without an expiry time never does. */
export const hasReservationExpired = ({ expiredAt = Number.POSITIVE_INFINITY }: { expiredAt?: number } = {}) =>
  expiredAt <= Date.now();

const isReservedItem = (item: unknown) =>
  isRecord(item) && typeof item.id === 'string' && Array.isArray(item.allocationDetails);
const areReservedItems = (data: unknown): data is ReservedItem[] => Array.isArray(data) && data.every(isReservedItem);
const storedItems = createStoredData('RESERVE_ITEMS_DATA_KEY', areReservedItems);

/** Stores the reserved products on the phone, so that the app can release them even after a restart. */
export const setReservedItemsToStorage = storedItems.set;
export const getReservedItemsFromStorage = storedItems.get;
export const removeReservedItemsFromStorage = storedItems.remove;

type Entry = { product: Partial<Pick<CartProduct, 'code' | 'swatchAvailabilities'>> };

export function findOrderFromReservation<T extends { id: string }>({ product }: Entry, reservationItems: T[] = []) {
  const code = product.code || product.swatchAvailabilities?.[0]?.code || '';
  return reservationItems.find(({ id }) => id === code);
}

type OrderableEntry = Entry & Partial<Pick<CartEntry, 'freeGift' | 'fulfilled'>>;

/**
 * True if the shop will deliver the entry. False for free gifts that the shopper has declined, and for products that
 * could not be reserved.
 */
export const isIncludedInOrder = (entry: OrderableEntry, reservationItems?: ReservedItem[]) =>
  (!entry.freeGift || entry.fulfilled) && findOrderFromReservation(entry, reservationItems)?.isAllocated !== false;
