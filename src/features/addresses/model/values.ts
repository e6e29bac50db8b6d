import { findRegion } from '@/commerce/regions';
import { normaliseTypography, removeMultiSpaces } from '@/commerce/text';
import type { Address, Country } from '@/records/address';
import type { User } from '@/records/user';
import type { AddressFieldName } from '../editions/types';
import type { Field } from './fields';

export type Values = Partial<Address>;

type AddressField = Pick<Field<AddressFieldName>, 'name' | 'keep'>;

type Start = {
  fields: readonly AddressField[];
  country: Country;
  /** The saved address that is changed. */
  edited?: Address;
  /** What was typed before. */
  entered?: Values;
  member?: Partial<User>;
  /** The member's address book. */
  saved?: readonly Address[];
  /** Whether a new address is saved only if the shopper wants that. Undefined where all addresses are saved. */
  isKeptOnDemand?: boolean;
};

/** What the shop knows of a person already, so that nobody has to tell it twice. */
function known({ edited, member = {}, saved: [first] = [] }: Start): Values {
  const { firstName, lastName, defaultAddress, uid } = member;
  return {
    ...(!edited && { firstName, lastName }),
    phone: first?.phone || defaultAddress?.phone,
    email: first?.email || defaultAddress?.email || uid,
  };
}

/** All that the form holds when it opens. What an address has itself is never replaced by what is known otherwise. */
export function startOf(start: Start): Values {
  const { fields, country, edited, entered, saved, isKeptOnDemand } = start;
  const given: Values = { ...edited, ...entered };
  const rest = known(start);
  // A member who has moved can correct an old address. It then gets the country of this shop, and needs a new state.
  const isFromElsewhere = given.country !== undefined && given.country.isocode !== country.isocode;
  const values: Values = {
    ...given,
    country,
    // As long as nobody knows the others, the shop decides.
    defaultAddress: given.defaultAddress ?? (saved && !edited && saved.length === 0),
  };
  if (isKeptOnDemand !== undefined) values.visibleInAddressBook ??= edited !== undefined || !isKeptOnDemand;
  for (const { name, keep = String } of fields) {
    // India's saved addresses carry the name of the state in place of its code.
    if (name === 'region')
      values.region =
        given.region &&
        (findRegion(country.isocode, given.region.isocode) ?? (isFromElsewhere ? undefined : given.region));
    // What was deleted a moment ago stays away.
    else
      values[name] = keep(removeMultiSpaces(normaliseTypography(entered?.[name] ?? (given[name] || rest[name] || ''))));
  }
  return values;
}

/** What is saved of the values: nobody types two blanks on purpose. */
export function tidy(fields: readonly AddressField[], values: Values): Values {
  // The shop makes it of the names, which may have changed.
  const tidied: Values = { ...values, full_name: undefined };
  for (const { name } of fields) if (name !== 'region') tidied[name] = removeMultiSpaces(values[name]);
  // What is for one order only would be the default address of the next.
  if (!values.id && values.visibleInAddressBook === false) tidied.defaultAddress = undefined;
  return tidied;
}

/** Nothing was changed, so there is nothing to save. */
export const isSame = (fields: readonly AddressField[], values: Values, edited: Address) =>
  Boolean(values.defaultAddress) === Boolean(edited.defaultAddress) &&
  fields.every(({ name }) => {
    if (name !== 'region') return (values[name] ?? '') === (edited[name] ?? '');
    const { isocode, name: state } = values.region ?? {};
    return edited.region !== undefined && [isocode, state].includes(edited.region.isocode);
  });
