import type {
  FoundStore,
  FoundStores,
  LoyaltyCountries,
  LoyaltyStores,
  PickupLocations,
  Store,
} from '../../src/records/store.ts';
import { type CountryCode, countries, countryOf, isEuropean } from '../countries.ts';
import { type Call, numberParameter, Refusal, refusal } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { isAppClient, requireAppHeaders, requireToken } from '../members/session.ts';
import { findStore, stores, storesIn, toFoundStore } from './stores.ts';

type Position = { latitude: number; longitude: number };

const distanceInKilometres = (from: Position, to: Position): number => {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const half = (a: number, b: number) => Math.sin(radians(a - b) / 2) ** 2;
  const between =
    half(to.latitude, from.latitude) +
    Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * half(to.longitude, from.longitude);
  return 12742 * Math.asin(Math.sqrt(between));
};

/** The position in the request, or the position of a store in the requested town, region or postal code. */
function findPosition({ query, params }: Call): Position | undefined {
  const latitude = Number(query.get('latitude'));
  const longitude = Number(query.get('longitude'));
  if (latitude && longitude) return { latitude, longitude };
  const searchText = (query.get('query') ?? query.get('searchCriteria') ?? '').toLowerCase().trim();
  // Many people still search for "Bangalore", but the store's address has the town's official name.
  const placeName = searchText.replace('bangalore', 'bengaluru');
  if (!placeName) return undefined;
  const mentions = (text: string | undefined) =>
    !!text && (text.toLowerCase().includes(placeName) || placeName.includes(text.toLowerCase()));
  const localStores = storesIn(countryOf(params.site));
  const store =
    localStores.find(({ address }) => mentions(address.town)) ??
    localStores.find(
      ({ address }) =>
        mentions(address.region.name) ||
        placeName === address.region.isocodeShort.toLowerCase() ||
        address.postalCode.slice(0, 3).toLowerCase() === placeName.slice(0, 3),
    );
  return store?.geoPoint;
}

/**
 * Returns the stores within the radius, the nearest first. If the request names no place, returns all stores of the
 * country.
 */
function findNearbyStores(call: Call): { store: Store; distance: number }[] {
  const place = findPosition(call);
  const hasPlace = ['latitude', 'longitude', 'query', 'searchCriteria'].some((name) => call.query.get(name));
  if (hasPlace && !place) return [];
  const country = countryOf(call.params.site);
  const unit = country === 'US' || country === 'CA' ? 1.609344 : 1;
  return storesIn(country)
    .map((store) => ({ store, distance: place ? distanceInKilometres(place, store.geoPoint) / unit : 0 }))
    .filter(({ distance }) => distance <= numberParameter(call, 'radius', 50))
    .sort((a, b) => a.distance - b.distance);
}

export const listNearbyStores = (call: Call): FoundStore[] =>
  findNearbyStores(call).map(({ store, distance }) => toFoundStore(store, Math.round(distance * 100) / 100));

export const storeRoutes: Routes = {
  'GET /stores': (call): FoundStores => {
    requireToken(call);
    return { storeStockData: listNearbyStores(call) };
  },
  'GET /stores/:store': (call): Store => {
    requireToken(call);
    const store = findStore(call.params.store);
    if (!store) throw refusal('UnknownIdentifierError', `Store ${call.params.store} not found`, 404);
    return store;
  },
};

/** Parcel shops, where European shoppers can pick up their orders. */
export const pickupRoutes: Routes = {
  'GET /pickuplocation': (call): PickupLocations => {
    requireToken(call);
    return {
      cncLocatorData: findNearbyStores(call).map(({ store, distance }, i) => ({
        storeId: `P${store.storeId}`,
        storeName: `Parcel Shop ${store.address.town} ${i + 1}`,
        distance: Math.round(distance * 100) / 100,
        addLine1: store.address.line1,
        city: store.address.town,
        postcode: store.address.postalCode,
        country: store.address.region.countryIso,
        hrsOfOperation: store.weekOpeningHours,
        ...store.geoPoint,
      })),
    };
  },
};

