import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { ignore } from '@/core/ignore';
import type { Address } from '@/records/address';
import type { CartChange, DeliveryModeList } from '@/records/cart';
import { getCartGuid, unrefreshed } from '../cart';
import { findQuantity, findRemoval, type NewEntry } from '../cartEntries';
import { operation, path } from '../operation';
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
export const changeCartItemQtyMerakApiFactory = operation<
  [change: { cartIndex: number; newQty: number }],
  unknown,
  void
>({
  method: 'patch',
  expects: 'anything',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  query: unrefreshed,
  headers: amaHeaders,
  body: (_client, { newQty }) => ({ quantity: newQty }),
  find: findQuantity,
  read: ignore,
});

export const removeCartItemMerakApiFactory = operation<[entry: { cartIndex: number }], unknown, void>({
  method: 'delete',
  expects: 'anything',
  url: (client, { cartIndex }) => bagUrl(client, path`/entries/${cartIndex}`),
  headers: amaHeaders,
  find: findRemoval,
  read: ignore,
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

export const setDeliveryModeMerakApiFactory = operation<[mode: { modeId: string }], unknown, void>({
  method: 'put',
  expects: 'anything',
  url: (client) => bagUrl(client, '/deliverymode'),
  query: (_client, { modeId }) => ({ deliveryModeId: modeId, refreshCart: false }),
  headers: amaHeaders,
  body: () => ({}),
  read: ignore,
});

export const setShippingAddressMerakApiFactory = operation<[address: { addressId: string }], unknown, void>({
  method: 'put',
  expects: 'anything',
  url: (client) => bagUrl(client, '/addresses/delivery'),
  query: (_client, { addressId }) => ({ refreshCart: false, addressId }),
  headers: amaHeaders,
  read: ignore,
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
  allowedStatuses: [200],
});

/** Here the bag's owner goes by the e-mail address. */
async function vouchersUrl(client: VellsClient) {
  const owner = (await credentialStore.getUsername()) ?? client.getUserRequestPath();
  return client.getAmaUrl() + path`/users/${owner}/carts/${await getCartGuid(client)}/vouchers`;
}

export const addVoucherMerakApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'post',
  expects: 'anything',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: amaHeaders,
  find: findVoucher,
  read: ignore,
});

export const removeVoucherMerakApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'delete',
  expects: 'anything',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: amaHeaders,
  find: findNoVoucher,
  read: ignore,
});
