import { countryArray, countrySupported } from '@/core/countries';
import { createAndLogVellsError } from '@/core/errors';
import { getRegionSpecificData } from '@/env';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import { findRegion } from './regions';
import { normaliseTypography } from './text';

export const MAX_ADDRESS_LINE_LENGTH = 65;
export const MAX_CITY_LENGTH = 35;

/** What the forms of the Americas take in address lines. */
export const ADDRESS_LINE_REGEX = /^[\w\s#'()*+,./\\À-ÖØ-öø-ÿ-]*$/;
/** What India's shop takes in address lines and towns. */
export const SPECIAL_CHARACTER_REGEX = /^[\w\s,./\\:;<=>?@[\]^À-ÖØ-öø-ÿ-]*$/;
/** And in names: whoever has only one enters a dot or a dash for the other. */
export const INDIAN_NAME_REGEX = /^[a-zÀ-ÖØ-öø-ÿ&,.'\s-]*$/i;
export const addressNameRegex = /^[^~?<>#%{}|\\/^[\]`’”‘“'"]+$/;
export const rupayRegex = /^6(?!011)(?:0[0-9]{14}|52[12][0-9]{12})$/;

type CountryRules = Record<'phone' | 'pinCode', { length: number; pattern: string }>;

const countryRules: Readonly<Record<string, CountryRules>> = {
  IN: { phone: { length: 10, pattern: '^[6-9][0-9]{9}$' }, pinCode: { length: 6, pattern: '^[1-9][0-9]{5}$' } },
  JP: { phone: { length: 10, pattern: '' }, pinCode: { length: 6, pattern: '' } },
};

export const getPhoneNumberLength = (country: string) => countryRules[country]?.phone.length;
export const getPhoneNumberRegex = (country: string) => countryRules[country]?.phone.pattern;
export const getPinCodeLength = (country: string) => countryRules[country]?.pinCode.length;
export const getPinCodeRegex = (country: string) => countryRules[country]?.pinCode.pattern;

/** Countries where the search for a pick-up point takes a postal code only. */
export const cncPostalCodeOnly = ['PL'];
/** Countries whose postal codes are all digits. */
export const numericPostalCode = ['BE', 'IT', 'ES', 'FI', 'NO', 'AT', 'CH'];

const anything = /^/;
const endless = Number.POSITIVE_INFINITY;

/** What the edition's own form lets through. */
const takenNames = () => getRegionSpecificData(/^\D*$/, anything, INDIAN_NAME_REGEX);
const takenLines = () => getRegionSpecificData(ADDRESS_LINE_REGEX, anything, SPECIAL_CHARACTER_REGEX);
const longestLine = () => getRegionSpecificData(endless, endless, MAX_ADDRESS_LINE_LENGTH);

/** Homes in India are found without the signs that the shop refuses: "#12, St. Mark's Road" is "12, St. Marks Road". */
export const indianLine = (written: string) => written.replace(/'/g, '').replace(/[#&()]/g, ' ');

export function isValidAddress(address?: Partial<Address>) {
  if (!address) return false;
  const { firstName = '', lastName = '', line1 = '', line2 = '' } = address;
  return (
    [firstName, lastName].every((name) => takenNames().test(normaliseTypography(name))) &&
    [line1, line2].every((line) => line.length <= longestLine() && takenLines().test(normaliseTypography(line)))
  );
}

export const showAddress = (address?: Partial<Address>) => Boolean(address?.firstName || address?.full_name);

const place = ['line1', 'line2', 'town', 'postalCode', 'phone'] as const;
const names = ['firstName', 'lastName'] as const;

/** "Delhi", "DL" and "IN-DL": what is sent in one of these ways comes back in another. */
const stateOf = ({ country, region }: Partial<Address>) =>
  region && (findRegion(country?.isocode ?? region.countryIso ?? '', region.isocode)?.isocode ?? region.isocode);

/**
 * Two records of the same address, whatever they are called: bag and address book keep copies, with ids of their own. Not
 * every record tells who lives there.
 */
export function isSameAddress(one: Partial<Address>, other: Partial<Address>): boolean {
  const text = (address: Partial<Address>, name: (typeof place | typeof names)[number]) => address[name]?.trim() || '';
  return (
    place.every((name) => text(one, name) === text(other, name)) &&
    names.every((name) => !text(one, name) || !text(other, name) || text(one, name) === text(other, name)) &&
    stateOf(one) === stateOf(other)
  );
}

/**
 * Shops send parcels within their own country. A member's book may have other addresses: he has moved, or shops abroad. What
 * has no shop of its own, such as an island, may be reached from this one, and only the shop itself knows.
 */
export function canShipTo({ country }: Partial<Address>, shop: Partial<BaseStore>) {
  const isocode = country?.isocode?.toUpperCase();
  const isElsewhere = countryArray.some(({ isoCode }) => isoCode === isocode);
  return !shop.country || !isElsewhere || isocode === countrySupported(shop.country.isocode);
}

function matches(pattern: string, postalCode: string) {
  try {
    return new RegExp(pattern).test(postalCode);
  } catch (error) {
    createAndLogVellsError({ devNote: `The shop's list of postal codes holds no pattern: ${pattern}`, error });
    return false;
  }
}

/** Where stores do not send to. What begins with "^" is a pattern, the rest are whole codes. */
export const isRejectedPostalCode = (patterns: string[] = [], postalCode = '') =>
  patterns.some((pattern) => (pattern.startsWith('^') ? matches(pattern, postalCode) : pattern === postalCode));
