import { findVoucher } from '../catalogue/offers.ts';
import type { Member } from '../members/members.ts';

/** What is left of a European member's coins. They are spent when the order is paid, and come back if it is cancelled. */
export const coinsOf = (member?: Member): number =>
  member
    ? member.earnedCoins.reduce((sum, { points }) => sum + points, 0) -
      member.usedVouchers.reduce((sum, voucher) => sum + (findVoucher(voucher)?.coins ?? 0), 0)
    : 0;
