import { findRegion } from '@/commerce/regions';
import { normaliseTypography, removeMultiSpaces } from '@/commerce/text';
import type { Address, Country } from '@/records/address';
import type { User } from '@/records/user';
import type { AddressFieldName } from '../editions/types';
import type { Field } from './fields';

export type AddressValues = Partial<Address>;

type AddressField = Pick<Field<AddressFieldName>, 'name' | 'normalise'>;

type InitialValueSources = {
  fields: readonly AddressField[];
  country: Country;
  /** The saved address that is being edited. */
  edited?: Address;
  /** The values that the shopper has typed before, if the form opens again. */
  entered?: AddressValues;
  member?: Partial<User>;
  /** The member's address book. Undefined until it is loaded. */
  saved?: readonly Address[];
  /**
   * True if a new address is saved in the address book only if the shopper wants that, and false if it is always saved
   * there. Undefined in editions without this choice.
   */
  isSavingOptional?: boolean;
};

/** Returns what the shop already knows about the member, so that the shopper need not type it again. */
function getKnownMemberValues({ edited, member = {}, saved: [first] = [] }: InitialValueSources): AddressValues {
  const { firstName, lastName, defaultAddress, uid } = member;
  return {
    ...(!edited && { firstName, lastName }),
    phone: first?.phone || defaultAddress?.phone,
    email: first?.email || defaultAddress?.email || uid,
  };
}

/**
 * Returns the values of the form when it opens. Known data about the member is only used for fields that are empty in
 * the address.
 */
export function createInitialValues(start: InitialValueSources): AddressValues {
  const { fields, country, edited, entered, saved, isSavingOptional } = start;
  const address: AddressValues = { ...edited, ...entered };
  const memberValues = getKnownMemberValues(start);
  const values: AddressValues = {
    ...address,
    // `keepInCountry` restores the country of an address that stays in another country.
    country,
    // The first address becomes the default address. If the address book could not be loaded, the shop decides whether
    // this is the first one.
    defaultAddress: address.defaultAddress ?? (saved && !edited && saved.length === 0),
  };
  if (isSavingOptional !== undefined) values.visibleInAddressBook ??= edited !== undefined || !isSavingOptional;
  for (const { name, normalise = String } of fields) {
    // India's saved addresses contain the name of the state instead of its code. `findRegion` accepts both.
    if (name === 'region')
      values.region = address.region && (findRegion(country.isocode, address.region.isocode) ?? address.region);
    // An empty text in `entered` stays empty, because the shopper has deleted it.
    else
      values[name] = normalise(
        removeMultiSpaces(normaliseTypography(entered?.[name] ?? (address[name] || memberValues[name] || ''))),
      );
  }
  return values;
}

/** Returns the values as they are saved, without superfluous white space. */
export function toSavedValues(fields: readonly AddressField[], values: AddressValues): AddressValues {
  // Leaves out the old full name, because the first or last name may have changed. The shop builds a new full name from
  // them.
  const tidied: AddressValues = { ...values, full_name: undefined };
  for (const { name } of fields) if (name !== 'region') tidied[name] = removeMultiSpaces(values[name]);
  // An address that is used for one order only must not become the default address.
  if (!values.id && values.visibleInAddressBook === false) tidied.defaultAddress = undefined;
  return tidied;
}

/** True if there is nothing to save. A wrong country is saved correctly even if the shopper has changed nothing. */
export const isAddressUnchanged = (fields: readonly AddressField[], values: AddressValues, edited: Address) =>
  (!edited.country || values.country?.isocode === edited.country.isocode) &&
  Boolean(values.defaultAddress) === Boolean(edited.defaultAddress) &&
  fields.every(({ name }) => {
    if (name !== 'region') return (values[name] ?? '') === (edited[name] ?? '');
    const { isocode, name: state } = values.region ?? {};
    return edited.region !== undefined && [isocode, state].includes(edited.region.isocode);
  });
