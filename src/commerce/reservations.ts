import { isRecord } from '@/core/isRecord';
import { storedData } from '@/core/storage';
import type { CartEntry, CartProduct } from '@/records/cart';

/** Texts of the order management; what an edition's service leaves out is absent or empty. */
export type ReservedItem = {
  /** The product's code. */
  id: string;
  isAllocated: boolean;
  shipVia: string;
  /** "GWP" marks a gift. */
  referenceField6?: string;
  orderedQuantity?: string;
  availableQty?: string;
  totalAllocatedQuantity?: string;
  allocationDetails: {
    /** "PICKUP", or it is sent. */
    allocationType?: string;
    /** "CS" is a store. */
    facilityType?: string;
    originFacilityAliasID?: string;
    /** "MM/DD/YY HH:mm Z" */
    committedDeliveryDate?: string;
    committedShipDate?: string;
    expirationDate?: string;
    reservationID?: string;
    shipNode?: string;
  }[];
};

/** What was set aside for a bag. `skipRequest`: nothing was, or it does not matter. */
export type Reservation = { skipRequest: boolean; reservationItems: ReservedItem[] };

/** What was not set aside never runs out. */
export const hasRunOut = ({ expiredAt = Number.POSITIVE_INFINITY }: { expiredAt?: number } = {}) =>
  expiredAt <= Date.now();

const isReservedItem = (item: unknown) =>
  isRecord(item) && typeof item.id === 'string' && Array.isArray(item.allocationDetails);
const areReservedItems = (data: unknown): data is ReservedItem[] => Array.isArray(data) && data.every(isReservedItem);
const stored = storedData('RESERVE_ITEMS_DATA_KEY', areReservedItems);

/** Kept beyond the app's life, so that the next reservation can give them back. */
export const setReservedItemsToStorage = stored.set;
export const getReservedItemsFromStorage = stored.get;
export const removeReservedItemsFromStorage = stored.remove;

type Entry = { product: Partial<Pick<CartProduct, 'code' | 'swatchAvailabilities'>> };

export function findOrderFromReservation<T extends { id: string }>({ product }: Entry, reservationItems: T[] = []) {
  const code = product.code || product.swatchAvailabilities?.[0]?.code || '';
  return reservationItems.find(({ id }) => id === code);
}

type Wanted = Entry & Partial<Pick<CartEntry, 'freeGift' | 'fulfilled'>>;

/** Gifts that nobody wants, or of which nothing is left, are not sent. */
export const isSent = (entry: Wanted, reservationItems?: ReservedItem[]) =>
  (!entry.freeGift || entry.fulfilled) && findOrderFromReservation(entry, reservationItems)?.isAllocated !== false;
