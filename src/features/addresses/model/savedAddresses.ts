import { canShipTo, isSameAddress } from '@/commerce/addressRules';
import { edition } from '@/env';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';

const requiredFields = ['firstName', 'lastName', 'line1', 'postalCode', 'phone', 'country', 'town'] as const;

/** Parcels can only be sent to a complete address. */
export const isAddressComplete = (address: Address) =>
  requiredFields.every((name) => address[name]) && (!edition().isRegionRequired || address.region !== undefined);

/**
 * Finds the saved address that equals `target`. The bag may contain a copy of the address with another id, so this also
 * compares the contents.
 */
const findSavedAddress = (saved: readonly Address[], target: Partial<Address> | undefined) =>
  target &&
  (saved.find(({ id }) => id === target.id) ??
    saved.findLast((address) => address.id === target.c_addressName || isSameAddress(address, target)));

/** Returns true if the delivery address of the bag is this saved address or a copy of it. */
export const isCopyOf = (inBag: Address | undefined, address: Address) =>
  findSavedAddress([address], inBag) !== undefined;

/**
 * Returns the delivery address of the bag if it is not in the address book: a pickup point, or an address for this
 * order only.
 */
export const getUnsavedBagAddress = (saved: readonly Address[], inBag: Address | undefined) =>
  inBag && (inBag.cnC || inBag.visibleInAddressBook === false) && !findSavedAddress(saved, inBag) ? inBag : undefined;

type OtherAddresses = readonly (Address | undefined)[];

/**
 * Finds the selected address. `others` are addresses that can be selected although they are not in the address book, or
 * not yet.
 */
export const findSelectedAddress = (
  saved: readonly Address[],
  target: Partial<Address> | undefined,
  others: OtherAddresses = [],
) => findSavedAddress(saved, target) ?? others.find((other) => other && other.id === target?.id);

/**
 * Returns the address that is selected at first. It must be in a country that the shop delivers to. The shopper can
 * still select any other address.
 */
export const findDefaultAddress = (saved: readonly Address[], shop: Partial<BaseStore>) =>
  saved.find((address) => address.defaultAddress && canShipTo(address, shop));
