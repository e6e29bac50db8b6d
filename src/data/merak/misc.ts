import type { AddressCheck, CountryRegions } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import type { DeliveryCodes } from '@/records/india';
import { type AddressToVerify, toVerifiedAddress, type VerifiedAddress, withFeatureList } from '../misc';
import { combineFactories, operation, path } from '../operation';
import { clientCredentials } from '../session';
import { amaHeaders, getShopperId } from './customer';

/** India has a single base store, so the requested country is ignored. */
const fetchBaseStoreMerakApiFactory = operation<[country?: { isoCode: string }], BaseStore>({
  method: 'get',
  url: (client) => client.getAmaUrl() + path`/basestores/${`vell${client.getAppCountry()}BaseStore`}`,
  query: () => ({ fields: 'FULL' }),
  headers: amaHeaders,
  hasKeys: ['brand'],
  read: withFeatureList,
});

const fetchCountryRegionsMerakApiFactory = operation<[country: { countryCode: string }], CountryRegions>({
  method: 'get',
  url: (client, { countryCode }) => client.getVellUrl() + path`/countries/${countryCode}`,
  headers: amaHeaders,
  lists: ['regions'],
});

/**
 * Despite its name, this operation saves the address, with the country in place of the region. Screens that only check
 * an address must not call it.
 */
const verifyAddressMerakApiFactory = operation<
  [address: AddressToVerify & { id: string }],
  AddressCheck,
  VerifiedAddress
>({
  method: 'patch',
  url: async (client, { id }) => client.getAmaUrl() + path`/users/${await getShopperId(client)}/addresses/${id}`,
  query: () => ({ relaxedMatchRequired: true }),
  headers: amaHeaders,
  body: (_client, { id, region, country: { isocode }, line2 = '', ...address }) => ({
    ...address,
    line2,
    country: { isocode },
    region: { isocode },
    landmark: '',
    addressName: id,
  }),
  hasKeys: ['avsVerified'],
  reloginOnUnauthorized: false,
  read: toVerifiedAddress,
});

export type CheckedPinCode = DeliveryCodes & { checkedPinCode: string };

/**
 * Checks whether parcels can be delivered to a pin code. The request contains no user token. The service itself
 * misspells the URL.
 */
const verifyPincodeApiFactory = operation<[place: { pinCode: string }], DeliveryCodes, CheckedPinCode>({
  method: 'get',
  url: (client) => `${client.apiConfig.vellsApiAddressBaseUrl}${path`/${client.getBaseSiteID()}`}/deliveryAvailablity`,
  headers: async (client, { pinCode }) => ({
    token: client.apiConfig.merakDeliveryCheckToken,
    filter_codes: pinCode,
    ...clientCredentials(client),
  }),
  allowedStatuses: [200],
  lists: ['delivery_codes'],
  read: (reply, _client, { pinCode }) => ({ ...reply, checkedPinCode: pinCode }),
});

export const miscMerakDataSourceFactory = combineFactories({
  fetchBaseStore: fetchBaseStoreMerakApiFactory,
  fetchCountryRegions: fetchCountryRegionsMerakApiFactory,
  verifyAddress: verifyAddressMerakApiFactory,
  verifyPincode: verifyPincodeApiFactory,
});
