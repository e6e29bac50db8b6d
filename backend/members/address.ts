import type { Address } from '../../src/records/address.ts';
import { countryOf, countryRecord } from '../countries.ts';
import { isRecord, pickValues, type UnknownRecord } from '../http/fields.ts';
import { findRegion } from './regions.ts';

const texts = [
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
const flags = ['defaultAddress', 'visibleInAddressBook', 'avsVerified', 'shippingAddress', 'billingAddress', 'cnC'];

/** Copies only the fields that an address can have. */
export function readAddress(sent: UnknownRecord, site: string | undefined): Omit<Address, 'id'> {
  const address: Omit<Address, 'id'> = { ...pickValues(sent, texts, flags) };
  const country = countryOf(isRecord(sent.country) ? `vell${sent.country.isocode}` : site);
  address.country = countryRecord(country);
  if (country === 'IN' && address.firstName)
    address.full_name = `${address.firstName} ${address.lastName ?? ''}`.trim();
  const { region } = sent;
  const names = isRecord(region) ? [region.isocode, region.isocodeShort, region.name] : [region];
  for (const name of names) address.region ??= findRegion(country, name);
  // India's shop only has short region codes.
  if (country === 'IN' && address.region) {
    const { isocodeShort: isocode = '', name = '' } = address.region;
    address.region = { isocode, isocodeShort: isocode, name };
  }
  return address;
}

export const addressFields = ['firstName', 'lastName', 'line1', 'town', 'postalCode', 'country'];
