import { edition, env } from '@/env';
import type { Feature } from '@/records/baseStore';
import { VellsClient } from './client';
import { runtime } from './runtime';
import { isAppAtLeast, versionUtils } from './versions';

const getClient = VellsClient.getInstance;

const isFeatureOn = ({ enabled, versionSupported }: Feature) =>
  enabled && (!versionSupported || isAppAtLeast(versionSupported));

/**
 * True if the developer's override switches the flag on. An override can also switch a flag off from a certain version
 * of the app on, and then older versions keep it on.
 */
const isOnByOverride = ({ enabled, versionSupported = '' }: Feature) =>
  enabled || (versionUtils.valid(versionSupported) !== null && !isAppAtLeast(versionSupported));

/**
 * True if the shop of the current country has switched the feature on. In test builds, a developer's override comes
 * first. Components must read flags with a selector, such as `useAppSelector(favoritesEnabled)`, because a plain call
 * does not notice later changes.
 */
export function featureEnabled(key: string) {
  const { baseStore, devTools } = runtime.getState();
  const hasKey = ({ feature }: Feature) => feature === key;
  const override = env.app.appEnv.includes('uat') ? devTools.featureFlagOverrides.find(hasKey) : undefined;
  if (override) return isOnByOverride(override);
  const feature = baseStore.data.features?.find(hasKey);
  return feature !== undefined && isFeatureOn(feature);
}

const createFlag = (key: string) => () => featureEnabled(key);
const isInCountry = (isoCode: string) => getClient().getAppCountry() === isoCode;

export const afterPayEnabled = createFlag('Afterpay_Enabled');
export const appCancelOrder = createFlag('app_cancel_order');
export const appGateIsCheckout = createFlag('app_gated_checkout');
export const appScanToLearn = createFlag('app_scan_to_learn');
/** @public For switching off the store mode. The app does not check this flag yet. */
export const appStoreModeEnable = createFlag('app_store_mode');
export const backOrderEnabled = createFlag('EnableBackOrder');
export const bazaarVoiceEnabled = () => runtime.getState().baseStore.data.bazaarVoiceEnabled === true;
export const bopisEnabled = createFlag('app_bopis');
export const bottomBagEnabled = createFlag('app_bag_bottomnav');
/** @public For complete outfits on the product page, which the app does not have yet. */
export const buildTheLookEnabled = createFlag('app_build_the_look');
export const cartAbandonmentEnabled = createFlag('abandoned_cart');
export const checkoutAbandonmentEnabled = createFlag('abandoned_checkout');
export const clickAndCollect = createFlag('app_clickncollect');
export const contactUsEnabled = createFlag('app_contactus');
export const defaultToShopTabEnabled = createFlag('app_shoptab_homepage');
export const favoritesEnabled = createFlag('Favorites');
export const freeReturnEnabled = createFlag('app_freereturn');
export const giftCardEnabled = createFlag('app_giftcard_redemption');
export const giftCardPurchaseEnabled = createFlag('app_giftcard_purchase');
export const giftWrapFeatureEnabled = createFlag('app_giftwrap');
export const goldLoopEnabled = () => featureEnabled('Loyalty_Customer') || isInCountry('US');
export const googlePayEnabled = createFlag('App_GooglePay_Enabled');
/** True if the bottom bar has a tab for the bag. Otherwise, shoppers open the bag from the header. */
export const hasBagTab = () => edition().showBagInBottomTab(bottomBagEnabled());
export const inventoryAccuracyApiEnabled = createFlag('app_inventory_acc');
export const isGoldLoopGlobal = () => getClient().getGlobalGoldLoopLoyaltySystem();
export const mySizeEnabled = () => !getClient().isGuestUser() && featureEnabled('my_size_enabled');
/** @public For switching off recommendations after a search without results. The app does not check this flag yet. */
export const noResultRecosEnabled = createFlag('app_empty_searchresult_reco');
export const onboardingQuizEnabled = createFlag('App_Onboarding_Quiz');
export const oosTestEnabled = () => isInCountry('US');
/** The largest quantity of a product in one colour that the bag may contain, unless the product has its own limit. */
export const pc9Limit = 6;
export const pdpAbandonmentEnabled = createFlag('abandoned_pdp');
export const pdpEnhancementsEnabled = createFlag('app_pdp_enhancements');
export const pdpPremiumVideosEnabled = () => isInCountry('US') && getClient().getUserLanguage() === 'EN';
export const plpFavoritesEnabled = createFlag('Favorites_PLP');
export const preOrderEnabled = createFlag('EnablePreOrder');
export const productRecommendationsEnabled = createFlag('app_product_recommendation');
/** @public For requests for missing products, which the app does not have yet. */
export const productRequestEnabled = createFlag('app_product_request');
export const returnTrackingEnabled = createFlag('app_return_exchange_enhancement');
export const reviewsV2Enabled = () => bazaarVoiceEnabled() && featureEnabled('Product_Review_Enhancements');
export const saveVenmoPayment = createFlag('Venmo_SavePayment');
export const searchAbandonmentEnabled = createFlag('abandoned_search');
export const shipToAddress = () => !featureEnabled('app_disable_ship_to_address');
export const showShippingAndReturns = () => !isInCountry('CA');
export const sizeGuideEnabled = createFlag('app_sizeguide');
export const storyboardEnabled = () => true;
export const useRadarAutocomplete = () => isInCountry('US');
export const venmoEnabled = createFlag('Venmo_Enabled');

/** Unlike other flags, this one is off if it has no `versionSupported`. */
export const isPromoV2Enabled = (features: Feature[] = []) => {
  const promo = features.find(({ feature }) => feature === 'CartPromoCarousel');
  return Boolean(promo?.enabled && promo.versionSupported && isAppAtLeast(promo.versionSupported));
};
