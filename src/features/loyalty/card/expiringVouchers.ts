import dayjs from 'dayjs';
import isEqual from 'lodash/isEqual';
import { dates } from '@/platform/text';
import type { StoreVoucher } from '@/records/europe';

/** How many vouchers a member loses first, and on which day. */
export function expiringVouchers(vouchers: StoreVoucher[]) {
  const today = dayjs().startOf('day');
  const days = vouchers
    .filter(({ StatusVoucher }) => StatusVoucher === 'Active')
    .flatMap(({ ExpirationDateVoucher }) => dates.parse(ExpirationDateVoucher, 'MM/DD/YYYY hh:mm:ss A') ?? [])
    .map((expiry) => expiry.startOf('day'))
    .filter((day) => !day.isBefore(today))
    .sort((a, b) => a.diff(b));
  const [first] = days;
  return first && { count: days.filter((day) => day.isSame(first)).length, day: first };
}

/** Whoever has never looked is not told that there is something new. */
export const hasUnseen = (vouchers: object[], viewed: object[]) =>
  vouchers.length > 0 && viewed.length > 0 && !isEqual(vouchers, viewed);
