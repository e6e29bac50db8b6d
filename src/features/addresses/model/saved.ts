import { isSameAddress } from '@/commerce/addressRules';
import { edition } from '@/env';
import type { Address } from '@/records/address';

const needed = ['firstName', 'lastName', 'line1', 'postalCode', 'phone', 'country', 'town'] as const;

/** Parcels can only go to an address that is whole. */
export const isWhole = (address: Address) =>
  needed.every((name) => address[name]) && (!edition().isRegionRequired || address.region !== undefined);

/** The saved address that is meant. A bag may keep a copy of it, under an id of its own. */
const findSaved = (saved: readonly Address[], meant: Partial<Address> | undefined) =>
  meant &&
  (saved.find(({ id }) => id === meant.id) ??
    saved.findLast((address) => address.id === meant.c_addressName || isSameAddress(address, meant)));

/** Only a bag has one. */
const isPickupPoint = (address?: Partial<Address>): address is Address => address?.cnC === true;

/**
 * What stands chosen in the list. An address that was removed, or was never kept, can't be chosen again: then it is the
 * default one, as at first.
 */
export const chosenOf = (saved: readonly Address[], picked: Partial<Address> | undefined) =>
  findSaved(saved, picked) ?? (isPickupPoint(picked) ? picked : saved.find(({ defaultAddress }) => defaultAddress));
