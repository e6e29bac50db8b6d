import { type Texts, trKeys } from '@/i18n';
import type { FoundStore } from '@/records/store';

const { MI } = trKeys.LocationDetails;

/** The radiuses that shoppers can choose for a store search. */
export const distanceValues = [5, 10, 25, 50];

export const formatStoreDistance = (texts: Texts, distance?: unknown) =>
  typeof distance === 'number' && !Number.isNaN(distance) ? texts.decimal(distance, 2) + texts.string(MI) : '';

const milesPerKilometre = 0.621371;

/** Formats a distance that the phone has measured. Converts it to miles if the current language uses miles. */
export const formatMeasuredDistance = (texts: Texts, kilometres: number) =>
  formatStoreDistance(texts, texts.string(MI).trim() === 'mi' ? kilometres * milesPerKilometre : kilometres);

type FoundAddress = Partial<Pick<FoundStore, 'addLine1' | 'addLine2' | 'city' | 'state' | 'postcode'>>;

const removeCountryPrefix = (region: string) => region.slice(region.indexOf('-') + 1);

export const formatStoreAddress = ({ addLine1 = '', addLine2, city = '', state = '', postcode = '' }: FoundAddress) =>
  `${addLine1}${addLine2 ? ` ${addLine2}` : ''}\n${city}, ${removeCountryPrefix(state)} ${postcode}`;

/** Returns the address on one line, without state and postal code. */
export const formattedAddress = ({ addLine1, addLine2, city }: FoundAddress) =>
  [addLine1, addLine2, city].filter(Boolean).join(' ');

/** "415.555.1234" gives "(415) 555-1234". */
export const formatStorePhone = (phone: string) => phone.replaceAll('.', '-').replace(/(\d{3})-/, '($1) ');

/** "Austin, US-TX" gives "Austin, TX". */
export function removeCountryCode(address: string): string;
export function removeCountryCode(address?: string): string | undefined;
export function removeCountryCode(address?: string) {
  const [town, region] = address?.split(',') ?? [];
  return region?.includes('-') ? `${town}, ${removeCountryPrefix(region)}` : address;
}

type StoreWithAddress = { address?: { town?: string; region?: { isocodeShort?: string } } };

export function getStoreAddress(store?: StoreWithAddress, address?: FoundAddress) {
  if (address) return `${address.city}, ${address.state}`;
  const { town, region } = store?.address ?? {};
  return town ? `${town}, ${region?.isocodeShort ?? ''} ` : '';
}
