import { abandonmentActionCreators, devToolsActionCreators, globalActionCreators } from './slices/app';
import { cartActionCreators } from './slices/cart';
import {
  categoryActionCreators,
  inventoryActionCreators,
  notifyActionCreators,
  productActionCreators,
  productInStockNotificationActionCreators,
  productListActionCreators,
  productReviewsActionCreators,
  promoCarouselActionCreators,
} from './slices/catalogue';
import { brazeActionCreators, cmsActionCreators } from './slices/content';
import {
  countriesActionCreators,
  loyaltyActionCreators,
  memberDetailsActionCreators,
  storesActionCreators,
} from './slices/europe';
import { adyenActionCreators, pinCodeActionCreators } from './slices/india';
import {
  addressActionCreators,
  favoritesActionCreators,
  mySizeActionCreators,
  onboardingActionCreators,
  paymentInfosActionCreators,
  userActionCreators,
} from './slices/member';
import { orderHistoryActionCreators, orderHistoryInStoreActionCreators } from './slices/orders';
import {
  baseStoreActionCreators,
  cncActionCreators,
  pickupContactInfoActionCreators,
  shopTheStoreActionCreators,
  storeInfoActionCreators,
} from './slices/stores';

/**
 * The actions of all slices. They are the same in every edition: an edition ignores actions of slices that it lacks.
 */
export const actionCreators = {
  abandonment: abandonmentActionCreators,
  addresses: addressActionCreators,
  adyen: adyenActionCreators,
  appGlobal: globalActionCreators,
  baseStore: baseStoreActionCreators,
  braze: brazeActionCreators,
  cart: cartActionCreators,
  category: categoryActionCreators,
  cms: cmsActionCreators,
  cnc: cncActionCreators,
  countries: countriesActionCreators,
  devTools: devToolsActionCreators,
  favorites: favoritesActionCreators,
  inventory: inventoryActionCreators,
  loyalty: loyaltyActionCreators,
  memberDetails: memberDetailsActionCreators,
  mySize: mySizeActionCreators,
  notify: notifyActionCreators,
  onboarding: onboardingActionCreators,
  orderHistory: orderHistoryActionCreators,
  orderHistoryInStore: orderHistoryInStoreActionCreators,
  paymentInfos: paymentInfosActionCreators,
  pickupContactInfo: pickupContactInfoActionCreators,
  pinCode: pinCodeActionCreators,
  productHash: productActionCreators,
  productInStockNotification: productInStockNotificationActionCreators,
  productListHash: productListActionCreators,
  productReviewsHash: productReviewsActionCreators,
  promoCarousel: promoCarouselActionCreators,
  shopTheStore: shopTheStoreActionCreators,
  storeInfo: storeInfoActionCreators,
  stores: storesActionCreators,
  user: userActionCreators,
};
