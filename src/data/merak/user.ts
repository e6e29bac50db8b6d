import type { VellsClient } from '@/core/client';
import { User } from '@/core/user';
import type { Address, AddressList } from '@/records/address';
import type { ApplicablePayment, PaymentInfoList } from '@/records/payment';
import type { User as Member } from '@/records/user';
import { command, operation, path } from '../operation';
import { outcomeUnknown } from '../outcome';
import { createAddressBookLookup, type NewAddress } from '../savedAddresses';
import { isChangeSaved, type MemberChange, type PasswordChange } from '../user';
import { amaHeaders, getShopperId, memberUrl } from './customer';

export const fetchUserMerakApiFactory = operation<[], Member>({
  method: 'get',
  url: memberUrl,
  query: () => ({ fields: 'FULL' }),
  headers: amaHeaders,
  hasKeys: ['uid'],
  lists: ['savedSizes', 'addresses'],
});

export const saveUserMerakApiFactory = command<[change: MemberChange]>({
  method: 'patch',
  url: memberUrl,
  headers: amaHeaders,
  body: (_client, change) => change,
  recoverLostAnswer: async (client, change) => isChangeSaved(await fetchUserMerakApiFactory(client)(), change),
  allowedStatuses: [200, 204],
});

/** The back end expects the passwords in the query, so this URL must never be shown or logged. */
export const changePasswordMerakApiFactory = operation<[change: PasswordChange], unknown>({
  method: 'put',
  expects: 'anything',
  url: async (client) =>
    client.getAmaUrl() + path`/users/${User.getCustomerId() ?? (await getShopperId(client))}/password`,
  query: (_client, change) => change,
  recoverLostAnswer: outcomeUnknown,
  headers: amaHeaders,
  allowedStatuses: [200, 201, 202],
});

const getAddressBookUrl = async (client: VellsClient) =>
  client.getAmaUrl() + path`/users/${await getShopperId(client)}/addresses`;

export const fetchSavedAddressesMerakApiFactory = operation<[], AddressList>({
  method: 'get',
  url: (client) => `${client.getHybrisUrl()}/users/current/addresses`,
  query: () => ({ fields: 'FULL' }),
  headers: amaHeaders,
  lists: ['addresses'],
});

export const addSavedAddressMerakApiFactory = operation<[address: NewAddress], Address>({
  method: 'post',
  url: getAddressBookUrl,
  headers: amaHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesMerakApiFactory(client)()).find(address),
  hasKeys: ['id'],
});

export const updateSavedAddressMerakApiFactory = command<[address: Address]>({
  method: 'patch',
  url: async (client, { id }) => (await getAddressBookUrl(client)) + path`/${id}`,
  headers: amaHeaders,
  body: (_client, address) => address,
  recoverLostAnswer: (client, address) =>
    createAddressBookLookup(fetchSavedAddressesMerakApiFactory(client)()).isChanged(address),
});

export const removeSavedAddressMerakApiFactory = command<[address: Pick<Address, 'id'>]>({
  method: 'delete',
  url: async (client, { id }) => (await getAddressBookUrl(client)) + path`/${id}`,
  headers: amaHeaders,
  recoverLostAnswer: (client, { id }) =>
    createAddressBookLookup(fetchSavedAddressesMerakApiFactory(client)()).isGone(id),
});

/**
 * Fetches the payment methods offered for a cart, not saved cards as in the other editions: India's edition saves none.
 */
export const fetchPaymentInfosMerakApiFactory = operation<
  [cart: { guid: string }],
  { applicable_payment_methods?: ApplicablePayment[] },
  PaymentInfoList
>({
  method: 'get',
  url: async (client, { guid }) =>
    client.getVellCartUrl() + path`/users/${await getShopperId(client)}/carts/${guid}/payment_methods`,
  headers: amaHeaders,
  allowedStatuses: [200],
  read: ({ applicable_payment_methods = [] }) => ({ payments: [], applicable_payment_methods }),
});
