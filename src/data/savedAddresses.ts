import { isSameAddress } from '@/commerce/addressRules';
import type { Address, AddressList } from '@/records/address';
import { accountUrl, command, operation, path, userHeaders } from './operation';

export type NewAddress = Omit<Address, 'id'>;

export const fetchSavedAddressesApiFactory = operation<[], AddressList>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/addresses`,
  query: () => ({ fields: 'FULL' }),
  headers: userHeaders,
  lists: ['addresses'],
});

/** Compares the address's own name, such as "Office", which `isSameAddress` ignores. */
const hasSameName = (one: NewAddress, other: NewAddress) => (one.addressName ?? '') === (other.addressName ?? '');

/**
 * Returns functions that find out, after a lost answer, whether the address book was changed. All editions use them.
 */
export const createAddressBookLookup = (addressList: Promise<AddressList>) => ({
  find: async (address: NewAddress) =>
    (await addressList).addresses.find(
      (savedAddress) => isSameAddress(savedAddress, address) && hasSameName(savedAddress, address),
    ),
  isGone: async (id: string) => (await addressList).addresses.every((savedAddress) => savedAddress.id !== id),
  isChanged: async (address: Address) =>
    (await addressList).addresses.some(
      (savedAddress) =>
        savedAddress.id === address.id &&
        isSameAddress(savedAddress, address) &&
        hasSameName(savedAddress, address) &&
        (savedAddress.email ?? '') === (address.email ?? '') &&
        Boolean(savedAddress.defaultAddress) === Boolean(address.defaultAddress),
    ),
});

export const addSavedAddressApiFactory = operation<[address: NewAddress], Address>({
  method: 'post',
  url: (client) => `${accountUrl(client)}/addresses`,
  headers: userHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).find(address),
  hasKeys: ['id'],
});

export const updateSavedAddressApiFactory = command<[address: Address]>({
  method: 'patch',
  url: (client, { id }) => accountUrl(client) + path`/addresses/${id}`,
  headers: userHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).isChanged(address),
});

export const removeSavedAddressApiFactory = command<[address: Pick<Address, 'id'>]>({
  method: 'delete',
  url: (client, { id }) => accountUrl(client) + path`/addresses/${id}`,
  headers: userHeaders,
  recoverLostAnswer: (client, { id }) => createAddressBookLookup(fetchSavedAddressesApiFactory(client)()).isGone(id),
});
