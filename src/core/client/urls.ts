import { appRegion, type EditionCode, env, getRegionSpecificData, isMerak, Regions, webAddress } from '@/env';
import { cmsApiDomainMerak, vellsApiConfig } from '../apiConfig';
import { countryIsoToZone } from '../countries';
import { User } from '../user';
import { getAppCountry, getLanguageCode, getUserLanguage } from './locale';
import { getUserRequestPath } from './session';

const config = vellsApiConfig;
const site = (country = getAppCountry()) => `vell${country}Site`;
const services = () => `${config().vellsBaseDomain}/mule`;
const consumers = (country?: string) => `${services()}/vma/consumer/v1/${site(country)}/users`;
const member = () => `${config().goldLoopGlobalVellsApiLoyaltyBaseUrl}/member`;
const recommendations = () => webAddress(env.app.vells.recommendationsDomain);

export const getHybrisUrl = () => `${config().vellsApiBaseUrl}/${site()}`;
export const getBaseSiteID = () => env.app.vells.baseSiteIdTemplate.replace('{countryCode}', getAppCountry());
export const getVellUrl = () => (isMerak ? `${config().vellsApiBaseUrl}/${getBaseSiteID()}` : getHybrisUrl());
export const getVellCartUrl = () => `${config().vellsApiBaseCartUrl}/${getBaseSiteID()}`;
export const getAmaUrl = () => `${config().vellsApiMobileBaseUrl}/${getBaseSiteID()}`;
export const getRestUrl = () => `${config().vellsBaseDomain}/rest/v2/${site()}`;
export const getPurchaseHistoryUrl = () => `${config().vellsApiBaseUrl}/VELLS${countryIsoToZone(getAppCountry())}`;

export const getGooglePayUrl = () => `${services()}/nextgen/payment/${env.app.vells.vkaLoyaltyVersion}/${site()}`;
export const getPaymentBaseUrl = () => `${services()}/vma/payment/${env.app.vells.vkaLoyaltyVersion}/${site()}`;
export const getApplePayMerchantId = () => {
  const { canadaMerchantId, usMerchantId, vkeMerchantId } = env.app.applePay;
  const americas = getAppCountry() === 'CA' ? canadaMerchantId : usMerchantId;
  return getRegionSpecificData(americas, vkeMerchantId, vkeMerchantId);
};

export const getStoreLocatorUrl = () => `${services()}/vma/store-locator/v2/${site()}`;
export const getProductUrl = () => `${services()}/vma/product/v1/${site()}`;
export const getBarCodeScanUrl = () => `${config().vellsBaseDomain}/api/product-cat/v1/vell/products`;

export const getAccountUrl = (country?: string) => consumers(country);
export const getConsumerBaseUrl = () => `${consumers()}/${getUserRequestPath()}`;
export const getMySizeUserBaseUrl = () => `${consumers()}/current`;
export const getAbandonmentUrl = () => `${consumers()}/current/notification?lang=${getLanguageCode()}`;
export const getBrazeProfileUrl = () =>
  `${isMerak ? cmsApiDomainMerak() : config().vellsBaseDomain}/mule/vma/consumer/v1/${site()}/`;
export const getCCMUrl = (country?: string) => `${config().ccmBaseUrl}/${site(country)}`;

export const getLoyaltyBaseUrl = () => `${config().vellsApiLoyaltyBaseUrl}/${site()}`;
export const getGoldLoopGlobalLoyaltyBaseUrl = (country?: string) =>
  `${config().goldLoopGlobalVellsApiLoyaltyBaseUrl}/${site(country)}`;
export const getOptionalRegUpdateOnboardingBaseUrl = () => `${member()}/${User.getCustomerId()}/quiz`;
export const getOptionalRegOnboardingBaseUrl = () => `${getOptionalRegUpdateOnboardingBaseUrl()}/eu_onboarding_quiz`;
export const getMemberUpdateUrl = () => `${member()}/${encodeURIComponent(User.getEmail() ?? '')}`;
export const getGoldLoopConsumerId = (id = User.getHybrisId()) => `${member()}/${id}?idType=hybrisId`;
export const getOnboardingBaseUrl = () =>
  `${services()}/nextgen/${appRegion}-loyalty/v1/loyalty-${appRegion}/quiz/user`;

export const getRecommendationUrl = (region: EditionCode) =>
  region === Regions.VKE
    ? `${recommendations()}/api/vke-incart-recos/v1`
    : `${services()}/nextgen/recommendations/v1/genericRecos`;
export const getGenericRecosUrl = getRecommendationUrl;
export const getHompageRecommendationUrl = () => {
  const paths: Record<string, string> = {
    CA: '/mule/nextgen/recommendations/v1/genericRecos',
    US: '/api/recommendations/homerecommendations',
  };
  return recommendations() + (paths[getAppCountry()] ?? '/api/personalized/v1/recommendations');
};

/** The login page of the web shop. */
export const getResetPasswordUrl = () => `${env.app.webPages.mainSite}/${getAppCountry()}/${getLanguageCode()}/login`;
export const getReturnPolicyUrl = () => {
  const locale = `${getUserLanguage()}-${getAppCountry()}`.toLowerCase();
  return `${env.app.helpURL}/${locale}/articles/100000000005-Vell-s-Return-Policy-Overview`;
};
export const getAppleMusicURL = () => env.app.appleMusic?.url;
