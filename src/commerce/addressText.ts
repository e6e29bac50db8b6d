import { edition } from '@/env';
import type { Address } from '@/records/address';
import { findRegion } from './regions';
import { removeMultiSpaces } from './text';

/**
 * Returns the short code of the state. Indian addresses often lack it, so it is looked up by the state's code or name.
 */
function getShortStateCode({ region, country }: Partial<Address>) {
  if (!region) return '';
  const state =
    findRegion(country?.isocode ?? region.isocode.slice(0, 2), region.isocode) ?? findRegion('IN', region.isocode);
  return region.isocodeShort || state?.isocodeShort || region.name || '';
}

export type AddressPart = 'name' | 'company' | 'line1' | 'line2' | 'town';

/** Returns the lines of a postal address. In editions without states, the country code takes the place of the state. */
export function getAddressParts(address: Partial<Address>): { part: AddressPart; text: string }[] {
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
  const place = edition().isRegionRequired ? getShortStateCode(address) : country?.isocode || country?.name || '';
  const texts: Record<AddressPart, string | undefined> = {
    name: address.full_name || `${firstName} ${lastName}`.trim(),
    company: cnC ? companyName : undefined,
    line1,
    line2: removeMultiSpaces(line2),
    town: `${town}, ${place} ${postalCode}`,
  };
  return (Object.keys(texts) as AddressPart[]).flatMap((part) => {
    const text = texts[part];
    return text ? [{ part, text }] : [];
  });
}

export const addressLines = (address: Partial<Address>) => getAddressParts(address).map(({ text }) => text);
