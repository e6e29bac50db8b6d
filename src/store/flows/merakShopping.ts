import { getCartTotalPrice } from '@/commerce/totals';
import { merakDataSource } from '@/data';
import type { PurchaseQuery } from '@/data/merak/orders';
import type { NewAddress } from '@/data/savedAddresses';
import type { Address } from '@/records/address';
import type { PurchaseList, WishList } from '@/records/india';
import { removeAbandonmentPDP } from '../abandonment';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { abandonmentActionCreators } from '../slices/app';
import { type CartData, cartActionCreators } from '../slices/cart';
import { adyenActionCreators, pinCodeActionCreators } from '../slices/india';
import { addressActionCreators, favoritesActionCreators, paymentInfosActionCreators } from '../slices/member';
import { orderHistoryActionCreators } from '../slices/orders';
import { getState } from '../state';
import { refreshCartAndDelivery } from './delivery';
import { createFavouritesReadGuard, updateAfterAddition, updateAfterRemoval } from './favorites';
import { fetchAllDetails } from './orderDetails';
import { createAccountFlows } from './user';

export const getBagTotal = ({ totalPriceWithTax, deliveryOrderGroups, totalDiscounts }: CartData) =>
  getCartTotalPrice(totalPriceWithTax, deliveryOrderGroups?.[0]?.totalPriceWithTax, totalDiscounts);

/** The newest favourite comes first. */
export const fetchWishlistChainActionCreator = flow({
  request: favoritesActionCreators.fetchWishlist,
  call: () => merakDataSource.favorites.fetchWishlist(),
  raceGuard: createFavouritesReadGuard,
  result: ({ data, ...reply }) => {
    const [first, ...others] = data;
    const entries = [...(first?.entries ?? [])].reverse();
    return {
      ...reply,
      data: first ? [{ ...first, entries }, ...others] : [],
      productCodes: Object.fromEntries(entries.map(({ productId }) => [productId, productId])),
    };
  },
  data: (wishes) => wishes,
});

/**
 * Resolves to the member's wish list, which contains the ids that the service needs. Fetches the list unless `isKnown`
 * accepts the stored one.
 */
async function findWishList(isKnown: (list: Partial<WishList>) => boolean): Promise<Partial<WishList>> {
  const storedList = getState().favorites.data.data?.[0];
  return storedList && isKnown(storedList)
    ? storedList
    : ((await merakDataSource.favorites.fetchWishlist()).data[0] ?? {});
}

const findWishListEntries = (code: string, { entries = [] }: Partial<WishList>) =>
  entries.filter(({ productId }) => productId === code);

export const addFavoriteMerakChainActionCreator = flow({
  request: favoritesActionCreators.addFavorite,
  call: async (productCode: string) => {
    const { id: wishlistId = '' } = await findWishList(({ id }) => Boolean(id));
    return merakDataSource.favorites.addFavorite({ wishlistId, productCode, Qty: 1 });
  },
  result: updateAfterAddition(fetchWishlistChainActionCreator),
  after: (_wishes, dispatch, [productCode]) =>
    abandonmentActionCreators.setAbanonmentPDP(dispatch, removeAbandonmentPDP(productCode)),
});

export const removeFavoriteMerakChainActionCreator = flow({
  request: favoritesActionCreators.removeFavorite,
  call: async (productCode: string) => {
    // The stored list may lack a new favourite. If so, the list is fetched again.
    const list = await findWishList((wishList) => findWishListEntries(productCode, wishList).length > 0);
    const { removeFavorite } = merakDataSource.favorites;
    await Promise.all(
      findWishListEntries(productCode, list).map(({ id }) =>
        removeFavorite({ wishlistId: list.id ?? '', productWishlistId: id }),
      ),
    );
  },
  result: updateAfterRemoval(fetchWishlistChainActionCreator),
});

export const verifyPinCodeChainActionCreator = flow({
  request: pinCodeActionCreators.checkPinCodeEligibility,
  call: (pinCode: string) => merakDataSource.misc.verifyPincode({ pinCode }),
  data: (check) => check,
});

