import { device } from '@/platform/device';
import { type Address, type Coordinates, geofencing, type PositionOptions, position } from '@/platform/geofencing';
import { LoqateClient } from './addressCapture';
import { requestLocationPermission, showLocationOffAlert } from './permissions';
import { getPositionOverride, isLocationAllowed } from './tracking';

/** @public For code that imports all location functions from this file. */
export { identifyRadarUser, trackLocation } from './tracking';

/**
 * Resolves to the id of the store that the shopper is in, if any. Asks for permission to use the location, and shows an
 * alert if the shopper refuses.
 */
export async function getRadarLocationId() {
  if (!(await requestLocationPermission())) {
    showLocationOffAlert().catch(() => {});
    return undefined;
  }
  const tags = ['us-store', 'eu-store', 'us-event'];
  const near = await getPositionOverride();
  const [fence] = await geofencing.search({ near, radius: 10, limit: 1, tags });
  return fence?.externalId;
}

export const getRadarLocation = async () => (await geofencing.location()).location;

export async function getCurrentCoordinates(): Promise<Partial<Coordinates>> {
  if (!isLocationAllowed(await geofencing.permission())) return {};
  const { latitude, longitude } = (await getRadarLocation()) ?? {};
  return { latitude, longitude };
}

const houseNumberPattern = /\d[a-z\s]\D/i;
const repeatedNumberPattern = /(\b\d+\b)\W+\1/;

export async function getAddressSuggestions(
  query: string,
  { latitude = 0, longitude = 0 }: Partial<Coordinates>,
  country: string,
  useAutocomplete: boolean,
): Promise<Address[]> {
  if (!query) return [];
  if (useAutocomplete) {
    const near = { latitude, longitude };
    const { addresses } = await geofencing.autocomplete({ query, near, country, layers: ['address'] });
    return addresses
      .filter(({ addressLabel, city, postalCode }) => {
        return city && postalCode && houseNumberPattern.test(addressLabel) && !repeatedNumberPattern.test(addressLabel);
      })
      .slice(0, 5);
  }
  const rows = await LoqateClient.getInstance().fetchLoqateSuggestions({ Text: query, Countries: country, Limit: 5 });
  return (rows ?? []).map(({ Line1, Line2, City = '', CountryName = '', PostalCode = '', ProvinceCode = '' }) => ({
    addressLabel: [Line1, Line2].filter(Boolean).join(', '),
    city: City,
    country: CountryName,
    postalCode: PostalCode,
    stateCode: ProvinceCode,
  }));
}

/** Resolves to the phone's position, or to `undefined` if the phone cannot determine it. */
export const getCurrentLocation = (options?: PositionOptions) =>
  position
    .get({ enableHighAccuracy: device.os === 'android', timeout: 20_000, maximumAge: 20, ...options })
    .catch(() => undefined);

const toRadians = (degrees: number) => (degrees * Math.PI) / 180;
const earthRadius = 6371;

/** Returns the distance along the earth's surface, in kilometres. */
export function calculateDistance(latitude1: number, longitude1: number, latitude2: number, longitude2: number) {
  const half = (a: number, b: number) => Math.sin(toRadians(b - a) / 2) ** 2;
  const chord =
    half(latitude1, latitude2) +
    Math.cos(toRadians(latitude1)) * Math.cos(toRadians(latitude2)) * half(longitude1, longitude2);
  return 2 * earthRadius * Math.asin(Math.min(1, Math.sqrt(chord)));
}
