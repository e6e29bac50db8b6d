import pick from 'lodash/pick';
import {
  forgetPaymentMerakChainActionCreator,
  placeOrderMerakChainActionCreator,
  returnToBankMerakChainActionCreator,
  settlePaymentMerakChainActionCreator,
} from './merakOrder';
import { reserveItemsMerakChainActionCreator } from './merakReservation';
import * as shopping from './merakShopping';
import { sharedFlows } from './shared';
import { vkaFlows } from './vka';

const { addresses, cart, favorites, orderHistory, orderHistoryInStore, shopTheStore, storeInfo, user } = vkaFlows;

export const merakFlows = {
  ...sharedFlows,
  orderHistoryInStore,
  shopTheStore,
  storeInfo,
  addresses: {
    ...pick(addresses, 'fetchSavedAddresses', 'verifyAddress'),
    addSavedAddress: shopping.addSavedAddressMerakChainActionCreator,
    updateSavedAddress: shopping.updateSavedAddressMerakChainActionCreator,
    removeSavedAddress: shopping.removeSavedAddressMerakChainActionCreator,
  },
  adyen: { fetchAdyenAPIKey: shopping.fetchAdyenAPIKeyChainActionCreator },
  cart: {
    ...pick(cart, 'fetchCart', 'mergeCart', 'addCartItem', 'changeCartItemQty', 'removeCartItem'),
    ...pick(cart, 'addVoucher', 'removeVoucher', 'setDeliveryMode', 'setDeliveryModes', 'setShippingAddress'),
    setBillingAddress: shopping.setBillingAddressChainActionCreator,
    reserveItems: reserveItemsMerakChainActionCreator,
    setSavedPaymentInfo: shopping.setSavedPaymentInfoMerakChainActionCreator,
    placeOrder: placeOrderMerakChainActionCreator,
    settlePayment: settlePaymentMerakChainActionCreator,
    returnToBank: returnToBankMerakChainActionCreator,
    forgetPayment: forgetPaymentMerakChainActionCreator,
  },
  favorites: {
    ...pick(favorites, 'addFavoriteFromCart', 'addToCartFromFavorites'),
    addFavorite: shopping.addFavoriteMerakChainActionCreator,
    removeFavorite: shopping.removeFavoriteMerakChainActionCreator,
    fetchWishlist: shopping.fetchWishlistChainActionCreator,
    fetchFavorites: shopping.fetchWishlistChainActionCreator,
  },
  orderHistory: { ...orderHistory, fetchPurchaseHistory: shopping.fetchPurchaseHistoryChainActionCreator },
  paymentInfos: { fetchPaymentInfos: shopping.fetchPaymentInfosMerakAction },
  pinCode: { verifyPinCodeEligibility: shopping.verifyPinCodeChainActionCreator },
  user: { ...pick(user, 'fetchBrazeProfile', 'logoutUser'), ...shopping.indianMemberFlows },
};
