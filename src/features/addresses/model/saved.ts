import { canShipTo, isSameAddress } from '@/commerce/addressRules';
import { edition } from '@/env';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';

const needed = ['firstName', 'lastName', 'line1', 'postalCode', 'phone', 'country', 'town'] as const;

/** Parcels can only go to an address that is whole. */
export const isWhole = (address: Address) =>
  needed.every((name) => address[name]) && (!edition().isRegionRequired || address.region !== undefined);

/** The saved address that is meant. A bag may keep a copy of it, under an id of its own. */
const findSaved = (saved: readonly Address[], meant: Partial<Address> | undefined) =>
  meant &&
  (saved.find(({ id }) => id === meant.id) ??
    saved.findLast((address) => address.id === meant.c_addressName || isSameAddress(address, meant)));

/** Whether the bag goes to this saved address. */
export const goesTo = (inBag: Address | undefined, address: Address) => findSaved([address], inBag) !== undefined;

/** Where the bag goes, if that is no address of the book: a pickup point, or an address that was used once. */
export const ownOfBag = (saved: readonly Address[], inBag: Address | undefined) =>
  inBag && (inBag.cnC || inBag.visibleInAddressBook === false) && !findSaved(saved, inBag) ? inBag : undefined;

type Others = readonly (Address | undefined)[];

/** The address that is meant. `others` can be chosen although the book does not list them, or not yet. */
export const findChoice = (saved: readonly Address[], meant: Partial<Address> | undefined, others: Others = []) =>
  findSaved(saved, meant) ?? others.find((other) => other && other.id === meant?.id);

/** What stands chosen as long as nothing else does. Where the shop doesn't send to, the shopper can still try. */
export const defaultOf = (saved: readonly Address[], shop: Partial<BaseStore>) =>
  saved.find((address) => address.defaultAddress && canShipTo(address, shop));
