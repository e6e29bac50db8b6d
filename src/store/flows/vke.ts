import omit from 'lodash/omit';
import pick from 'lodash/pick';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { createSizeFlows } from './member';
import { sharedFlows } from './shared';
import { createAccountFlows } from './user';
import { vkaFlows } from './vka';
import * as availability from './vkeAvailability';
import * as loyalty from './vkeLoyalty';
import * as payment from './vkePayment';
import * as shops from './vkeShops';

const { addresses, cart, cnc, favorites, onboarding, paymentInfos, pickupContactInfo, storeInfo } = vkaFlows;
const { orderHistory, orderHistoryInStore, orderModification, user } = vkaFlows;

const account = createAccountFlows({
  fetchBenefits: (dispatch) => (isGoldLoopGlobal() ? loyalty.fetchBenefitsVKEChainActionCreator(dispatch) : undefined),
});

export const vkeFlows = {
  ...sharedFlows,
  addresses,
  cart: {
    ...pick(cart, 'fetchCart', 'mergeCart', 'addCartItem', 'changeCartItemQty', 'removeCartItem'),
    ...pick(cart, 'getVouchers', 'addVoucher', 'removeVoucher'),
    ...pick(cart, 'setDeliveryMode', 'setDeliveryModes', 'setShippingAddress', 'addAndSetShippingAddress'),
    ...pick(cart, 'placeApplePayOrder', 'placeGooglePayOrder', 'forgetPayment'),
    ...pick(cart, 'setNewPaymentInfo', 'setSavedPaymentInfo', 'startPaypalFlow', 'placePaypalOrder'),
    availabilityCheck: availability.availabilityCheckActionCreator,
    reserveItems: availability.reserveItemsVKEChainActionCreator,
    setAdyenCardInfo: payment.setAdyenCardInfoChainActionCreator,
    placeAdyenOrder: payment.placeAdyenOrderChainActionCreator,
    placeAdyenHostedPaymentPageOrder: payment.placeAdyenHostedPaymentPageOrderChainActionCreator,
    settlePayment: payment.settlePaymentVKEChainActionCreator,
    returnToBank: payment.returnToBankVKEChainActionCreator,
  },
  cnc,
  countries: { fetchCountriesRegions: shops.fetchCountriesChainActionCreator },
  favorites,
  loyalty: {
    checkIn: loyalty.checkInChainActionCreator,
    pushPoints: loyalty.pushPointsChainActionCreator,
    fetchAvailableCoupons: loyalty.fetchAvailableCouponsChainActionCreator,
    fetchGoldLoopTransactions: loyalty.fetchGoldLoopTransactionChainActionCreator,
    fetchUserBenefitsVKE: loyalty.fetchBenefitsVKEChainActionCreator,
    updateLoyaltyVoucherForCart: loyalty.updateLoyaltyVoucherForCartChainActionCreator,
  },
  memberDetails: { fetchMemberDetails: loyalty.fetchMemberDetailsChainActionCreator },
  mySize: createSizeFlows(account.fetchUser),
  onboarding,
  orderHistory,
  orderHistoryInStore,
  orderModification,
  paymentInfos: {
    fetchPaymentInfos: payment.fetchPaymentInfosVKEAction,
    removePaymentInfo: paymentInfos.removePaymentInfo,
  },
  pickupContactInfo,
  storeInfo: pick(storeInfo, 'fetchStoreInventoryList'),
  stores: { fetchStores: shops.fetchStoresChainActionCreator },
  user: {
    ...omit(user, 'afterPayCreateOrder'),
    ...account,
  },
};
