import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { cartUrl } from './cart';
import { operation, path, userHeaders } from './operation';

const vouchersUrl = (client: VellsClient) => cartUrl(client, '/vouchers');

export const GetVouchersApiFactory = operation<[], unknown, void>({
  method: 'get',
  expects: 'anything',
  url: vouchersUrl,
  headers: userHeaders,
  read: ignore,
});

type Voucher = { voucherId: string };

export const AddVoucherApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'post',
  expects: 'anything',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: userHeaders,
  read: ignore,
});

export const RemoveVoucherApiFactory = operation<[voucher: Voucher], unknown, void>({
  method: 'delete',
  expects: 'anything',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: userHeaders,
  read: ignore,
});
