import { common, commonCommerceSettings, merakCommerceSettings } from './common';
import type { Environment } from './types';

// Hosts, URLs and keys come from environment variables of the machine that builds for the store. The bundler replaces
// each variable with its value, so each must be written here with its full name.
let areSettingsComplete = true;
function requireSetting(value: string | undefined): string {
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
    apiDomain: requireSetting(process.env.EXPO_PUBLIC_API_DOMAIN),
    merakCmsApiDomain: requireSetting(process.env.EXPO_PUBLIC_CMS_DOMAIN),
    merakReturnsReturnDomain: requireSetting(process.env.EXPO_PUBLIC_ORDER_TRACKING_DOMAIN),
    merakDeliveryCheckToken: requireSetting(process.env.EXPO_PUBLIC_DELIVERY_CHECK_TOKEN),
    clientId: requireSetting(process.env.EXPO_PUBLIC_CLIENT_ID),
    clientSecret: requireSetting(process.env.EXPO_PUBLIC_CLIENT_SECRET),
    anonymousVellId: requireSetting(process.env.EXPO_PUBLIC_ANONYMOUS_ID),
    target: 'prod-000.vell',
    recommendationsDomain: requireSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_DOMAIN),
    recosClientId: requireSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_ID),
    recosClientSecret: requireSetting(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_SECRET),
  },
  adyen: {
    publicKey: requireSetting(process.env.EXPO_PUBLIC_ADYEN_PUBLIC_KEY),
    clientKey: requireSetting(process.env.EXPO_PUBLIC_ADYEN_CLIENT_KEY),
    environment: 'live',
    merchantAccount: 'VellKessor_Merchant_India',
    baseUrl: requireSetting(process.env.EXPO_PUBLIC_ADYEN_URL),
  },
  applePay: {
    canadaMerchantId: requireSetting(process.env.EXPO_PUBLIC_APPLE_PAY_CANADA_MERCHANT),
    usMerchantId: requireSetting(process.env.EXPO_PUBLIC_APPLE_PAY_US_MERCHANT),
    vkeMerchantId: requireSetting(process.env.EXPO_PUBLIC_APPLE_PAY_EUROPE_MERCHANT),
    sessionGateway: requireSetting(process.env.EXPO_PUBLIC_APPLE_PAY_GATEWAY),
    merchantDomain: requireSetting(process.env.EXPO_PUBLIC_APPLE_PAY_DOMAIN),
  },
  afterPay: {
    portal: requireSetting(process.env.EXPO_PUBLIC_AFTERPAY_PORTAL),
    sandboxPortal: requireSetting(process.env.EXPO_PUBLIC_AFTERPAY_SANDBOX_PORTAL),
  },
  googlePayEnvironment: 'PROD',
  paypal: { supported: true, checkoutUrl: requireSetting(process.env.EXPO_PUBLIC_PAYPAL_URL) },
  venmo: { merchantAccountId: requireSetting(process.env.EXPO_PUBLIC_VENMO_MERCHANT) },
  cybersourceFlexUrl: requireSetting(process.env.EXPO_PUBLIC_CARD_TOKEN_URL),

  narVarReturnDomain: requireSetting(process.env.EXPO_PUBLIC_RETURNS_DOMAIN),
  happyReturnsDomain: requireSetting(process.env.EXPO_PUBLIC_DROP_OFF_RETURNS_DOMAIN),

  helpURL: requireSetting(process.env.EXPO_PUBLIC_HELP_URL),
  webPages: {
    mainSite: requireSetting(process.env.EXPO_PUBLIC_WEB_SHOP),
    indiaSite: requireSetting(process.env.EXPO_PUBLIC_WEB_SHOP_INDIA),
    countrySite: requireSetting(process.env.EXPO_PUBLIC_WEB_SHOP_BY_COUNTRY),
    knowledgeBase: requireSetting(process.env.EXPO_PUBLIC_KNOWLEDGE_BASE),
    webChat: requireSetting(process.env.EXPO_PUBLIC_WEB_CHAT),
    feedbackForm: requireSetting(process.env.EXPO_PUBLIC_FEEDBACK_FORM),
    giftCardHelp: requireSetting(process.env.EXPO_PUBLIC_GIFT_CARD_HELP),
    trustedHosts: requireSetting(process.env.EXPO_PUBLIC_TRUSTED_HOSTS).split(',').filter(Boolean),
    signingKey: requireSetting(process.env.EXPO_PUBLIC_PAGE_SIGNING_KEY),
  },
  privacyForm: {
    site: requireSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_SITE),
    organisationId: requireSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_ORGANISATION),
    formId: requireSetting(process.env.EXPO_PUBLIC_PRIVACY_FORM_ID),
  },
  contactUs: {
    whatsappDeepLink: requireSetting(process.env.EXPO_PUBLIC_WHATSAPP_LINK),
    hubtypeEnvironment: 'prod',
    servicePhone: requireSetting(process.env.EXPO_PUBLIC_SERVICE_PHONE),
    grievanceEmail: requireSetting(process.env.EXPO_PUBLIC_GRIEVANCE_EMAIL),
    grievanceAddress: requireSetting(process.env.EXPO_PUBLIC_GRIEVANCE_ADDRESS),
  },
  storeFront: { apiDomain: requireSetting(process.env.EXPO_PUBLIC_STORE_FRONT_DOMAIN) },
  storeLinks: {
    appStore: requireSetting(process.env.EXPO_PUBLIC_APP_STORE_LINK),
    playStore: requireSetting(process.env.EXPO_PUBLIC_PLAY_STORE_LINK),
  },

  branchio: { linkDomain: requireSetting(process.env.EXPO_PUBLIC_LINK_DOMAIN) },
  bazaarVoice: {
    endpoint: requireSetting(process.env.EXPO_PUBLIC_REVIEWS_URL),
    passkey: requireSetting(process.env.EXPO_PUBLIC_REVIEWS_KEY),
  },
  loqate: {
    apiKey: requireSetting(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_KEY),
    endpoint: requireSetting(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_URL),
  },
  smartyStreets: {
    devId: requireSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_ID),
    devToken: requireSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_TOKEN),
    endpoint: requireSetting(process.env.EXPO_PUBLIC_ADDRESS_CHECK_URL),
  },
  microservice: { apiKey: requireSetting(process.env.EXPO_PUBLIC_MICROSERVICE_KEY) },
  segment: { key: requireSetting(process.env.EXPO_PUBLIC_ANALYTICS_KEY) },
  storyboard: {
    reportUrl: requireSetting(process.env.EXPO_PUBLIC_REPLAY_URL),
    isHybridMode: true,
    isInternalPolicy: false,
    appId: requireSetting(process.env.EXPO_PUBLIC_REPLAY_APP_ID),
    jsDetectorScript: requireSetting(process.env.EXPO_PUBLIC_REPLAY_SCRIPT),
  },
  newRelic: {
    ios: requireSetting(process.env.EXPO_PUBLIC_CRASH_TOKEN_IOS),
    android: requireSetting(process.env.EXPO_PUBLIC_CRASH_TOKEN_ANDROID),
  },
  qualtrics: {
    brandId: requireSetting(process.env.EXPO_PUBLIC_SURVEY_BRAND),
    projectId: requireSetting(process.env.EXPO_PUBLIC_SURVEY_PROJECT),
    interceptIds: { appFeedBack: requireSetting(process.env.EXPO_PUBLIC_SURVEY_FEEDBACK) },
  },
  keelServices: {
    contentProduction: requireSetting(process.env.EXPO_PUBLIC_KEEL_CONTENT),
    contentDevelopment: requireSetting(process.env.EXPO_PUBLIC_KEEL_CONTENT_DEVELOPMENT),
    feedback: requireSetting(process.env.EXPO_PUBLIC_KEEL_FEEDBACK),
  },
};

/**
 * The store build of the Asian edition. If a setting is missing, the app only shows that it is not ready, and sends no
 * requests.
 */
export const merakStoreEnvironment: Environment = { app: { ...settings, isEnvReady: areSettingsComplete } };