/**
 * These flows do not adapt the member record, because the rules for countries and loyalty clubs apply only to the
 * American edition.
 */
export const indianMemberFlows = createAccountFlows({});

/**
 * Reads the member record again, which contains the address book, unless `skipRefresh` says that the caller does so.
 * Resolves to the record, or to false if it was not read. Never rejects, because the shop has already saved the change.
 */
const refreshMember = async (_reply: unknown, dispatch: Dispatch, [, skipRefresh]: [unknown, skipRefresh?: boolean]) =>
  !skipRefresh && indianMemberFlows.fetchUser(dispatch).catch(() => false as const);

export const addSavedAddressMerakChainActionCreator = flow({
  request: addressActionCreators.addSavedAddress,
  call: (address: NewAddress, _skipRefresh?: boolean) => merakDataSource.user.addSavedAddress(address),
  result: async (added, dispatch, values) => {
    await refreshMember(added, dispatch, values);
    return added;
  },
});

export const updateSavedAddressMerakChainActionCreator = flow({
  request: addressActionCreators.updateSavedAddress,
  call: (address: Address, _skipRefresh?: boolean) => merakDataSource.user.updateSavedAddress(address),
  result: refreshMember,
});

export const removeSavedAddressMerakChainActionCreator = flow({
  request: addressActionCreators.removeSavedAddress,
  call: (address: Pick<Address, 'id'>, _skipRefresh?: boolean) => merakDataSource.user.removeSavedAddress(address),
  result: refreshMember,
});

export const setBillingAddressChainActionCreator = flow({
  request: cartActionCreators.setBillingAddress,
  call: (address: NewAddress) => merakDataSource.cart.setBillingAddress(address),
  result: refreshCartAndDelivery,
});

export const fetchPaymentInfosMerakAction = flow({
  request: paymentInfosActionCreators.fetchPaymentInfos,
  call: () => merakDataSource.user.fetchPaymentInfos({ guid: getState().cart.data.guid ?? '' }),
  data: (methods) => methods,
});

export const setSavedPaymentInfoMerakChainActionCreator = flow({
  request: cartActionCreators.setSavedPaymentInfo,
  call: ({ paymentInfoId }: { paymentInfoId: string }) =>
    merakDataSource.cart.setSavedPaymentInfo({ paymentInfoId, amount: getBagTotal(getState().cart.data) }),
  result: () => {},
});

export const fetchAdyenAPIKeyChainActionCreator = flow({
  request: adyenActionCreators.fetchAPIKey,
  call: () => merakDataSource.adyen.fetchAdyenAPIKey(),
  data: (key) => key,
});

const fetchPurchaseDetails = (email: string, { orders }: PurchaseList) =>
  fetchAllDetails(
    orders.filter(({ Status }) => Status !== 'error').map(({ code }) => code),
    (orderNumber) => merakDataSource.orderHistory.fetchPurchaseDetails({ email, orderNumber, phoneNumber: '' }),
  );

/** Only the first page contains the pagination. For further pages, the caller passes that pagination in the query. */
export const fetchPurchaseHistoryChainActionCreator = flow({
  request: orderHistoryActionCreators.fetchPurchaseHistory,
  call: (email: string, _phone: string, query: PurchaseQuery, _options?: { loadMoreMode?: boolean }) =>
    merakDataSource.orderHistory.fetchPurchaseHistory(query, email),
  result: async (reply, _dispatch, [email, , query]) => ({
    purchaseHistory: reply.orders,
    purchaseHistoryCount: reply.orders.length,
    pagination: reply.pagination?.totalPages
      ? reply.pagination
      : query.pagination && { ...query.pagination, currentPage: query.currentPage },
    purchaseDetails: await fetchPurchaseDetails(email, reply),
  }),
  data: (history) => history,
  options: ([, , , options]) => ({
    oldListToAppend: options?.loadMoreMode ? ['purchaseHistory', 'purchaseDetails'] : [],
  }),
});
