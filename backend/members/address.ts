import type { Address } from '../../src/records/address.ts';
import { countryOf, countryRecord } from '../countries.ts';
import { isRecord, pickValues, type UnknownRecord } from '../http/fields.ts';
import { findRegion } from './regions.ts';

const textFields = [
  'firstName',
  'lastName',
  'email',
  'phone',
  'line1',
  'line2',
  'town',
  'postalCode',
  'addressName',
  'c_addressName',
  'companyName',
  'cnCVendorCode',
  'storeId',
];
const booleanFields = [
  'defaultAddress',
  'visibleInAddressBook',
  'avsVerified',
  'shippingAddress',
  'billingAddress',
  'cnC',
];

/** Copies only the fields that an address can have. */
export function parseAddress(record: UnknownRecord, site: string | undefined): Omit<Address, 'id'> {
  const address: Omit<Address, 'id'> = { ...pickValues(record, textFields, booleanFields) };
  const country = countryOf(isRecord(record.country) ? `vell${record.country.isocode}` : site);
  address.country = countryRecord(country);
  if (country === 'IN' && address.firstName)
    address.full_name = `${address.firstName} ${address.lastName ?? ''}`.trim();
  const { region } = record;
  const names = isRecord(region) ? [region.isocode, region.isocodeShort, region.name] : [region];
  for (const name of names) address.region ??= findRegion(country, name);
  // India's shop only has short region codes, so `isocode` also gets the short code.
  if (country === 'IN' && address.region) {
    const { isocodeShort: isocode = '', name = '' } = address.region;
    address.region = { isocode, isocodeShort: isocode, name };
  }
  return address;
}

export const requiredAddressFields = ['firstName', 'lastName', 'line1', 'town', 'postalCode', 'country'];
