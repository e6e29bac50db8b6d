import { countryArray, countrySupported } from '@/core/countries';
import { createAndLogVellsError } from '@/core/errors';
import { getRegionSpecificData } from '@/env';
import type { Address } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import { findRegion } from './regions';
import { normaliseTypography } from './text';

export const MAX_ADDRESS_LINE_LENGTH = 65;
export const MAX_CITY_LENGTH = 35;

/** Characters that the Americas' forms accept in address lines. */
export const ADDRESS_LINE_REGEX = /^[\w\s#'()*+,./\\À-ÖØ-öø-ÿ-]*$/;
/** Characters that India's shop accepts in address lines and towns. */
export const SPECIAL_CHARACTER_REGEX = /^[\w\s,./\\:;<=>?@[\]^À-ÖØ-öø-ÿ-]*$/;
/**
 * Characters that India's shop accepts in names. A dot or a dash alone is valid, because shoppers with only one name
 * enter it in place of the other name.
 */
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

/** Countries where shoppers can search for a pick-up point only by postal code. */
export const cncPostalCodeOnly = ['PL'];
/** Countries where the address form accepts only digits as postal code. */
export const numericPostalCode = ['BE', 'IT', 'ES', 'FI', 'NO', 'AT', 'CH'];

const anyTextPattern = /^/;
const unlimited = Number.POSITIVE_INFINITY;

/** Patterns for names and address lines in the address form of the current edition. */
const getNamePattern = () => getRegionSpecificData(/^\D*$/, anyTextPattern, INDIAN_NAME_REGEX);
const getLinePattern = () => getRegionSpecificData(ADDRESS_LINE_REGEX, anyTextPattern, SPECIAL_CHARACTER_REGEX);
const getMaxLineLength = () => getRegionSpecificData(unlimited, unlimited, MAX_ADDRESS_LINE_LENGTH);

/**
 * Removes characters that are common in addresses, but that India's shop refuses. The address can still be found: "#12,
 * St. Mark's Road" becomes "12, St. Marks Road".
 */
export const toIndianAddressLine = (addressLine: string) => addressLine.replace(/'/g, '').replace(/[#&()]/g, ' ');

export function isValidAddress(address?: Partial<Address>) {
  if (!address) return false;
  const { firstName = '', lastName = '', line1 = '', line2 = '' } = address;
  return (
    [firstName, lastName].every((name) => getNamePattern().test(normaliseTypography(name))) &&
    [line1, line2].every(
      (line) => line.length <= getMaxLineLength() && getLinePattern().test(normaliseTypography(line)),
    )
  );
}

export const showAddress = (address?: Partial<Address>) => Boolean(address?.firstName || address?.full_name);

const placeFields = ['line1', 'line2', 'town', 'postalCode', 'phone'] as const;
const nameFields = ['firstName', 'lastName'] as const;

/**
 * Returns the same code for "Delhi", "DL" and "IN-DL", because a back end may return a state in another form than the
 * app has sent.
 */
const getStateCode = ({ country, region }: Partial<Address>) =>
  region && (findRegion(country?.isocode ?? region.countryIso ?? '', region.isocode)?.isocode ?? region.isocode);

/**
 * True if two records contain the same address. Ids are ignored, because the bag and the address book have separate
 * copies with different ids. A missing name matches any name.
 */
export function isSameAddress(one: Partial<Address>, other: Partial<Address>): boolean {
  const text = (address: Partial<Address>, name: (typeof placeFields | typeof nameFields)[number]) =>
    address[name]?.trim() || '';
  return (
    placeFields.every((name) => text(one, name) === text(other, name)) &&
    nameFields.every((name) => !text(one, name) || !text(other, name) || text(one, name) === text(other, name)) &&
    getStateCode(one) === getStateCode(other)
  );
}

/**
 * True if the shop may ship to the country of the address. A shop does not ship to other countries that have a shop of
 * their own. For places without a shop, such as islands, the result is true, because only the back end knows whether
 * this shop ships there.
 */
export function canShipTo({ country }: Partial<Address>, shop: Partial<BaseStore>) {
  const isocode = country?.isocode?.toUpperCase();
  const hasOwnShop = countryArray.some(({ isoCode }) => isoCode === isocode);
  return !shop.country || !hasOwnShop || isocode === countrySupported(shop.country.isocode);
}

function matchesPattern(pattern: string, postalCode: string) {
  try {
    return new RegExp(pattern).test(postalCode);
  } catch (error) {
    createAndLogVellsError({ devNote: `The shop's list of postal codes holds no pattern: ${pattern}`, error });
    return false;
  }
}

/**
 * True if stores do not ship to the postal code. A pattern that begins with "^" is a regular expression; any other is a
 * complete postal code.
 */
export const isRejectedPostalCode = (patterns: string[] = [], postalCode = '') =>
  patterns.some((pattern) => (pattern.startsWith('^') ? matchesPattern(pattern, postalCode) : pattern === postalCode));