const dayNames = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

const hoursOf = ({ weekOpeningHours: [weekdays, saturday, sunday] }: Store, day: string): string =>
  (day === 'Sunday' ? sunday : day === 'Saturday' ? saturday : weekdays)?.hours ?? 'Closed';

const to24Hours = (time = ''): string => {
  const [, hour, minutes, half] = /(\d+):(\d+) (AM|PM)/.exec(time) ?? [];
  return `${String((Number(hour) % 12) + (half === 'PM' ? 12 : 0)).padStart(2, '0')}:${minutes}`;
};

/** Converts "10:00 AM - 7:00 PM" to Europe's format, "10:00-19:00". */
const toEuropeanHours = (hours: string): string =>
  hours === 'Closed' ? hours : hours.split(' - ').map(to24Hours).join('-');

/** Europe's loyalty service has its own lists of stores and countries. */
export const loyaltyStoreRoutes: Routes = {
  'GET /api/countries': (call): LoyaltyCountries => {
    requireAppHeaders(call);
    const european = (Object.keys(countries) as CountryCode[]).filter(isEuropean);
    return european.flatMap((CountryCode) => countries[CountryCode].languages.map((Lang) => ({ CountryCode, Lang })));
  },
  'GET /api/stores': (call): LoyaltyStores => {
    requireToken(call);
    const place = { latitude: numberParameter(call, 'latitude', 0), longitude: numberParameter(call, 'longitude', 0) };
    const reach = numberParameter(call, 'distance', 50);
    const information = (StoreInformationTypeCode: string, Value: string, StoreInformationTypeLabel = '') => ({
      StoreInformationTypeCode,
      Value,
      StoreInformationTypeLabel,
    });
    return {
      Stores: stores
        .filter(({ address }) => isEuropean(countryOf(`vell${address.region.countryIso}`)))
        .map((store) => ({ store, distance: distanceInKilometres(place, store.geoPoint) }))
        .filter(({ distance }) => distance <= reach)
        .map(({ store, distance }) => ({
          StoreCode: store.storeId,
          StoreLabel: store.displayName,
          BranchName: store.displayName,
          AddressLine1: store.address.line1,
          AddressLine2: '0',
          AddressLine3: store.address.region.name,
          AddressLine4: '0',
          Zip: store.address.postalCode,
          City: store.address.town,
          CountryRegion: countries[countryOf(`vell${store.address.region.countryIso}`)].name,
          Distance: distance.toFixed(1),
          Latitude: String(store.geoPoint.latitude),
          Longitude: String(store.geoPoint.longitude),
          StoreInformations: [
            information('StorePhoneNumber1', store.address.phone),
            ...dayNames.map((day) => information(`StoreOpeningHoursOf${day}`, toEuropeanHours(hoursOf(store, day)))),
            information('VellsStore', 'Yes', 'Vell’s Store'),
            information('TailorShop', store.isShopByAppointment ? 'Yes' : 'No', 'Tailor Shop'),
            information('PrintBar', 'Yes', 'Print Bar'),
          ],
        })),
    };
  },
};

const deliveryToken = '10ca1'.repeat(8);

/** The Indian states to which the shop delivers, by the first two digits of their pin codes. */
const indianStatesByPinPrefix: Record<string, string> = {
  11: 'DL',
  30: 'RJ',
  38: 'GJ',
  40: 'MH',
  50: 'TS',
  56: 'KA',
  60: 'TN',
  70: 'WB',
};

export const indianDeliveryRoutes: Routes = {
  'GET /deliveryAvailablity': ({ headers }) => {
    if (headers.token !== deliveryToken || !isAppClient(headers)) throw new Refusal(401, { message: 'Unauthorized' });
    const pin = String(headers.filter_codes);
    const state_code = /^\d{6}$/.test(pin) && indianStatesByPinPrefix[pin.slice(0, 2)];
    return { delivery_codes: state_code ? [{ postal_code: { id: pin, state_code, country_code: 'IN' } }] : [] };
  },
};
