import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import type { Address } from '@/records/address';
import type { CartChange, DeliveryModeList } from '@/records/cart';
import { getCartGuid, unrefreshed } from '../cart';
import { findQuantity, findRemoval, type NewEntry } from '../cartEntries';
import { findDestination, findMode, findSavedDestination } from '../delivery';
import { command, operation, path } from '../operation';
import type { NewAddress } from '../user';
import { findNoVoucher, findVoucher, type Voucher } from '../vouchers';
import { amaHeaders, customerOf } from './customer';

/** The address of the bag, or of something in it. */
const bagUrl = async (client: VellsClient, rest = '') =>
  client.getAmaUrl() + path`/users/${await customerOf(client)}/carts/${await getCartGuid(client)}` + rest;

export const addCartItemMerakApiFactory = operation<[entry: NewEntry], CartChange>({
  method: 'post',
  url: (client) => bagUrl(client, '/entries'),
  query: unrefreshed,
  headers: amaHeaders,
  body: (_client, { variantCode, quantity }) => ({ product: { code: variantCode }, quantity }),
  hasKeys: ['entry'],
});

/** `cartIndex` is the entry's number. Without any left, the entry is gone. */
export const changeCartItemQtyMerakApiFactory = command<[change: { cartIndex: number; newQty: number }]>({
  method: 'patch',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  query: unrefreshed,
  headers: amaHeaders,
  body: (_client, { newQty }) => ({ quantity: newQty }),
  find: findQuantity,
});

export const removeCartItemMerakApiFactory = command<[entry: { cartIndex: number }]>({
  method: 'delete',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  headers: amaHeaders,
  find: findRemoval,
});

/** Who the order belongs to, before anybody pays. */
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
  hasKeys: ['deliveryModes'],
});

export const setDeliveryModeMerakApiFactory = command<[mode: { modeId: string }]>({
  method: 'put',
  url: (client) => bagUrl(client, '/deliverymode'),
  query: (_client, { modeId }) => ({ deliveryModeId: modeId, refreshCart: false }),
  headers: amaHeaders,
  body: () => ({}),
  find: findMode,
});

export const setShippingAddressMerakApiFactory = command<[address: { addressId: string }]>({
  method: 'put',
  url: (client) => bagUrl(client, '/addresses/delivery'),
  query: (_client, { addressId }) => ({ refreshCart: false, addressId }),
  headers: amaHeaders,
  find: findSavedDestination,
});

/** The parcel and the bill go to the same place. */
export const setBillingAddressApiFactory = operation<[address: NewAddress], Address>({
  method: 'post',
  url: (client) => bagUrl(client, '/addresses/delivery'),
  headers: amaHeaders,
  // It comes from the address book, which needs no copy of it.
  body: (_client, address) => ({
    ...address,
    billingAddress: true,
    shippingAddress: true,
    visibleInAddressBook: false,
  }),
  find: findDestination,
  allowedStatuses: [200],
});

/** Here the bag's owner goes by the e-mail address. */
async function vouchersUrl(client: VellsClient) {
  const owner = (await credentialStore.getUsername()) ?? client.getUserRequestPath();
  return client.getAmaUrl() + path`/users/${owner}/carts/${await getCartGuid(client)}/vouchers`;
}

export const addVoucherMerakApiFactory = command<[voucher: Voucher]>({
  method: 'post',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: amaHeaders,
  find: findVoucher,
});

export const removeVoucherMerakApiFactory = command<[voucher: Voucher]>({
  method: 'delete',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: amaHeaders,
  find: findNoVoucher,
});
