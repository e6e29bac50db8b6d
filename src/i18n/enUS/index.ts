import account from './account.json';
import checkout from './checkout.json';
import common from './common.json';
import images from './images.json';
import loyalty from './loyalty.json';
import navigation from './navigation.json';
import onboarding from './onboarding.json';
import orders from './orders.json';
import products from './products.json';
import reviews from './reviews.json';
import stores from './stores.json';

/**
 * The reference table of the app's texts. Other tables have the same sections and keys, and any text that they lack
 * comes from here.
 */
export const enUS = {
  ...common,
  ...navigation,
  ...onboarding,
  ...account,
  ...products,
  ...reviews,
  ...checkout,
  ...orders,
  ...stores,
  ...loyalty,
  ...images,
};
