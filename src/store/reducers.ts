import { abandonmentReducer, devToolsReducer, globalReducer } from './slices/app';
import {
  adyenCustomActions,
  americanCustomActions,
  cartReducerFactory,
  cartRequestNames,
  europeanCartRequestNames,
  europeanCustomActions,
  sharedCustomActions,
} from './slices/cart';
import {
  categoryReducer,
  inventoryReducer,
  notifyInStockReducer,
  productInStockNotificationReducer,
  productListReducer,
  productReducer,
  productReviewsReducer,
  promoCarouselReducer,
} from './slices/catalogue';
import { brazeReducer, cmsReducer } from './slices/content';
import { countriesReducer, loyaltyReducer, memberDetailsReducer, storesReducer } from './slices/europe';
import { adyenReducer, pinCodeReducer } from './slices/india';
import {
  addressesReducer,
  favoritesReducer,
  indianAddressesReducer,
  mySizeReducer,
  onboardingReducer,
  paymentInfosReducer,
  userReducer,
} from './slices/member';
import { orderHistoryReducer } from './slices/orders';
import {
  baseStoreReducer,
  cncReducer,
  pickupContactInfoReducer,
  shopTheStoreReducer,
  storeInfoReducer,
} from './slices/stores';

const sharedReducers = {
  abandonment: abandonmentReducer,
  addresses: addressesReducer,
  appGlobal: globalReducer,
  baseStore: baseStoreReducer,
  braze: brazeReducer,
  category: categoryReducer,
  cms: cmsReducer,
  cnc: cncReducer,
  devTools: devToolsReducer,
  favorites: favoritesReducer,
  inventory: inventoryReducer,
  mySize: mySizeReducer,
  notify: notifyInStockReducer,
  onboarding: onboardingReducer,
  orderHistory: orderHistoryReducer,
  paymentInfos: paymentInfosReducer,
  pickupContactInfo: pickupContactInfoReducer,
  productHash: productReducer,
  productInStockNotification: productInStockNotificationReducer,
  productListHash: productListReducer,
  productReviewsHash: productReviewsReducer,
  promoCarousel: promoCarouselReducer,
  storeInfo: storeInfoReducer,
  user: userReducer,
};

const initialCartFields = { multiAvailability: [], applePayScreen: false, paypalExpress: false };

export const reducers = {
  vka: {
    ...sharedReducers,
    shopTheStore: shopTheStoreReducer,
    cart: cartReducerFactory({
      requestNames: cartRequestNames,
      fields: { ...initialCartFields, paymentMode: 'express' },
      customActions: { ...sharedCustomActions, ...americanCustomActions },
    }),
  },
  vke: {
    ...sharedReducers,
    countries: countriesReducer,
    loyalty: loyaltyReducer,
    memberDetails: memberDetailsReducer,
    stores: storesReducer,
    cart: cartReducerFactory({
      requestNames: europeanCartRequestNames,
      fields: { availabilities: [] },
      customActions: { ...sharedCustomActions, ...europeanCustomActions, ...adyenCustomActions },
    }),
  },
  merak: {
    ...sharedReducers,
    addresses: indianAddressesReducer,
    adyen: adyenReducer,
    pinCode: pinCodeReducer,
    shopTheStore: shopTheStoreReducer,
    cart: cartReducerFactory({
      requestNames: cartRequestNames,
      fields: { ...initialCartFields, paymentMode: '' },
      customActions: { ...sharedCustomActions, ...americanCustomActions, ...adyenCustomActions },
    }),
  },
};
