import { common, commonCommerce, merakCommerce } from './common';
import type { Environment } from './types';

// Hosts, addresses and keys come from environment variables of the machine that builds for the store. The bundler
// replaces each variable with its value, so each must be written here with its full name.
let complete = true;
function given(value: string | undefined): string {
  complete &&= Boolean(value);
  return value ?? '';
}

const settings: Environment['app'] = {
  ...common,
  regionCode: 'merak',
  appEnv: 'store',
  isEnvReady: true,

  vells: {
    ...commonCommerce,
    ...merakCommerce,
    apiDomain: given(process.env.EXPO_PUBLIC_API_DOMAIN),
    merakCmsApiDomain: given(process.env.EXPO_PUBLIC_CMS_DOMAIN),
    merakReturnsReturnDomain: given(process.env.EXPO_PUBLIC_ORDER_TRACKING_DOMAIN),
    merakDeliveryCheckToken: given(process.env.EXPO_PUBLIC_DELIVERY_CHECK_TOKEN),
    clientId: given(process.env.EXPO_PUBLIC_CLIENT_ID),
    clientSecret: given(process.env.EXPO_PUBLIC_CLIENT_SECRET),
    anonymousVellId: given(process.env.EXPO_PUBLIC_ANONYMOUS_ID),
    target: 'prod-000.vell',
    recommendationsDomain: given(process.env.EXPO_PUBLIC_RECOMMENDATIONS_DOMAIN),
    recosClientId: given(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_ID),
    recosClientSecret: given(process.env.EXPO_PUBLIC_RECOMMENDATIONS_CLIENT_SECRET),
  },
  adyen: {
    publicKey: given(process.env.EXPO_PUBLIC_ADYEN_PUBLIC_KEY),
    clientKey: given(process.env.EXPO_PUBLIC_ADYEN_CLIENT_KEY),
    environment: 'live',
    merchantAccount: 'VellKessor_Merchant_India',
    baseUrl: given(process.env.EXPO_PUBLIC_ADYEN_URL),
  },
  applePay: {
    canadaMerchantId: given(process.env.EXPO_PUBLIC_APPLE_PAY_CANADA_MERCHANT),
    usMerchantId: given(process.env.EXPO_PUBLIC_APPLE_PAY_US_MERCHANT),
    vkeMerchantId: given(process.env.EXPO_PUBLIC_APPLE_PAY_EUROPE_MERCHANT),
    sessionGateway: given(process.env.EXPO_PUBLIC_APPLE_PAY_GATEWAY),
    merchantDomain: given(process.env.EXPO_PUBLIC_APPLE_PAY_DOMAIN),
  },
  afterPay: {
    portal: given(process.env.EXPO_PUBLIC_AFTERPAY_PORTAL),
    sandboxPortal: given(process.env.EXPO_PUBLIC_AFTERPAY_SANDBOX_PORTAL),
  },
  googlePayEnvironment: 'PROD',
  paypal: { supported: true, checkoutUrl: given(process.env.EXPO_PUBLIC_PAYPAL_URL) },
  venmo: { merchantAccountId: given(process.env.EXPO_PUBLIC_VENMO_MERCHANT) },
  cybersourceFlexUrl: given(process.env.EXPO_PUBLIC_CARD_TOKEN_URL),

  narVarReturnDomain: given(process.env.EXPO_PUBLIC_RETURNS_DOMAIN),
  happyReturnsDomain: given(process.env.EXPO_PUBLIC_DROP_OFF_RETURNS_DOMAIN),

  helpURL: given(process.env.EXPO_PUBLIC_HELP_URL),
  webPages: {
    mainSite: given(process.env.EXPO_PUBLIC_WEB_SHOP),
    indiaSite: given(process.env.EXPO_PUBLIC_WEB_SHOP_INDIA),
    countrySite: given(process.env.EXPO_PUBLIC_WEB_SHOP_BY_COUNTRY),
    knowledgeBase: given(process.env.EXPO_PUBLIC_KNOWLEDGE_BASE),
    webChat: given(process.env.EXPO_PUBLIC_WEB_CHAT),
    feedbackForm: given(process.env.EXPO_PUBLIC_FEEDBACK_FORM),
    giftCardHelp: given(process.env.EXPO_PUBLIC_GIFT_CARD_HELP),
    trustedHosts: given(process.env.EXPO_PUBLIC_TRUSTED_HOSTS).split(',').filter(Boolean),
    signingKey: given(process.env.EXPO_PUBLIC_PAGE_SIGNING_KEY),
  },
  privacyForm: {
    site: given(process.env.EXPO_PUBLIC_PRIVACY_FORM_SITE),
    organisationId: given(process.env.EXPO_PUBLIC_PRIVACY_FORM_ORGANISATION),
    formId: given(process.env.EXPO_PUBLIC_PRIVACY_FORM_ID),
  },
  contactUs: {
    whatsappDeepLink: given(process.env.EXPO_PUBLIC_WHATSAPP_LINK),
    hubtypeEnvironment: 'prod',
    servicePhone: given(process.env.EXPO_PUBLIC_SERVICE_PHONE),
    grievanceEmail: given(process.env.EXPO_PUBLIC_GRIEVANCE_EMAIL),
    grievanceAddress: given(process.env.EXPO_PUBLIC_GRIEVANCE_ADDRESS),
  },
  storeFront: { apiDomain: given(process.env.EXPO_PUBLIC_STORE_FRONT_DOMAIN) },
  storeLinks: {
    appStore: given(process.env.EXPO_PUBLIC_APP_STORE_LINK),
    playStore: given(process.env.EXPO_PUBLIC_PLAY_STORE_LINK),
  },

  branchio: { linkDomain: given(process.env.EXPO_PUBLIC_LINK_DOMAIN) },
  bazaarVoice: {
    endpoint: given(process.env.EXPO_PUBLIC_REVIEWS_URL),
    passkey: given(process.env.EXPO_PUBLIC_REVIEWS_KEY),
  },
  loqate: {
    apiKey: given(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_KEY),
    endpoint: given(process.env.EXPO_PUBLIC_ADDRESS_CAPTURE_URL),
  },
  smartyStreets: {
    devId: given(process.env.EXPO_PUBLIC_ADDRESS_CHECK_ID),
    devToken: given(process.env.EXPO_PUBLIC_ADDRESS_CHECK_TOKEN),
    endpoint: given(process.env.EXPO_PUBLIC_ADDRESS_CHECK_URL),
  },
  microservice: { apiKey: given(process.env.EXPO_PUBLIC_MICROSERVICE_KEY) },
  segment: { key: given(process.env.EXPO_PUBLIC_ANALYTICS_KEY) },
  storyboard: {
    reportUrl: given(process.env.EXPO_PUBLIC_REPLAY_URL),
    isHybridMode: true,
    isInternalPolicy: false,
    appId: given(process.env.EXPO_PUBLIC_REPLAY_APP_ID),
    jsDetectorScript: given(process.env.EXPO_PUBLIC_REPLAY_SCRIPT),
  },
  newRelic: {
    ios: given(process.env.EXPO_PUBLIC_CRASH_TOKEN_IOS),
    android: given(process.env.EXPO_PUBLIC_CRASH_TOKEN_ANDROID),
  },
  qualtrics: {
    brandId: given(process.env.EXPO_PUBLIC_SURVEY_BRAND),
    projectId: given(process.env.EXPO_PUBLIC_SURVEY_PROJECT),
    interceptIds: { appFeedBack: given(process.env.EXPO_PUBLIC_SURVEY_FEEDBACK) },
  },
  keelServices: {
    contentProduction: given(process.env.EXPO_PUBLIC_KEEL_CONTENT),
    contentDevelopment: given(process.env.EXPO_PUBLIC_KEEL_CONTENT_DEVELOPMENT),
    feedback: given(process.env.EXPO_PUBLIC_KEEL_FEEDBACK),
  },
};

/**
 * The store build of the Asian edition. Without all its settings, it says that it is not ready and sends no requests.
 */
export const merakStore: Environment = { app: { ...settings, isEnvReady: complete } };
