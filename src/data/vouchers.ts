import type { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { cartUrl, fetchCartOrThrow } from './cart';
import { command, operation, path, userHeaders } from './operation';

const vouchersUrl = (client: VellsClient) => cartUrl(client, '/vouchers');

export const GetVouchersApiFactory = operation<[], unknown, void>({
  method: 'get',
  expects: 'anything',
  url: vouchersUrl,
  headers: userHeaders,
  read: ignore,
});

export type Voucher = { voucherId: string };

/** Finds out after a lost answer whether the voucher was applied. Every edition uses it. */
export async function isVoucherApplied(client: VellsClient, { voucherId }: Voucher) {
  const { appliedVouchers = [] } = await fetchCartOrThrow(client);
  return appliedVouchers.some(({ code, coupon_item_id }) =>
    [code, coupon_item_id].some((id) => id?.toLowerCase() === voucherId.toLowerCase()),
  );
}

export const isVoucherRemoved = async (client: VellsClient, voucher: Voucher) =>
  !(await isVoucherApplied(client, voucher));

export const AddVoucherApiFactory = command<[voucher: Voucher]>({
  method: 'post',
  url: vouchersUrl,
  query: (_client, { voucherId }) => ({ voucherId }),
  headers: userHeaders,
  recoverLostAnswer: isVoucherApplied,
});

export const RemoveVoucherApiFactory = command<[voucher: Voucher]>({
  method: 'delete',
  url: async (client, { voucherId }) => (await vouchersUrl(client)) + path`/${voucherId}`,
  headers: userHeaders,
  recoverLostAnswer: isVoucherRemoved,
});
