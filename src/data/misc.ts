import type { VellsClient } from '@/core/client';
import { countryIsoToZone } from '@/core/countries';
import type { Address, AddressCheck, CountryRegions } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import { combineFactories, operation, path, publicHeaders, userHeaders } from './operation';

/** Screens search `features`, so it must always be a list. */
export const withFeatureList = (store: BaseStore): BaseStore => ({
  ...store,
  features: Array.isArray(store.features) ? store.features : [],
});

export const fetchBaseStoreApiFactory = operation<[country: { isoCode: string }], BaseStore>({
  method: 'get',
  url: ({ apiConfig }, { isoCode }) =>
    apiConfig.vellsApiBaseUrl + path`/${`vell${isoCode}Site`}/basestores/${`vell${isoCode}BaseStore`}`,
  query: () => ({ fields: 'FULL' }),
  headers: publicHeaders,
  hasKeys: ['brand'],
  read: withFeatureList,
});

export const fetchCountryRegionsApiFactory = operation<[country: { countryCode: string }], CountryRegions>({
  method: 'get',
  url: (client, { countryCode }) => client.getHybrisUrl() + path`/countries/${countryCode}`,
  headers: publicHeaders,
  lists: ['regions'],
});

type RequiredField = 'line1' | 'town' | 'postalCode';
export type AddressToVerify = Required<Pick<Address, RequiredField>> &
  Pick<Address, 'line2' | 'region' | 'firstName' | 'lastName' | 'phone' | 'defaultAddress'> & {
    id?: string;
    country: { isocode: string };
  };

type Recommendation = NonNullable<AddressCheck['recommendedAddresses']>[number];

/** Forms need the country of a recommended address as a string. */
export type VerifiedAddress = Omit<AddressCheck, 'recommendedAddresses'> & {
  recommendedAddresses?: { address: Recommendation['address'] & { country: string } }[];
};

export const toVerifiedAddress = (
  check: AddressCheck,
  _client: VellsClient,
  { country }: AddressToVerify,
): VerifiedAddress => ({
  ...check,
  recommendedAddresses: check.recommendedAddresses?.map(({ address }) => ({
    address: { ...address, country: country.isocode },
  })),
});

export const verifyAddressApiFactory = operation<[address: AddressToVerify], AddressCheck, VerifiedAddress>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.verifyStreetUrl,
  query: () => ({ relaxedMatchRequired: true }),
  headers: userHeaders,
  body: (_client, { line1, line2 = '', town, postalCode, region, country: { isocode } }) => ({
    line1,
    line2,
    town,
    postalCode,
    region,
    // The service expects the misspelt name `iscocode3`.
    country: { isocode, iscocode3: countryIsoToZone(isocode) },
  }),
  hasKeys: ['avsVerified'],
  reloginOnUnauthorized: false,
  read: toVerifiedAddress,
});

export const miscDataSourceFactory = combineFactories({
  fetchBaseStore: fetchBaseStoreApiFactory,
  fetchCountryRegions: fetchCountryRegionsApiFactory,
  verifyAddress: verifyAddressApiFactory,
});
