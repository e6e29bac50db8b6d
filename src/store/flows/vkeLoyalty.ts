import { getLoyaltyVouchers } from '@/commerce/vouchers';
import { vkeDataSource } from '@/data';
import { VoucherAction, type VoucherChange } from '@/data/vke/loyalty';
import { flow } from '../flow';
import { loyaltyActionCreators, memberDetailsActionCreators } from '../slices/europe';
import { userActionCreators } from '../slices/member';
import { fetchCartChainActionCreator, refusalOf } from './cart';

/** What only European members have: coins, and what can be had for them. */

export const pushPointsChainActionCreator = flow({
  request: loyaltyActionCreators.pushPoints,
  call: (event: object) => vkeDataSource.loyalty.pushPoints(event),
});

export const checkInChainActionCreator = flow({
  request: loyaltyActionCreators.checkIn,
  call: (visit: object) => vkeDataSource.loyalty.checkIn(visit),
});

export const fetchAvailableCouponsChainActionCreator = flow({
  request: loyaltyActionCreators.fetchAvailableCoupons,
  call: () => vkeDataSource.loyalty.fetchLoyaltyCoupons(),
  data: (availableCoupons) => ({ availableCoupons }),
});

/** The bag tells what has become of a voucher, also when the answer was lost: nobody has to spend the coins again. */
export const updateLoyaltyVoucherForCartChainActionCreator = flow({
  request: loyaltyActionCreators.updateLoyaltyVoucherForCart,
  call: (change: VoucherChange) => refusalOf(vkeDataSource.loyalty.updateLoyaltyVoucherForCart(change)),
  result: async (refused, dispatch, [{ action, voucherCode }]) => {
    const { appliedVouchers } = await fetchCartChainActionCreator(dispatch);
    const isApplied = getLoyaltyVouchers(appliedVouchers).some((voucher) => voucher.voucherCode === voucherCode);
    if (refused && isApplied !== (action === VoucherAction.APPLY)) throw refused.failure;
  },
});

/** With `points` only what has brought some. */
export const fetchGoldLoopTransactionChainActionCreator = flow({
  request: loyaltyActionCreators.fetchGoldLoopTransactions,
  call: (points?: unknown) => vkeDataSource.loyalty.fetchGoldLoopTransactions({ points }),
  data: (goldLoopTransation) => ({ goldLoopTransation }),
});

export const fetchBenefitsVKEChainActionCreator = flow({
  request: userActionCreators.fetchBenefits,
  call: () => vkeDataSource.benefits.fetchBenefits(),
  after: (benefits, dispatch) => userActionCreators.setBenefits(dispatch, benefits),
});

export const fetchMemberDetailsChainActionCreator = flow({
  request: memberDetailsActionCreators.fetchMemberDetails,
  call: (by: { idType: string }) => vkeDataSource.member.fetchMemberDetailsApiFactory(by),
  data: (member) => member,
});
