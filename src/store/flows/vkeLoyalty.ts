import { vkeDataSource } from '@/data';
import type { VoucherChange } from '@/data/vke/loyalty';
import { flow } from '../flow';
import { loyaltyActionCreators, memberDetailsActionCreators } from '../slices/europe';
import { userActionCreators } from '../slices/member';
import { catchRefusal, refreshAndRethrow } from './cart';

/** The flows in this file are for the coins and benefits of European members. */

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

export const updateLoyaltyVoucherForCartChainActionCreator = flow({
  request: loyaltyActionCreators.updateLoyaltyVoucherForCart,
  call: (change: VoucherChange) => catchRefusal(vkeDataSource.loyalty.updateLoyaltyVoucherForCart(change)),
  result: refreshAndRethrow,
});

/** With `points`, the list contains only transactions that earned coins. */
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
