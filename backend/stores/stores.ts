import type { FoundStore, Store } from '../../src/records/store.ts';
import type { CountryCode } from '../countries.ts';
import { refusal } from '../http/call.ts';
import { openingHours, type StoreSeed, storeSeeds } from './seeds.ts';

function createStore(seed: StoreSeed): Store {
  const [code, name] = seed.region;
  return {
    storeId: seed.id,
    name: seed.id,
    displayName: seed.name,
    geoPoint: { latitude: seed.at[0], longitude: seed.at[1] },
    address: {
      phone: seed.phone,
      line1: seed.street,
      region: { isocode: `${seed.country}-${code}`, isocodeShort: code, countryIso: seed.country, name },
      town: seed.town,
      postalCode: seed.postalCode,
    },
    weekOpeningHours: openingHours[seed.hours],
    bopisStore: !seed.noPickup,
    curbsidePickupAllowed: !!seed.curbside,
    isShopByAppointment: !!seed.appointment,
  };
}

export const stores: readonly Store[] = storeSeeds.map(createStore);

export const storesIn = (country: CountryCode): Store[] =>
  stores.filter(({ address }) => address.region.countryIso === country);

export const findStore = (id: unknown): Store | undefined => stores.find(({ storeId }) => storeId === id);

export function requireStore(id: unknown): Store {
  const store = findStore(id);
  if (!store) throw refusal('UnknownIdentifierError', `There is no store ${id}`);
  return store;
}

export const toFoundStore = ({ address, geoPoint, ...store }: Store, distance: number): FoundStore => ({
  storeId: store.storeId,
  storeName: store.displayName,
  displayName: store.displayName,
  ...geoPoint,
  phone: address.phone,
  hrsOfOperation: store.weekOpeningHours,
  isBopis: store.bopisStore,
  isCurbsideAllowed: store.curbsidePickupAllowed,
  isInstorePickupAllowed: store.bopisStore,
  isShopByAppointment: store.isShopByAppointment,
  addLine1: address.line1,
  addLine2: address.line2,
  state: address.region.isocode,
  city: address.town,
  postcode: address.postalCode,
  country: address.region.countryIso,
  distance,
});
