import pick from 'lodash/pick';
import type { SizeOptions } from '@/data/mySize';
import type { Address, AddressList } from '@/records/address';
import type { FavouriteEntry } from '@/records/favourites';
import type { WishList } from '@/records/india';
import type { MemberBenefits, PreferenceQuiz } from '@/records/loyalty';
import type { AfterpayOrder, PaymentInfo, PaymentInfoList } from '@/records/payment';
import type { MarketingProfile, User } from '@/records/user';
import { createSlice, sliceReducer } from '../scheme/slice';
import { storePrefixes } from './prefixes';

type UserData = Partial<User> & {
  userEmailSettingsOptIn?: boolean;
  /** `total` is the total of the bag for which Afterpay grants the credit. */
  afterPayDetails?: AfterpayOrder & { total?: number };
  brazeProfile?: Partial<MarketingProfile> & { customattributes?: Readonly<Record<string, unknown>> };
};
type UserFields = { benefits?: MemberBenefits; setUserEmailSettingsOptInStatus?: boolean };
type Attribute = { attributeName: string; attributeValue: unknown };

export const userRequestNames = {
  fetchUser: 'FETCH_USER',
  fetchBenefits: 'FETCH_BENEFITS',
  fetchResponsysAuth: 'FETCH_RESPONSYS_AUTH',
  getUserEmailSettingsOptInStatus: 'GET_USER_EMAIL_SETTINGS_OPT_IN_STATUS',
  saveUser: 'SAVE_USER',
  logoutUser: 'LOGOUT_USER',
  afterPayCreateOrder: 'AFTERPAY_CREATE_ORDER',
  fetchBrazeProfile: 'FETCH_BRAZE_PROFILE',
} as const;
export const { actionCreators: userActionCreators, reducer: userReducer } = createSlice({
  prefix: storePrefixes.user,
  requestNames: userRequestNames,
  data: {} as UserData,
  fields: {} as UserFields,
  customActions: {
    setBenefits: { type: 'SET_BENEFITS', field: 'benefits' },
    setUserEmailSettingsOptInStatus: {
      type: 'SET_USER_EMAIL_SETTINGS_OPT_IN_STATUS',
      field: 'setUserEmailSettingsOptInStatus',
    },
    setBrazeCustomAttribute: {
      type: 'SET_BRAZE_CUSTOM_ATTRIBUTE',
      change: ({ data }: { data: UserData }, { attributeName, attributeValue }: Attribute) => {
        const customattributes = { ...data.brazeProfile?.customattributes, [attributeName]: attributeValue };
        return { data: { ...data, brazeProfile: { ...data.brazeProfile, customattributes } } };
      },
    },
  },
});

export const addressesRequestNames = {
  addSavedAddress: 'ADD_SAVED_ADDRESS',
  fetchSavedAddresses: 'FETCH_SAVED_ADDRESSES',
  removeSavedAddress: 'REMOVE_SAVED_ADDRESS',
  updateSavedAddress: 'UPDATE_SAVED_ADDRESS',
  verifyAddress: 'VERIFY_ADDRESS',
} as const;
const addressesDefinition = {
  prefix: storePrefixes.addresses,
  data: {} as Partial<AddressList>,
  fields: {} as { selectedAddress?: Address },
  customActions: { selectEditingAddress: { type: 'SELECT_ADDRESS', field: 'selectedAddress' } },
} as const;
export const { actionCreators: addressActionCreators, reducer: addressesReducer } = createSlice({
  ...addressesDefinition,
  requestNames: addressesRequestNames,
});
/**
 * In India, the address book is part of the member record, so this slice does not fetch it. It keeps the status of
 * changes, because a pending change may also affect the bag's address.
 */
export const indianAddressesReducer = sliceReducer({
  ...addressesDefinition,
  requestNames: pick(addressesRequestNames, 'removeSavedAddress', 'updateSavedAddress', 'verifyAddress'),
});

export const paymentInfosRequestNames = {
  fetchPaymentInfos: 'FETCH_PAYMENT_INFOS',
  removePaymentInfo: 'REMOVE_PAYMENT_INFO',
  updatePaymentInfo: 'UPDATE_PAYMENT_INFO',
} as const;
export const { actionCreators: paymentInfosActionCreators, reducer: paymentInfosReducer } = createSlice({
  prefix: storePrefixes.paymentInfos,
  requestNames: paymentInfosRequestNames,
  data: {} as Partial<PaymentInfoList>,
  fields: {} as { selectedPaymentInfo?: PaymentInfo },
  customActions: { selectPaymentInfo: { type: 'SELECT_PAYMENT_INFO', field: 'selectedPaymentInfo' } },
});

/** Only India's edition has wish lists, in `data`. The other editions have a single list, in `entries`. */
type FavoritesData = {
  entries?: FavouriteEntry[];
  data?: WishList[];
  /** Maps each code to itself, so that a tile can look up its own code. */
  productCodes?: Record<string, string>;
};
export const favoritesRequestNames = {
  addFavorite: 'ADD_FAVORITE',
  addFavoriteFromCart: 'ADD_FAVORITE_FROM_CART',
  addToCartFromFavorites: 'ADD_TO_CART_FROM_FAVORITES',
  fetchFavorites: 'FETCH_FAVORITES',
  removeFavorite: 'REMOVE_FAVORITE',
  createWishlist: 'CREATE_WISHLIST',
  fetchWishlist: 'FETCH_WISHLIST',
} as const;
export const { actionCreators: favoritesActionCreators, reducer: favoritesReducer } = createSlice({
  prefix: storePrefixes.favorites,
  requestNames: favoritesRequestNames,
  data: {} as FavoritesData,
});

export const onboardingRequestNames = {
  addOnboarding: 'ADD_ONBOARDING',
  fetchOnboarding: 'FETCH_ONBOARDING',
  updateOnboarding: 'UPDATE_ONBOARDING',
} as const;
export const { actionCreators: onboardingActionCreators, reducer: onboardingReducer } = createSlice({
  prefix: storePrefixes.onboarding,
  requestNames: onboardingRequestNames,
  data: {} as { onboardingQuiz?: Pick<PreferenceQuiz, 'questions' | 'title' | 'unanswered_count'> },
});

export const mySizeRequestNames = {
  fetchProductTypes: 'FETCH_PRODUCT_TYPES',
  fetchSizes: 'FETCH_SIZES',
  saveSize: 'SAVE_SIZE',
  deleteSize: 'DELETE_SIZE',
} as const;
export const { actionCreators: mySizeActionCreators, reducer: mySizeReducer } = createSlice({
  prefix: storePrefixes.mySize,
  requestNames: mySizeRequestNames,
  /** The key is the code of a product type. */
  data: {} as { sizes?: Readonly<Record<string, SizeOptions[]>> },
});
