import { env, isMerak, webAddress } from '@/env';

export const cmsApiDomainMerak = () => webAddress(env.app.vells.merakCmsApiDomain);

/**
 * URLs and credentials of the brand's back ends. The URLs contain the default country of the build. `VellsClient` has
 * the URLs for the shopper's country.
 */
export function vellsApiConfig() {
  const { vells, adyen, branchio, ccm, cybersourceFlexUrl, storeFront } = env.app;
  const gateway = webAddress(vells.apiDomain);
  const commerce = gateway + vells.apiPathPrefix;
  const services = `${gateway}/mule`;
  const site = `vell${vells.countryCode}Site`;
  return {
    vellsDomain: vells.apiDomain,
    vellsBaseDomain: gateway,
    vellsApiBaseUrl: commerce,
    vellsApiBaseCartUrl: gateway + vells.merakApiPathCartPrefix,
    vellsApiMobileBaseUrl: gateway + vells.merakApiPathPrefixMobile,
    vellsApiAddressBaseUrl: gateway + vells.merakApiPathPrefixAddress,
    amaApiRecommendationBaseUrl: gateway + vells.merakApiPathPrefixRecommendation,
    amaApiPaymentBaseUrl: gateway + vells.merakApiPathPrefixPayment,
    vellsApiScanUrl: gateway + vells.apiPathPrefixScan,
    hybrisBaseUrl: `${commerce}/${site}`,

    authTokenUrl: `${commerce}/authorizationserver/oauth/token`,
    authTokenClientId: vells.clientId,
    authClientSecret: vells.clientSecret,
    merakDeliveryCheckToken: vells.merakDeliveryCheckToken,

    vellsApiLoyaltyBaseUrl: `${services}/vma/vke-loyalty/${vells.vkeLoyaltyVersion}`,
    goldLoopGlobalVellsApiLoyaltyBaseUrl: `${services}/vma/vka-loyalty/v1`,
    vkaLoyaltyBaseUrl: `${services}/nextgen/vka-loyalty/${vells.vkaLoyaltyVersion}`,
    vkaSweepstakesBaseUrl: `${services}/nextgen/vka-loyalty/v1`,
    qrCodeUrl: `${services}/nextgen/vka-loyalty/v1/qrcode`,
    userBenefit: `${services}/vma/vka-loyalty/v1/loyalty-vka/userBenefits`,

    storeLocatorUrl: `${services}/vma/store-locator/v2/${site}`,
    paymentBaseUrl: `${services}/vma/payment/${vells.vkaLoyaltyVersion}/${site}`,
    contactlessReturnBaseUrl: `${services}/vma/contactless-returns/${vells.vkaLoyaltyVersion}`,
    verifyStreetUrl: `${services}/vma/address/${vells.verifyAddressVersion}/street-address`,
    shopTheStoreBaseUrl: `${services}/vma/consumer/${vells.shopTheStoreOverrideVersion || vells.vkaLoyaltyVersion}/${site}/users`,
    shopTheStoreCartBaseUrl: `${services}/vma/cart/${vells.vkaLoyaltyVersion}/${site}/users`,

    cmsBaseUrl: isMerak ? `${cmsApiDomainMerak()}/mule` : services,
    ccmBaseUrl: `${services}/${ccm}`,
    checkSubscriptionUrl: `${services}/vma/ccm/v1/lists/CONTACTS-LIST/members`,
    responsysAuthTokenUrl: `${services}/vma/ccm/v1/auth/token`,

    storeFrontBaseUrl: `${webAddress(storeFront.apiDomain)}/orchestrationservices/storefront`,
    branchioLink: branchio.linkDomain,
    cybersourceFlexUrl,
    adyenBaseUrl: adyen.baseUrl,
    adyenMerchantAccount: adyen.merchantAccount,
  };
}
