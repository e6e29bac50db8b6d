import * as addresses from './addresses';
import { placeApplePayOrderChainActionCreator } from './applePay';
import { multiAvailabilityCheckActionCreator } from './availability';
import * as cart from './cart';
import * as catalogue from './catalogue';
import * as content from './content';
import * as delivery from './delivery';
import * as favorites from './favorites';
import * as giftCards from './giftCards';
import { placeGooglePayOrderChainActionCreator } from './googlePay';
import { forgetPaymentChainActionCreator, settlePaymentChainActionCreator } from './lastOrder';
import * as launch from './launch';
import * as member from './member';
import * as orders from './orders';
import * as payment from './payment';
import { reserveItemsChainActionCreator } from './reservation';
import * as stores from './stores';
import * as user from './user';

/** The flows of the American edition, by slice. Some odd names are kept, because screens use them. */
export const vkaFlows = {
  addresses: {
    addSavedAddress: addresses.addSavedAddressChainActionCreator,
    fetchSavedAddresses: addresses.fetchSavedAddressesChainActionCreator,
    updateSavedAddress: addresses.updateSavedAddressChainActionCreator,
    removeSavedAddress: addresses.removeSavedAddressChainActionCreator,
    verifyAddress: addresses.verifyAddressChainActionCreator,
  },
  baseStore: { fetchBaseStore: launch.fetchBaseStoreChainActionCreator },
  braze: {
    fetchContentCards: launch.fetchContentCardsChainActionCreator,
    setReadMessage: content.setReadMessageChainActionCreator,
    deleteMessage: content.deleteMessageChainActionCreator,
  },
  cart: {
    fetchCart: cart.fetchCartChainActionCreator,
    mergeCart: launch.mergeCartChainActionCreator,
    addCartItem: cart.addCartItemChainActionCreator,
    changeCartItemQty: cart.changeCartItemQtyChainActionCreator,
    changeCartItems: cart.changeCartItemChainActionCreator,
    removeCartItem: cart.removeCartItemChainActionCreator,
    getVouchers: cart.getVouchersChainActionCreator,
    addVoucher: cart.addVoucherChainActionCreator,
    removeVoucher: cart.removeVoucherChainActionCreator,

    setDeliveryMode: delivery.setDeliveryModeChainActionCreator,
    setDeliveryModes: delivery.fetchDeliveryModesActioniCreator,
    setShippingAddress: delivery.setShippingAddressChainActionCreator,
    addAndSetShippingAddress: delivery.addAndSetShippingAddressActionCreator,
    addPersonalInformation: delivery.personalInformationDetailsChainActionCreator,
    updateToDelivery: delivery.updateToDeliveryChainActionCreator,
    markDeliveryBopisOnly: delivery.markDeliveryBopisOnlyChainActionCreator,
    getCartInventory: delivery.getCartInventoryChainActionCreator,
    pickupInfo: delivery.pickupInfoChainActionCreator,
    multiAvailabilityCheck: multiAvailabilityCheckActionCreator,
    reserveItems: reserveItemsChainActionCreator,

    setNewPaymentInfo: payment.setNewPaymentInfoChainActionCreator,
    setSavedPaymentInfo: payment.setSavedPaymentInfoChainActionCreator,
    startPaypalFlow: payment.startPaypalFlowChainActionCreator,
    handlePaypalResponse: payment.handlePaypalResponseChainActionCreator,
    placePaypalOrder: payment.placePaypalOrderChainActionCreator,
    placeExpressOrder: payment.placeExpressOrderChainActionCreator,
    placeFlexOrder: payment.placeFlexOrderChainActionCreator,
    placeVenmoOrder: payment.placeVenmoOrderChainActionCreator,
    placeApplePayOrder: placeApplePayOrderChainActionCreator,
    placeGooglePayOrder: placeGooglePayOrderChainActionCreator,
    afterPayCapturePayment: payment.afterPayCapturePaymentChainActionCreator,
    settlePayment: settlePaymentChainActionCreator,
    forgetPayment: forgetPaymentChainActionCreator,

    giftCardDetails: giftCards.GiftCardDetailsChainActionCreator,
    eGiftCardDetailsPc9: giftCards.EGiftCardDetailPc9ChainActionCreator,
    physicalGiftCardSwatches: giftCards.PhysicalGiftCardSwatchesChainActionCreator,
    eGiftCardSwatches: giftCards.EGiftCardSwatchesChainActionCreator,
    addGiftCardAndMessage: giftCards.addGiftWrapAndMessageChainActionCreator,
    updateRemoveGiftCardAndMessage: giftCards.updateRemoveGiftWrapAndMessageChainActionCreator,
    updateGCDetailsInCart: giftCards.updateGCDetailsInCartChainActionCreator,
  },
  cms: {
    fetchNavigation: content.fetchNavigationActionCreator,
    fetchDiscover: content.fetchDiscoverActionCreator,
    fetchElevatedPlp: launch.fetchElevatedPlpActionCreator,
    fetchPDP: content.fetchPDPActionCreator,
    fetchSizeGuide: launch.fetchSizeGuideActionCreator,
    fetchRefundToolTip: content.fetchRefundToolTipActionCreator,
  },
  cnc: { fetchPickUpLocation: delivery.fetchPickUpLocationsChainActionCreator },
  favorites: {
    addFavorite: favorites.addFavoriteChainActionCreator,
    addFavoriteFromCart: favorites.addFavoriteFromCartChainActionCreator,
    addToCartFromFavorites: favorites.addToCartFromFavoritesChainActionCreator,
    fetchFavorites: favorites.fetchFavoritesChainActionCreator,
    removeFavorite: favorites.removeFavoriteChainActionCreator,
  },
  giftCard: {
    applyGiftCard: giftCards.applyGiftCardChainActionCreator,
    removeGiftCard: giftCards.removeGiftCardChainActionCreator,
    placeGiftCardOrder: giftCards.placeGiftCardOrderChainActionCreator,
    checkGiftCardBalance: giftCards.checkGiftCardBalanceChainActionCreator,
  },
  inventory: { fetchInventory: catalogue.fetchInventoryChainActionCreator },
  mySize: {
    fetchSizes: member.fetchSizesChainActionCreator,
    saveSize: member.saveSizeChainActionCreator,
    deleteSize: member.deleteSizeChainActionCreator,
  },
  notify: { fetchNotify: launch.fetchNotifyActionCreator },
  onboarding: {
    addOnboarding: member.addOnboardingChainActionCreator,
    fetchOnboarding: member.fetchOnboardingChainActionCreator,
    updateOnboarding: member.updateOnboardingChainActionCreator,
  },
  orderHistory: {
    fetchOrderHistory: orders.fetchOrderHistoryChainActionCreator,
    fetchOrderHistoryDetails: orders.fetchOrderDetailsChainActionCreator,
  },
  orderHistoryInStore: {
    fetchOrderHistoryInStore: orders.fetchOrderHistoryInStoreChainActionCreator,
    fetchOrderHistoryDetailsInStore: orders.fetchOrderHistoryDetailsInStoreChainActionCreator,
  },
  orderModification: { cancelOrder: orders.cancelOrderChainActionCreator },
  paymentInfos: {
    fetchPaymentInfos: payment.fetchPaymentInfosAction,
    removePaymentInfo: payment.removePaymentInfoChainActionCreator,
    updatePaymentInfo: payment.updatePaymentInfoChainActionCreator,
  },
  pickupContactInfo: { pickupContactInfo: delivery.postPickUpContactChainActionCreator },
  productHash: { fetchProduct: catalogue.fetchProductChainActionCreator },
  productInStockNotification: {
    fetchProductInStockNotification: catalogue.fetchProductInStockNotificationChainActionCreator,
    saveProductInStockNotification: catalogue.saveProductInStockNotificationChainActionCreator,
  },
  productListHash: { fetchProductList: catalogue.fetchProductListChainActionCreator },
  productReviewsHash: { fetchProductReviews: catalogue.fetchProductReviewsChainActionCreator },
  promoCarousel: { fetchPromoCarousel: catalogue.fetchPromoCarouselChainActionCreator },
  shopTheStore: {
    fetchPreferredStore: stores.shopTheStorePreferredStoreChainActionCreator,
    updatePreferredStore: stores.shopTheStoreUpdatePreferredStoreChainActionCreator,
    deletePreferredStore: stores.shopTheStoreDeletePreferredStoreChainActionCreator,
    updateCartShopTheStore: stores.shopTheStoreUpdateCartChainActionCreators,
  },
  storeInfo: {
    fetchStoreDetails: stores.fetchStoreDetailsChainActionCreator,
    fetchNearByStores: stores.fetchNearByStoresChainActionCreator,
    fetchStoreInventory: stores.fetchStoreInventoryChainActionCreator,
    removeStoreInventory: stores.removeStoreInventoryChainActionCreator,
    fetchNearByStoresWithInventory: stores.fetchNearByStoresWithInventoryChainActionCreator,
    fetchStoreInventoryList: stores.fetchStoreInventoryListChainActionCreator,
  },
  user: {
    fetchUser: user.fetchUserChainActionCreator,
    saveUser: user.saveUserChainActionCreator,
    logoutUser: user.logoutUserChainActionCreator,
    fetchBrazeProfile: launch.fetchBrazeProfileChainActionCreator,
    fetchResponsysAuth: user.fetchResponsysAuthChainActionCreator,
    getUserEmailSettingsOptInStatus: user.getUserEmailSettingsOptInStatusChainActionCreator,
    setUserEmailSettingsOptInStatus: user.setUserEmailSettingsOptInStatusChainActionCreator,
    afterPayCreateOrder: payment.afterPayCreateOrderChainActionCreator,
  },
};
