import { VellsClient } from '@/core/client';
import { AbandonmentDataSourceFactory } from '../abandonment';
import { cmsDataSourceFactory } from '../cms';
import { favoritesDataSourceFactory } from '../favorites';
import { InventoryDataSourceFactory } from '../inventory';
import { MySizeDataSourceFactory } from '../mySize';
import { onboardingDataSourceFactory } from '../onboarding';
import { combineFactories } from '../operation';
import { orderDataSourceFactory } from '../orders';
import { paypalDataSourceFactory } from '../paypal';
import { cncDataSourceFactory, pickupContactInfoSourceFactory } from '../pickup';
import { productDataSourceFactory } from '../product';
import { promoCarouselDataSourceFactory } from '../promotions';
import { recommendationDataSourceFactory } from '../recommendations';
import { resetPasswordDataSourceFactory } from '../resetPassword';
import { fetchStoreInventoryListApiFactory } from '../storeInfo';
import { adyenDataSourceFactory } from './adyen';
import { authDataSourceFactory } from './auth';
import { cartDataSourceFactory } from './cart';
import {
  benefitsDataSourceFactory,
  loyaltyDataSourceFactory,
  memberDataSourceFactory,
  profileDataSourceFactory,
} from './loyalty';
import { miscDataSourceFactory } from './misc';
import { recommendationVKEDataSourceFactory } from './recommendations';
import { storesDataSourceFactory } from './stores';
import { userDataSourceFactory } from './user';

const createOperations = combineFactories({
  abandonment: AbandonmentDataSourceFactory,
  adyen: adyenDataSourceFactory,
  auth: authDataSourceFactory,
  benefits: benefitsDataSourceFactory,
  cart: cartDataSourceFactory,
  cms: cmsDataSourceFactory,
  cnc: cncDataSourceFactory,
  favorites: favoritesDataSourceFactory,
  inventory: InventoryDataSourceFactory,
  loyalty: loyaltyDataSourceFactory,
  member: memberDataSourceFactory,
  misc: miscDataSourceFactory,
  mySize: MySizeDataSourceFactory,
  onboarding: onboardingDataSourceFactory,
  order: orderDataSourceFactory,
  paypal: paypalDataSourceFactory,
  pickupContactInfo: pickupContactInfoSourceFactory,
  product: productDataSourceFactory,
  profile: profileDataSourceFactory,
  promoCarousel: promoCarouselDataSourceFactory,
  recommendation: recommendationDataSourceFactory,
  recommendationHomepage: recommendationVKEDataSourceFactory,
  resetPassword: resetPasswordDataSourceFactory,
  storeInfo: combineFactories({ fetchStoreInventoryList: fetchStoreInventoryListApiFactory }),
  stores: storesDataSourceFactory,
  user: userDataSourceFactory,
});

export const vkeDataSourceFactory = () => createOperations(VellsClient.getInstance());
