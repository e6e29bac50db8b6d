import { calculateDistance, getCurrentLocation } from '@/core/location';
import { getRequiredPermission } from '@/core/permissions';
import type { Address } from '@/records/address';
import type { FoundStore, FoundStores } from '@/records/store';

type Place = { latitude?: number; longitude?: number };

/** Resolves to the shopper's current position, if the app has permission to use it. Never shows a permission dialog. */
async function getCurrentPosition() {
  if (!(await getRequiredPermission({ checkType: 'location' }))) return undefined;
  const { latitude, longitude } = (await getCurrentLocation({ maximumAge: 0 }))?.coords ?? {};
  return latitude && longitude ? { latitude, longitude } : undefined;
}

function kilometresBetween(position: Required<Place>, { latitude, longitude }: Place) {
  return latitude && longitude
    ? calculateDistance(position.latitude, position.longitude, latitude, longitude)
    : undefined;
}

/** Resolves to the distance in kilometres, or to an empty text if it is unknown. */
export async function getStoreDistanceFromCurrentLocation(latitude?: number, longitude?: number) {
  const position = await getCurrentPosition();
  return String((position && kilometresBetween(position, { latitude, longitude })) ?? '');
}

export async function getPickUpLocationByProximity<T extends Place>(locations: T[], maximumKilometres: number) {
  const position = await getCurrentPosition().catch(() => undefined);
  return (
    position &&
    locations.filter((place) => (kilometresBetween(position, place) ?? Number.POSITIVE_INFINITY) <= maximumKilometres)
  );
}

export type StoreSearch = {
  radius: number;
  /** "0" finds stores regardless of their stock. */
  upc: '0';
  pc13: '0';
  query?: string;
  latLong?: Required<Place>;
};

/**
 * Finds the first store near the shopper. If the position is unknown, searches near the member's home, but only if no
 * store is known yet. Resolves to an empty object if no store is found.
 */
export async function checkForRecommendedStore(
  addresses: Partial<Address>[] = [],
  knownStore: Partial<FoundStore> = {},
  radius: number,
  search: (storeSearch: StoreSearch) => Promise<Partial<FoundStores>>,
): Promise<Partial<FoundStore>> {
  const latLong = await getCurrentPosition();
  const query = (addresses.find(({ defaultAddress }) => defaultAddress) ?? addresses[0])?.line1;
  if (!latLong && (Object.keys(knownStore).length > 0 || !query)) return {};
  const where = latLong ? { latLong } : { query };
  const { storeStockData } = await search({ radius, upc: '0', pc13: '0', ...where });
  return storeStockData?.[0] ?? {};
}
