import type { VellsClient } from '@/core/client';
import { getUserRequestHeaders } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { isMerak } from '@/env';
import { cartUrl, getCartGuid } from './cart';
import { operation, path, userHeaders } from './operation';

const nothing = () => {};

/** India's shop wants the owner's e-mail address. */
async function vouchersUrl(client: VellsClient) {
  if (!isMerak) return cartUrl(client, '/vouchers');
  const owner = (await credentialStore.getLoginEmail()) ?? '';
  return client.getAmaUrl() + path`/users/${owner}/carts/${await getCartGuid(client)}/vouchers`;
}

export const GetVouchersApiFactory = operation<[], unknown, void>({
  method: 'get',
  url: (client) => cartUrl(client, '/vouchers'),
  headers: userHeaders,
  read: nothing,
});

type Voucher = { voucherId: string };

export const AddVoucherApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'post',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: getUserRequestHeaders,
  read: nothing,
});

export const RemoveVoucherApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'delete',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: getUserRequestHeaders,
  read: nothing,
});
