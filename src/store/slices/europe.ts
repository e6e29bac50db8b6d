import type { CoinTransaction, LoyaltyMember, PointsTransaction, StoreVoucher } from '@/records/europe';
import type { AvailableCoupons } from '@/records/loyalty';
import type { EuropeanStore, LoyaltyCountries } from '@/records/store';
import { createSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

/** Only the European edition has the slices in this file. */
export const loyaltyRequestNames = {
  fetchTotalBalance: 'FETCH_BALANCE',
  fetchVouchersList: 'FETCH_VOUCHERS_LIST',
  fetchTransactions: 'FETCH_TRANSACTIONS',
  fetchGoldLoopTransactions: 'FETCH_GOLDLOOP_TRANSACTIONS',
  fetchRedeemedVouchers: 'FETCH_AVAILABLE_VOUCHERS',
  fetchRaffles: 'FETCH_RAFFLES',
  addLoyaltyVoucher: 'ADD_LOYALTY_VOUCHER',
  saveLoyalty: 'SAVE',
  checkIn: 'CHECKIN',
  pushPoints: 'PUSH_POINTS',
  fetchAvailableCoupons: 'FETCH_AVAILABLE_COUPONS',
  updateLoyaltyVoucherForCart: 'UPDATE_LOYALTY_VOUCHER_FOR_CART',
  reservePoints: 'RESERVE_POINTS',
} as const;
type LoyaltyData = {
  transactions: CoinTransaction[];
  vouchersList: object[];
  totalBalance: number;
  viewedVouchers: object[];
  availableVouchers?: StoreVoucher[];
  availableCoupons?: AvailableCoupons;
  /** The misspelt name is kept, because other code uses it. */
  goldLoopTransation?: PointsTransaction[];
};
export const { actionCreators: loyaltyActionCreators, reducer: loyaltyReducer } = createSlice({
  prefix: storePrefixes.loyalty,
  requestNames: loyaltyRequestNames,
  data: { transactions: [], vouchersList: [], totalBalance: 0, viewedVouchers: [] } as LoyaltyData,
  /** `viewedVouchers` exists twice: read it from here, not from `data`. */
  fields: {} as { viewedVouchers?: object[] },
  customActions: { markViewedVouchers: { type: 'MARK_VIEWED_VOUCHERS', field: 'viewedVouchers' } },
});

export const countriesRequestNames = { fetchCountriesRegions: 'FETCH_COUNTRIES_AND_REGIONS' } as const;
export const { actionCreators: countriesActionCreators, reducer: countriesReducer } = createSlice({
  prefix: storePrefixes.countries,
  requestNames: countriesRequestNames,
  /** The key consists of country and language, for example "DEde". */
  data: {} as Record<string, LoyaltyCountries[number]>,
});

export const storesRequestNames = { fetchStores: 'FETCH_STORES' } as const;
export const { actionCreators: storesActionCreators, reducer: storesReducer } = createSlice({
  prefix: storePrefixes.stores,
  requestNames: storesRequestNames,
  data: { stores: [] as EuropeanStore[], storeImages: [] as string[] },
});

export const memberDetailsRequestNames = { fetchMemberDetails: 'FETCH_MEMBER_DETAILS' } as const;
export const { actionCreators: memberDetailsActionCreators, reducer: memberDetailsReducer } = createSlice({
  prefix: storePrefixes.memberDetails,
  requestNames: memberDetailsRequestNames,
  data: {} as Partial<LoyaltyMember>,
});
