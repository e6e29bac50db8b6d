import { common, commonCommerceSettings, merakCommerceSettings } from './common';
import type { Environment } from './types';

// Hosts, URLs and keys come from environment variables of the machine that builds for the store. The bundler replaces
// each variable with its value, so each must be written here with its full name.
let areSettingsComplete = true;
function readRequiredSetting(value: string | undefined): string {
  areSettingsComplete &&= Boolean(value);
  return value ?? '';
}

const settings: Environment['app'] = {
  ...common,
  regionCode: 'merak',
  appEnv: 'store',
  isEnvReady: true,

  vells: {
    ...commonCommerceSettings,
    ...merakCommerceSettings,
    apiDomain: readRequiredSetting(process.env.EXPO_PUBLIC_API_DOMAIN),
    merakCmsApiDomain: readRequiredSetting(process.env.EXPO_PUBLIC_CMS_DOMAIN),
    merakReturnsReturnDomain: readRequiredSetting(process.env.EXPO_PUBLIC_ORDER_TRACKING_DOMAIN),
    merakDeliveryCheckToken: readRequiredSetting(process.env.EXPO_PUBLIC_DELIVERY_CHECK_TOKEN),
    clientId: readRequiredSetting(process.env.EXPO_PUBLIC_CLIENT_ID),
    clientSecret: readRequiredSetting(process.env.EXPO_PUBLIC_CLIENT_SECRET),
    anonymousVellId: readRequiredSetting(process.env.EXPO_PUBLIC_ANONYMOUS_ID),
    target: 'prod-000.vell',
    recommendationsDomain: readRequiredSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_DOMAIN),
    recosClientId: readRequiredSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_ID),
    recosClientSecret: readRequiredSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_SECRET),
  },
  adyen: {
    publicKey: readRequiredSetting(process.env.EXPO_PUBLIC_ADYEN_PUBLIC_KEY),
    clientKey: readRequiredSetting(process.env.EXPO_PUBLIC_ADYEN_CLIENT_KEY),
    environment: 'live',
    merchantAccount: 'VellKessor_Merchant_India',
    baseUrl: readRequiredSetting(process.env.EXPO_PUBLIC_ADYEN_URL),
  },
  applePay: {
    canadaMerchantId: readRequiredSetting(process.env.EXPO_PUBLIC_APPLE_PAY_CANADA_MERCHANT),
    usMerchantId: readRequiredSetting(process.env.EXPO_PUBLIC_APPLE_PAY_US_MERCHANT),
    vkeMerchantId: readRequiredSetting(process.env.EXPO_PUBLIC_APPLE_PAY_EUROPE_MERCHANT),
    sessionGateway: readRequiredSetting(process.env.EXPO_PUBLIC_APPLE_PAY_GATEWAY),
    merchantDomain: readRequiredSetting(process.env.EXPO_PUBLIC_APPLE_PAY_DOMAIN),
  },
  afterPay: {
    portal: readRequiredSetting(process.env.EXPO_PUBLIC_AFTERPAY_PORTAL),
    sandboxPortal: readRequiredSetting(process.env.EXPO_PUBLIC_AFTERPAY_SANDBOX_PORTAL),
  },
  googlePayEnvironment: 'PROD',
  paypal: { supported: true, checkoutUrl: readRequiredSetting(process.env.EXPO_PUBLIC_PAYPAL_URL) },
  venmo: { merchantAccountId: readRequiredSetting(process.env.EXPO_PUBLIC_VENMO_MERCHANT) },
  cybersourceFlexUrl: readRequiredSetting(process.env.EXPO_PUBLIC_CARD_TOKEN_URL),

  narVarReturnDomain: readRequiredSetting(process.env.EXPO_PUBLIC_RETURNS_DOMAIN),
  happyReturnsDomain: readRequiredSetting(process.env.EXPO_PUBLIC_DROP_OFF_RETURNS_DOMAIN),

  helpURL: readRequiredSetting(process.env.EXPO_PUBLIC_HELP_URL),
  webPages: {
    mainSite: readRequiredSetting(process.env.EXPO_PUBLIC_WEB_SHOP),
    indiaSite: readRequiredSetting(process.env.EXPO_PUBLIC_WEB_SHOP_INDIA),
    countrySite: readRequiredSetting(process.env.EXPO_PUBLIC_WEB_SHOP_BY_COUNTRY),
    knowledgeBase: readRequiredSetting(process.env.EXPO_PUBLIC_KNOWLEDGE_BASE),
    webChat: readRequiredSetting(process.env.EXPO_PUBLIC_WEB_CHAT),
    feedbackForm: readRequiredSetting(process.env.EXPO_PUBLIC_FEEDBACK_FORM),
    giftCardHelp: readRequiredSetting(process.env.EXPO_PUBLIC_GIFT_CARD_HELP),
    trustedHosts: readRequiredSetting(process.env.EXPO_PUBLIC_TRUSTED_HOSTS).split(',').filter(Boolean),
    signingKey: readRequiredSetting(process.env.EXPO_PUBLIC_PAGE_SIGNING_KEY),
  },
  privacyForm: {
    site: readRequiredSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_SITE),
    organisationId: readRequiredSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_ORGANISATION),
    formId: readRequiredSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_ID),
  },
  contactUs: {
    whatsappDeepLink: readRequiredSetting(process.env.EXPO_PUBLIC_WHATSAPP_LINK),
    hubtypeEnvironment: 'prod',
    servicePhone: readRequiredSetting(process.env.EXPO_PUBLIC_SERVICE_PHONE),
    grievanceEmail: readRequiredSetting(process.env.EXPO_PUBLIC_GRIEVANCE_EMAIL),
    grievanceAddress: readRequiredSetting(process.env.EXPO_PUBLIC_GRIEVANCE_ADDRESS),
  },
  storeFront: { apiDomain: readRequiredSetting(process.env.EXPO_PUBLIC_STORE_FRONT_DOMAIN) },
  storeLinks: {
    appStore: readRequiredSetting(process.env.EXPO_PUBLIC_APP_STORE_LINK),
    playStore: readRequiredSetting(process.env.EXPO_PUBLIC_PLAY_STORE_LINK),
  },

  branchio: { linkDomain: readRequiredSetting(process.env.EXPO_PUBLIC_LINK_DOMAIN) },
  bazaarVoice: {
    endpoint: readRequiredSetting(process.env.EXPO_PUBLIC_REVIEWS_URL),
    passkey: readRequiredSetting(process.env.EXPO_PUBLIC_REVIEWS_KEY),
  },
  loqate: {
    apiKey: readRequiredSetting(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_KEY),
    endpoint: readRequiredSetting(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_URL),
  },
  smartyStreets: {
    devId: readRequiredSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_ID),
    devToken: readRequiredSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_TOKEN),
    endpoint: readRequiredSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_URL),
  },
  microservice: { apiKey: readRequiredSetting(process.env.EXPO_PUBLIC_MICROSERVICE_KEY) },
  segment: { key: readRequiredSetting(process.env.EXPO_PUBLIC_ANALYTICS_KEY) },
  storyboard: {
    reportUrl: readRequiredSetting(process.env.EXPO_PUBLIC_REPLAY_URL),
    isHybridMode: true,
    isInternalPolicy: false,
    appId: readRequiredSetting(process.env.EXPO_PUBLIC_REPLAY_APP_ID),
    jsDetectorScript: readRequiredSetting(process.env.EXPO_PUBLIC_REPLAY_SCRIPT),
  },
  newRelic: {
    ios: readRequiredSetting(process.env.EXPO_PUBLIC_CRASH_TOKEN_IOS),
    android: readRequiredSetting(process.env.EXPO_PUBLIC_CRASH_TOKEN_ANDROID),
  },
  qualtrics: {
    brandId: readRequiredSetting(process.env.EXPO_PUBLIC_SURVEY_BRAND),
    projectId: readRequiredSetting(process.env.EXPO_PUBLIC_SURVEY_PROJECT),
    interceptIds: { appFeedBack: readRequiredSetting(process.env.EXPO_PUBLIC_SURVEY_FEEDBACK) },
  },
  keelServices: {
    contentProduction: readRequiredSetting(process.env.EXPO_PUBLIC_KEEL_CONTENT),
    contentDevelopment: readRequiredSetting(process.env.EXPO_PUBLIC_KEEL_CONTENT_DEVELOPMENT),
    feedback: readRequiredSetting(process.env.EXPO_PUBLIC_KEEL_FEEDBACK),
  },
};

/**
 * The store build of India's edition. If a setting is missing, the app only shows that it is not ready, and sends no
 * requests to the back ends.
 */
export const merakStoreEnvironment: Environment = { app: { ...settings, isEnvReady: areSettingsComplete } };
