import type { Address, AddressCheck } from '../../src/records/address.ts';
import { countryOf, countryRecord } from '../countries.ts';
import type { Call } from '../http/call.ts';
import { isRecord, requireFields, type Sent, valuesIn } from '../http/fields.ts';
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

/** Takes over what an address may hold, and nothing else. */
export function readAddress(sent: Sent, site: string | undefined): Omit<Address, 'id'> {
  const address: Omit<Address, 'id'> = { ...valuesIn(sent, texts, flags) };
  const country = countryOf(isRecord(sent.country) ? `vell${sent.country.isocode}` : site);
  address.country = countryRecord(country);
  if (country === 'IN' && address.firstName)
    address.full_name = `${address.firstName} ${address.lastName ?? ''}`.trim();
  const { region } = sent;
  const names = isRecord(region) ? [region.isocode, region.isocodeShort, region.name] : [region];
  for (const name of names) address.region ??= findRegion(country, name);
  return address;
}

export const addressFields = ['firstName', 'lastName', 'line1', 'town', 'postalCode', 'country'];

const endings: Record<string, string> = {
  ave: 'Avenue',
  blvd: 'Boulevard',
  dr: 'Drive',
  ln: 'Lane',
  pl: 'Place',
  rd: 'Road',
  st: 'Street',
};

const standardLine = (line: string): string =>
  line
    .trim()
    .split(/\s+/)
    .map((word) => endings[word.toLowerCase().replace(/\.$/, '')] ?? word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

/** Knows every street with a house number, and only its full name. */
export function checkAddress({ body }: Call): AddressCheck {
  requireFields(body, ['line1', 'town', 'postalCode', 'country']);
  const line1 = String(body.line1);
  const line2 = String(body.line2 ?? '');
  const commercial = /\b(suite|floor|ste)\b/i.test(line2);
  if (!/^\d+\S*\s+\S/.test(line1.trim())) return { avsVerified: false, commercial };
  const standard = standardLine(line1);
  if (standard.toLowerCase() === line1.trim().toLowerCase()) return { avsVerified: true, commercial };
  const region = isRecord(body.region) ? String(body.region.isocodeShort ?? '') : String(body.region ?? '');
  const address = { line1: standard, line2, town: String(body.town), postalCode: String(body.postalCode) };
  return {
    avsVerified: false,
    commercial,
    recommendedAddresses: [{ address: { ...address, region: region.replace(/^..-/, '') } }],
  };
}
