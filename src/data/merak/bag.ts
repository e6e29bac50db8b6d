import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import type { Address } from '@/records/address';
import type { CartChangeResult, DeliveryModeList } from '@/records/cart';
import { getCartGuid, skipCartRefresh } from '../cart';
import { isEntryRemoved, isQuantityChanged, type NewEntry } from '../cartEntries';
import { findDeliveryAddress, isDeliveryAddressSet, isDeliveryModeSet } from '../delivery';
import { command, operation, path } from '../operation';
import type { NewAddress } from '../savedAddresses';
import { isVoucherApplied, isVoucherRemoved, type Voucher } from '../vouchers';
import { amaHeaders, getShopperId } from './customer';

const bagUrl = async (client: VellsClient, rest = '') =>
  client.getAmaUrl() + path`/users/${await getShopperId(client)}/carts/${await getCartGuid(client)}` + rest;

export const addCartItemMerakApiFactory = operation<[entry: NewEntry], CartChangeResult>({
  method: 'post',
  url: (client) => bagUrl(client, '/entries'),
  query: skipCartRefresh,
  headers: amaHeaders,
  body: (_client, { variantCode, quantity }) => ({ product: { code: variantCode }, quantity }),
  hasKeys: ['entry'],
});

/** `cartIndex` is the entry's `entryNumber`. A quantity of 0 removes the entry. */
export const changeCartItemQtyMerakApiFactory = command<[change: { cartIndex: number; newQty: number }]>({
  method: 'patch',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  query: skipCartRefresh,
  headers: amaHeaders,
  body: (_client, { newQty }) => ({ quantity: newQty }),
  recoverLostAnswer: isQuantityChanged,
});

export const removeCartItemMerakApiFactory = command<[entry: { cartIndex: number }]>({
  method: 'delete',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  headers: amaHeaders,
  recoverLostAnswer: isEntryRemoved,
});

/** Stores the buyer's e-mail address in the cart. The shop needs it before the payment. */
export const setEmailCartApiFactory = operation<[owner: { email: string }], { basket_id: string }>({
  method: 'put',
  url: (client) => bagUrl(client, '/email'),
  query: (_client, { email }) => ({ email, refreshCart: false }),
  headers: amaHeaders,
  hasKeys: ['basket_id'],
});

export const fetchDeliveryModesMerakApiFactory = operation<[], DeliveryModeList>({
  method: 'get',
  url: (client) => bagUrl(client, '/deliverymodes'),
  query: (client) => ({ refreshCart: false, lang: client.getLanguageCode() }),
  headers: amaHeaders,
  lists: ['deliveryModes'],
});

export const setDeliveryModeMerakApiFactory = command<[mode: { modeId: string }]>({
  method: 'put',
  url: (client) => bagUrl(client, '/deliverymode'),
  query: (_client, { modeId }) => ({ deliveryModeId: modeId, refreshCart: false }),
  headers: amaHeaders,
  body: () => ({}),
  recoverLostAnswer: isDeliveryModeSet,
});

export const setShippingAddressMerakApiFactory = command<[address: { addressId: string }]>({
  method: 'put',
  url: (client) => bagUrl(client, '/addresses/delivery'),
  query: (_client, { addressId }) => ({ refreshCart: false, addressId }),
  headers: amaHeaders,
  recoverLostAnswer: isDeliveryAddressSet,
});

/** Uses one address for delivery and billing. */
export const setBillingAddressApiFactory = operation<[address: NewAddress], Address>({
  method: 'post',
  url: (client) => bagUrl(client, '/addresses/delivery'),
  headers: amaHeaders,
  // The address is already in the address book, so the shop must not save it there again.
  body: (_client, address) => ({
    ...address,
    billingAddress: true,
    shippingAddress: true,
    visibleInAddressBook: false,
  }),
  recoverLostAnswer: findDeliveryAddress,
  allowedStatuses: [200],
});

/** The voucher service identifies the cart's owner by e-mail address. */
async function vouchersUrl(client: VellsClient) {
  const owner = (await credentialStore.getUsername()) ?? client.getUserRequestPath();
  return client.getAmaUrl() + path`/users/${owner}/carts/${await getCartGuid(client)}/vouchers`;
}

export const addVoucherMerakApiFactory = command<[voucher: Voucher]>({
  method: 'post',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: amaHeaders,
  recoverLostAnswer: isVoucherApplied,
});

export const removeVoucherMerakApiFactory = command<[voucher: Voucher]>({
  method: 'delete',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: amaHeaders,
  recoverLostAnswer: isVoucherRemoved,
});
