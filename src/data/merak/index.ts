import pick from 'lodash/pick';
import { VellsClient } from '@/core/client';
import { combineFactories } from '../operation';
import { vkaDataSourceFactory } from '../vka';
import { loginMerakApiFactory, registerMerakApiFactory } from './auth';
import * as bag from './bag';
import * as checkout from './checkout';
import { miscMerakDataSourceFactory } from './misc';
import { fetchPurchaseDetailsApiFactory, fetchPurchaseHistoryApiFactory, promoCarouselMerakApiFactory } from './orders';
import { adyenOrderStatusApiFactory, adyenPlaceOrderApiFactory, fetchAdyenAPIKeyApiFactory } from './payments';
import {
  fetchPDPRecommendationMerakApiFactory,
  fetchProductDetailsMerakApiFactory,
  fetchProductInStockNotificationMerakApiFactory,
  fetchProductListMerakApiFactory,
  fetchSuggestedSearchMerakApiFactory,
  saveProductInStockNotificationMerakApiFactory,
} from './product';
import * as user from './user';
import * as wishLists from './wishLists';

const indianDataSource = combineFactories({
  adyen: combineFactories({
    fetchAdyenAPIKey: fetchAdyenAPIKeyApiFactory,
    adyenPlaceOrder: adyenPlaceOrderApiFactory,
    adyenOrderStatus: adyenOrderStatusApiFactory,
  }),
  auth: combineFactories({ login: loginMerakApiFactory, register: registerMerakApiFactory }),
  cart: combineFactories({
    addCartItem: bag.addCartItemMerakApiFactory,
    changeCartItemQty: bag.changeCartItemQtyMerakApiFactory,
    removeCartItem: bag.removeCartItemMerakApiFactory,
    addVoucher: bag.addVoucherMerakApiFactory,
    removeVoucher: bag.removeVoucherMerakApiFactory,
    setEmailCart: bag.setEmailCartApiFactory,
    fetchDeliveryModes: bag.fetchDeliveryModesMerakApiFactory,
    setDeliveryMode: bag.setDeliveryModeMerakApiFactory,
    setShippingAddress: bag.setShippingAddressMerakApiFactory,
    setBillingAddress: bag.setBillingAddressApiFactory,
    reserveItems: checkout.reserveItemsMerakApiFactory,
    updateReservationInfo: checkout.updateReservationInfoApiFactory,
    setSavedPaymentInfo: checkout.setSavedPaymentInfoMerakApiFactory,
    createOrder: checkout.createOrderApiFactory,
    setPaymentStatus: checkout.setPaymentStatusApiFactory,
  }),
  favorites: combineFactories({
    createWishlist: wishLists.createWishlistApiFactory,
    fetchWishlist: wishLists.fetchWishlistApiFactory,
    addFavorite: wishLists.addFavoriteMerakApiFactory,
    removeFavorite: wishLists.removeFavoriteMerakApiFactory,
  }),
  misc: miscMerakDataSourceFactory,
  orderHistory: combineFactories({
    fetchPurchaseHistory: fetchPurchaseHistoryApiFactory,
    fetchPurchaseDetails: fetchPurchaseDetailsApiFactory,
  }),
  product: combineFactories({
    fetchProductList: fetchProductListMerakApiFactory,
    fetchProductDetails: fetchProductDetailsMerakApiFactory,
    fetchSuggestedSearch: fetchSuggestedSearchMerakApiFactory,
    fetchProductInStockNotification: fetchProductInStockNotificationMerakApiFactory,
    saveProductInStockNotification: saveProductInStockNotificationMerakApiFactory,
  }),
  recommendation: combineFactories({ fetchPDPRecommendation: fetchPDPRecommendationMerakApiFactory }),
  promoCarousel: combineFactories({ promoCarousel: promoCarouselMerakApiFactory }),
  user: combineFactories({
    fetchUser: user.fetchUserMerakApiFactory,
    saveUser: user.saveUserMerakApiFactory,
    changePassword: user.changePasswordMerakApiFactory,
    fetchSavedAddresses: user.fetchSavedAddressesMerakApiFactory,
    addSavedAddress: user.addSavedAddressMerakApiFactory,
    updateSavedAddress: user.updateSavedAddressMerakApiFactory,
    removeSavedAddress: user.removeSavedAddressMerakApiFactory,
    fetchPaymentInfos: user.fetchPaymentInfosMerakApiFactory,
  }),
});

/** The operations of India's edition: its own, and the American ones that it also uses. */
export function merakDataSourceFactory() {
  const { auth, cart, favorites, product, user, ...americas } = vkaDataSourceFactory();
  const india = indianDataSource(VellsClient.getInstance());
  return {
    ...americas,
    ...india,
    auth: { ...pick(auth, 'guestLogin', 'logout', 'renewAccess'), ...india.auth },
    cart: { ...pick(cart, 'fetchCart', 'mergeCart', 'removeDeliveryAddress'), ...india.cart },
    favorites: { ...pick(favorites, 'addFavoriteFromCart', 'addToCartFromFavorites'), ...india.favorites },
    product: { ...product, ...india.product },
    user: { ...pick(user, 'fetchBrazeProfile'), ...india.user },
  };
}
