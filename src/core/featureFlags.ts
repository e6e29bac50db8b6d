import { edition, env } from '@/env';
import type { Feature } from '@/records/baseStore';
import { VellsClient } from './client';
import { runtime } from './runtime';
import { isAppAtLeast, versionUtils } from './versions';

const client = VellsClient.getInstance;

const isOn = ({ enabled, versionSupported }: Feature) =>
  enabled && (!versionSupported || isAppAtLeast(versionSupported));

/** An override that switches a flag off from a certain version leaves the flag on in older apps. */
const isOverriddenOn = ({ enabled, versionSupported = '' }: Feature) =>
  enabled || (versionUtils.valid(versionSupported) !== null && !isAppAtLeast(versionSupported));

/**
 * True if the shop of the current country has switched the feature on. In test builds, a developer's override comes
 * first. Components must use `useAppSelector(favoritesEnabled)`, because a plain call does not notice later changes.
 */
export function featureEnabled(key: string) {
  const { baseStore, devTools } = runtime.getState();
  const named = ({ feature }: Feature) => feature === key;
  const override = env.app.appEnv.includes('uat') ? devTools.featureFlagOverrides.find(named) : undefined;
  if (override) return isOverriddenOn(override);
  const feature = baseStore.data.features?.find(named);
  return feature !== undefined && isOn(feature);
}

const flag = (key: string) => () => featureEnabled(key);
const inCountry = (isoCode: string) => client().getAppCountry() === isoCode;

export const afterPayEnabled = flag('Afterpay_Enabled');
export const appCancelOrder = flag('app_cancel_order');
export const appGateIsCheckout = flag('app_gated_checkout');
export const appScanToLearn = flag('app_scan_to_learn');
/** @public */
export const appStoreModeEnable = flag('app_store_mode');
export const backOrderEnabled = flag('EnableBackOrder');
export const bazaarVoiceEnabled = () => runtime.getState().baseStore.data.bazaarVoiceEnabled === true;
export const bopisEnabled = flag('app_bopis');
export const bottomBagEnabled = flag('app_bag_bottomnav');
/** @public */
export const buildTheLookEnabled = flag('app_build_the_look');
export const cartAbandonmentEnabled = flag('abandoned_cart');
export const checkoutAbandonmentEnabled = flag('abandoned_checkout');
export const clickAndCollect = flag('app_clickncollect');
export const contactUsEnabled = flag('app_contactus');
export const defaultToShopTabEnabled = flag('app_shoptab_homepage');
export const favoritesEnabled = flag('Favorites');
export const freeReturnEnabled = flag('app_freereturn');
export const giftCardEnabled = flag('app_giftcard_redemption');
export const giftCardPurchaseEnabled = flag('app_giftcard_purchase');
export const giftWrapFeatureEnabled = flag('app_giftwrap');
export const goldLoopEnabled = () => featureEnabled('Loyalty_Customer') || inCountry('US');
export const googlePayEnabled = flag('App_GooglePay_Enabled');
/** True if the bottom bar has a tab for the bag. Otherwise, shoppers open the bag from the header. */
export const hasBagTab = () => edition().showBagInBottomTab(bottomBagEnabled());
export const inventoryAccuracyApiEnabled = flag('app_inventory_acc');
export const isGoldLoopGlobal = () => client().getGlobalGoldLoopLoyaltySystem();
export const mySizeEnabled = () => !client().isGuestUser() && featureEnabled('my_size_enabled');
/** @public */
export const noResultRecosEnabled = flag('app_empty_searchresult_reco');
export const onboardingQuizEnabled = flag('App_Onboarding_Quiz');
export const oosTestEnabled = () => inCountry('US');
/** The largest quantity of a product in one colour that the bag may contain, unless the product has its own limit. */
export const pc9Limit = 6;
export const pdpAbandonmentEnabled = flag('abandoned_pdp');
export const pdpEnhancementsEnabled = flag('app_pdp_enhancements');
export const pdpPremiumVideosEnabled = () => inCountry('US') && client().getUserLanguage() === 'EN';
export const plpFavoritesEnabled = flag('Favorites_PLP');
export const preOrderEnabled = flag('EnablePreOrder');
export const productRecommendationsEnabled = flag('app_product_recommendation');
/** @public */
export const productRequestEnabled = flag('app_product_request');
export const returnTrackingEnabled = flag('app_return_exchange_enhancement');
export const reviewsV2Enabled = () => bazaarVoiceEnabled() && featureEnabled('Product_Review_Enhancements');
export const saveVenmoPayment = flag('Venmo_SavePayment');
export const searchAbandonmentEnabled = flag('abandoned_search');
export const shipToAddress = () => !featureEnabled('app_disable_ship_to_address');
export const showShippingAndReturns = () => !inCountry('CA');
export const sizeGuideEnabled = flag('app_sizeguide');
export const storyboardEnabled = () => true;
export const useRadarAutocomplete = () => inCountry('US');
export const venmoEnabled = flag('Venmo_Enabled');

/** Unlike other flags, this one is off if it has no `versionSupported`. */
export const isPromoV2Enabled = (features: Feature[] = []) => {
  const promo = features.find(({ feature }) => feature === 'CartPromoCarousel');
  return Boolean(promo?.enabled && promo.versionSupported && isAppAtLeast(promo.versionSupported));
};
