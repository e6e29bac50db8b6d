import { findVoucher } from '../catalogue/offers.ts';
import type { Member } from '../members/members.ts';

/** A European member's remaining coins. An order spends coins when it is paid, and a cancellation gives them back. */
export const coinsOf = (member?: Member): number =>
  member
    ? member.earnedCoins.reduce((sum, { points }) => sum + points, 0) -
      member.usedVouchers.reduce((sum, voucher) => sum + (findVoucher(voucher)?.coins ?? 0), 0)
    : 0;
