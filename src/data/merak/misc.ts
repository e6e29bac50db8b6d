import { credentialStore } from '@/core/credentialStore';
import type { AddressCheck } from '@/records/address';
import type { BaseStore } from '@/records/baseStore';
import { type AddressToVerify, type VerifiedAddress, withCountry } from '../misc';
import { group, operation, path } from '../operation';

/** There is one shop, whatever country is asked for. */
const fetchBaseStoreMerakApiFactory = operation<[country?: { isoCode: string }], BaseStore>({
  method: 'get',
  url: (client) => client.getAmaUrl() + path`/basestores/${`vell${client.getAppCountry()}BaseStore`}`,
  query: () => ({ fields: 'FULL' }),
  headers: (client) => client.userAmaRequestHeaders(),
  hasKeys: ['brand'],
});

/** It saves the address, with the country in place of the region: screens that check addresses must not call it. */
const verifyAddressMerakApiFactory = operation<
  [address: AddressToVerify & { id: string }],
  AddressCheck,
  VerifiedAddress
>({
  method: 'patch',
  url: async (client, { id }) =>
    client.getAmaUrl() + path`/users/${(await credentialStore.getCustomerId()) ?? ''}/addresses/${id}`,
  query: () => ({ relaxedMatchRequired: true }),
  headers: (client) => client.userAmaRequestHeaders(),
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
  read: withCountry,
});

export const miscMerakDataSourceFactory = group({
  fetchBaseStore: fetchBaseStoreMerakApiFactory,
  verifyAddress: verifyAddressMerakApiFactory,
});
