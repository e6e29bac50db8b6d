import { VellsClient } from '@/core/client';
import { AbandonmentDataSourceFactory } from './abandonment';
import { authDataSourceFactory } from './auth';
import { cartDataSourceFactory } from './cartDataSource';
import { cmsDataSourceFactory } from './cms';
import { contactlessReturnDataSourceFactory } from './contactlessReturn';
import { favoritesDataSourceFactory } from './favorites';
import { InventoryDataSourceFactory } from './inventory';
import { miscDataSourceFactory } from './misc';
import { MySizeDataSourceFactory } from './mySize';
import { onboardingDataSourceFactory } from './onboarding';
import { combineFactories } from './operation';
import { orderDataSourceFactory } from './orders';
import { paypalDataSourceFactory } from './paypal';
import { cncDataSourceFactory, pickupContactInfoSourceFactory } from './pickup';
import { productDataSourceFactory } from './product';
import { promoCarouselDataSourceFactory } from './promotions';
import {
  recommendationCAHomepageDataSourceFactory,
  recommendationDataSourceFactory,
  recommendationHomepageDataSourceFactory,
} from './recommendations';
import { resetPasswordDataSourceFactory } from './resetPassword';
import { shopTheStoreDataSourceFactory } from './shopTheStore';
import { storeInfoDataSourceFactory } from './storeInfo';
import { userDataSourceFactory } from './user';
import { venmoDataSourceFactory } from './venmo';

const createOperations = combineFactories({
  abandonment: AbandonmentDataSourceFactory,
  auth: authDataSourceFactory,
  cart: cartDataSourceFactory,
  cms: cmsDataSourceFactory,
  cnc: cncDataSourceFactory,
  contactlessReturn: contactlessReturnDataSourceFactory,
  favorites: favoritesDataSourceFactory,
  inventory: InventoryDataSourceFactory,
  misc: miscDataSourceFactory,
  mySize: MySizeDataSourceFactory,
  onboarding: onboardingDataSourceFactory,
  order: orderDataSourceFactory,
  paypal: paypalDataSourceFactory,
  pickupContactInfo: pickupContactInfoSourceFactory,
  product: productDataSourceFactory,
  promoCarousel: promoCarouselDataSourceFactory,
  recommendation: recommendationDataSourceFactory,
  recommendationCAHomepage: recommendationCAHomepageDataSourceFactory,
  recommendationHomepage: recommendationHomepageDataSourceFactory,
  resetPassword: resetPasswordDataSourceFactory,
  shopTheStore: shopTheStoreDataSourceFactory,
  storeInfo: storeInfoDataSourceFactory,
  user: userDataSourceFactory,
  venmo: venmoDataSourceFactory,
});

export const vkaDataSourceFactory = () => createOperations(VellsClient.getInstance());

export type VKADataSource = ReturnType<typeof vkaDataSourceFactory>;
