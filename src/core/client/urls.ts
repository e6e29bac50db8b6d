import { appRegion, type EditionCode, env, getRegionSpecificData, isMerak, Regions, webAddress } from '@/env';
import { cmsApiDomainMerak, vellsApiConfig } from '../apiConfig';
import { countryIsoToZone } from '../countries';
import { User } from '../user';
import { getAppCountry, getLanguageCode, getUserLanguage } from './locale';
import { getUserRequestPath } from './session';

const getApiConfig = vellsApiConfig;
const getSiteId = (country = getAppCountry()) => `vell${country}Site`;
const getServicesUrl = () => `${getApiConfig().vellsBaseDomain}/mule`;
const getUsersUrl = (country?: string) => `${getServicesUrl()}/vma/consumer/v1/${getSiteId(country)}/users`;
const getMemberServiceUrl = () => `${getApiConfig().goldLoopGlobalVellsApiLoyaltyBaseUrl}/member`;
const getRecommendationsOrigin = () => webAddress(env.app.vells.recommendationsDomain);

export const getHybrisUrl = () => `${getApiConfig().vellsApiBaseUrl}/${getSiteId()}`;
export const getBaseSiteID = () => env.app.vells.baseSiteIdTemplate.replace('{countryCode}', getAppCountry());
export const getVellUrl = () => (isMerak ? `${getApiConfig().vellsApiBaseUrl}/${getBaseSiteID()}` : getHybrisUrl());
export const getVellCartUrl = () => `${getApiConfig().vellsApiBaseCartUrl}/${getBaseSiteID()}`;
export const getAmaUrl = () => `${getApiConfig().vellsApiMobileBaseUrl}/${getBaseSiteID()}`;
export const getRestUrl = () => `${getApiConfig().vellsBaseDomain}/rest/v2/${getSiteId()}`;
export const getPurchaseHistoryUrl = () =>
  `${getApiConfig().vellsApiBaseUrl}/VELLS${countryIsoToZone(getAppCountry())}`;

export const getGooglePayUrl = () =>
  `${getServicesUrl()}/nextgen/payment/${env.app.vells.vkaLoyaltyVersion}/${getSiteId()}`;
export const getPaymentBaseUrl = () =>
  `${getServicesUrl()}/vma/payment/${env.app.vells.vkaLoyaltyVersion}/${getSiteId()}`;
export const getApplePayMerchantId = () => {
  const { canadaMerchantId, usMerchantId, vkeMerchantId } = env.app.applePay;
  const americas = getAppCountry() === 'CA' ? canadaMerchantId : usMerchantId;
  return getRegionSpecificData(americas, vkeMerchantId, vkeMerchantId);
};

export const getStoreLocatorUrl = () => `${getServicesUrl()}/vma/store-locator/v2/${getSiteId()}`;
export const getProductUrl = () => `${getServicesUrl()}/vma/product/v1/${getSiteId()}`;
export const getBarCodeScanUrl = () => `${getApiConfig().vellsBaseDomain}/api/product-cat/v1/vell/products`;

export const getAccountUrl = (country?: string) => getUsersUrl(country);
export const getConsumerBaseUrl = () => `${getUsersUrl()}/${getUserRequestPath()}`;
export const getMySizeUserBaseUrl = () => `${getUsersUrl()}/current`;
export const getAbandonmentUrl = () => `${getUsersUrl()}/current/notification?lang=${getLanguageCode()}`;
export const getBrazeProfileUrl = () =>
  `${isMerak ? cmsApiDomainMerak() : getApiConfig().vellsBaseDomain}/mule/vma/consumer/v1/${getSiteId()}/`;
export const getCCMUrl = (country?: string) => `${getApiConfig().ccmBaseUrl}/${getSiteId(country)}`;

export const getLoyaltyBaseUrl = () => `${getApiConfig().vellsApiLoyaltyBaseUrl}/${getSiteId()}`;
export const getGoldLoopGlobalLoyaltyBaseUrl = (country?: string) =>
  `${getApiConfig().goldLoopGlobalVellsApiLoyaltyBaseUrl}/${getSiteId(country)}`;
export const getOptionalRegUpdateOnboardingBaseUrl = () => `${getMemberServiceUrl()}/${User.getCustomerId()}/quiz`;
export const getOptionalRegOnboardingBaseUrl = () => `${getOptionalRegUpdateOnboardingBaseUrl()}/eu_onboarding_quiz`;
export const getMemberUpdateUrl = () => `${getMemberServiceUrl()}/${encodeURIComponent(User.getEmail() ?? '')}`;
/** @public For finding a club member by id. The app uses `fetchMemberDetails` instead. */
export const getGoldLoopConsumerId = (id = User.getHybrisId()) => `${getMemberServiceUrl()}/${id}?idType=hybrisId`;
export const getOnboardingBaseUrl = () =>
  `${getServicesUrl()}/nextgen/${appRegion}-loyalty/v1/loyalty-${appRegion}/quiz/user`;

export const getRecommendationUrl = (region: EditionCode) =>
  region === Regions.VKE
    ? `${getRecommendationsOrigin()}/api/vke-incart-recos/v1`
    : `${getServicesUrl()}/nextgen/recommendations/v1/genericRecos`;
export const getGenericRecosUrl = getRecommendationUrl;
export const getHompageRecommendationUrl = () => {
  const paths: Record<string, string> = {
    CA: '/mule/nextgen/recommendations/v1/genericRecos',
    US: '/api/recommendations/homerecommendations',
  };
  return getRecommendationsOrigin() + (paths[getAppCountry()] ?? '/api/personalized/v1/recommendations');
};

/** The login page of the web shop. @public For links to this page. The app resets passwords itself. */
export const getResetPasswordUrl = () => `${env.app.webPages.mainSite}/${getAppCountry()}/${getLanguageCode()}/login`;
export const getReturnPolicyUrl = () => {
  const locale = `${getUserLanguage()}-${getAppCountry()}`.toLowerCase();
  return `${env.app.helpURL}/${locale}/articles/100000000005-Vell-s-Return-Policy-Overview`;
};
export const getAppleMusicURL = () => env.app.appleMusic?.url;
