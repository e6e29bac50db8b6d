import dayjs from 'dayjs';
import isEqual from 'lodash/isEqual';
import { dates } from '@/platform/text';
import type { StoreVoucher } from '@/records/europe';

/** Returns the next day on which vouchers expire, and how many expire then. */
export function getNextExpiry(vouchers: StoreVoucher[]) {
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

/**
 * Returns true if the vouchers have changed since the member last opened the list of vouchers. Returns false if the
 * member has never opened it.
 */
export const hasNewVouchers = (vouchers: object[], viewed: object[]) =>
  vouchers.length > 0 && viewed.length > 0 && !isEqual(vouchers, viewed);
