import { edition } from '@/env';
import type { Address } from '@/records/address';
import { findRegion } from './regions';
import { removeMultiSpaces } from './text';

/** India's addresses name their state by code or in full, and often have no short code. */
function stateOf({ region, country }: Partial<Address>) {
  if (!region) return '';
  const known =
    findRegion(country?.isocode ?? region.isocode.slice(0, 2), region.isocode) ?? findRegion('IN', region.isocode);
  return region.isocodeShort || known?.isocodeShort || region.name || '';
}

/** As one reads it on a letter. Where addresses have no state, the country stands in its place. */
export function addressLines(address: Partial<Address>): string[] {
  const {
    firstName = '',
    lastName = '',
    cnC,
    companyName,
    line1,
    line2,
    town = '',
    country,
    postalCode = '',
  } = address;
  const place = edition().isRegionRequired ? stateOf(address) : country?.isocode || country?.name || '';
  return [
    address.full_name || `${firstName} ${lastName}`.trim(),
    cnC && companyName,
    line1,
    removeMultiSpaces(line2),
    `${town}, ${place} ${postalCode}`,
  ].filter((line): line is string => Boolean(line));
}
