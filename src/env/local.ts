import { pageHost } from '@/platform/device';
import { common, commonCommerceSettings, merakCommerceSettings } from './common';
import type { CommerceSettings, EditionCode, Environment } from './types';
import { webAddress } from './webAddress';

// In a browser build, the back end serves the page, so both have the same host. During development, they have different
// ports.
const backEndHost = (!__DEV__ && pageHost) || `localhost:${process.env.EXPO_PUBLIC_BACKEND_PORT ?? 4010}`;
const port = backEndHost.replace(/^.*:/, '');

// The local back end simulates all services. Each one has its own host name, because the app recognises services,
// payment pages and shop pages by their hosts. Browsers resolve "anything.localhost" to this machine.
const getHost = (name: string) => `${name}.localhost:${port}`;
const getSiteUrl = (name: string) => webAddress(getHost(name));

type EditionSettings = {
  vells: Pick<CommerceSettings, 'apiPathPrefix' | 'baseSiteIdTemplate' | 'countryCode'>;
  helpCentre: string;
  privacyForm: string;
};

const createLocalEnvironment = (
  regionCode: EditionCode,
  { vells, helpCentre, privacyForm }: EditionSettings,
): Environment => ({
  app: {
    ...common,
    regionCode,
    appEnv: 'uat-local',
    isEnvReady: true,

    vells: {
      ...commonCommerceSettings,
      ...vells,
      apiDomain: backEndHost,
      merakCmsApiDomain: getHost('cms'),
      merakReturnsReturnDomain: getHost('orders'),
      merakDeliveryCheckToken: '10ca1'.repeat(8),
      clientId: 'localcommerceclient0',
      clientSecret: 'local-commerce-secret-'.padEnd(40, '0'),
      anonymousVellId: '00000000-0000-4000-8000-000000000001',
      target: '',
      recommendationsDomain: getHost('recommendations'),
      recosClientId: 'localrecommendations',
      recosClientSecret: 'localrecommendationssecret'.padEnd(40, '0'),
    },
    adyen: {
      publicKey: `10001|${'c5'.repeat(256)}`,
      clientKey: 'test_'.padEnd(37, '0'),
      environment: 'test',
      merchantAccount: 'VellKessor_Merchant_Local',
      baseUrl: getSiteUrl('payments'),
    },
    applePay: {
      canadaMerchantId: 'merchant.local.vell.ca',
      usMerchantId: 'merchant.local.vell.us',
      vkeMerchantId: 'merchant.local.vell.eu',
      sessionGateway: getSiteUrl('payments'),
      merchantDomain: getHost('shop'),
    },
    afterPay: { portal: getSiteUrl('afterpay'), sandboxPortal: getSiteUrl('afterpay') },
    googlePayEnvironment: 'TEST',
    paypal: { supported: true, checkoutUrl: getSiteUrl('paypal') },
    venmo: { merchantAccountId: 'localvenmo000000' },
    cybersourceFlexUrl: `${getSiteUrl('cards')}/cybersource/flex/v1/tokens`,

    narVarReturnDomain: getHost('returns'),
    happyReturnsDomain: getHost('drop-off'),

    helpURL: `${getSiteUrl(helpCentre)}/hc`,
    webPages: {
      mainSite: getSiteUrl('shop'),
      indiaSite: getSiteUrl('india'),
      countrySite: getSiteUrl('{{country}}.country'),
      knowledgeBase: getSiteUrl(helpCentre),
      webChat: getSiteUrl('chat'),
      feedbackForm: `${getSiteUrl('forms')}/feedback`,
      giftCardHelp: `${getSiteUrl(helpCentre)}/gift-cards`,
      trustedHosts: [getHost('shop'), getHost('india'), getHost(helpCentre), getHost('returns')],
      signingKey: '00000000-0000-4000-8000-000000000002',
    },
    privacyForm: {
      site: getSiteUrl('forms'),
      organisationId: '00000000-0000-4000-8000-000000000003',
      formId: privacyForm,
    },
    contactUs: {
      whatsappDeepLink: `${getSiteUrl('chat')}/whatsapp`,
      hubtypeEnvironment: 'local',
      servicePhone: '1-800-555-0100',
      grievanceEmail: 'grievance@vells.example',
      grievanceAddress: "Grievance Officer, Vell's, 1 Residency Road, Bengaluru 560001, India",
    },
    storeFront: { apiDomain: getHost('store-front') },
    storeLinks: {
      appStore: `${getSiteUrl('apps')}/app/id1000000001`,
      playStore: `${getSiteUrl('apps')}/store/apps/details?id=${common.bundleIds.android}`,
    },

    branchio: { linkDomain: getHost('links') },
    bazaarVoice: { endpoint: getSiteUrl('reviews'), passkey: 'localreviews'.padEnd(45, '0') },
    loqate: { apiKey: 'LO01-CA01-KE01-YY01', endpoint: `${getSiteUrl('addresses')}/Capture/Interactive` },
    smartyStreets: {
      devId: '00000000-0000-4000-8000-000000000004',
      devToken: 'localaddresses000000',
      endpoint: `${getSiteUrl('addresses')}/lookup`,
    },
    microservice: { apiKey: 'localmicroservices'.padEnd(40, '0') },
    segment: { key: 'localanalytics'.padEnd(32, '0') },
    storyboard: {
      reportUrl: `${getSiteUrl('replay')}/report`,
      isHybridMode: true,
      isInternalPolicy: false,
      appId: '00000000-0000-4000-8000-000000000005',
      jsDetectorScript: `${getSiteUrl('replay')}/detector.js`,
    },
    newRelic: { ios: 'local-ios', android: 'local-android' },
    qualtrics: {
      brandId: 'vell',
      projectId: 'ZN_local0000000000',
      interceptIds: { appFeedBack: 'SI_local0000000000' },
    },
    appleMusic: { url: `${getSiteUrl('music')}/redeem`, secretKey: 'local-music-key', campaignId: 'local-campaign' },
    responsys: {
      endpointUrl: getSiteUrl('mail'),
      authorization: 'localmail'.padEnd(60, '0'),
      responsys_user_vells: 'U2FsdGVkX18BAgMEBQYHCMdVJt3QokP2mwEtfLBzD14=',
      responsys_password_vells: 'U2FsdGVkX18BAgMEBQYHCO/zgRsjt3wJPERmIHxECzBCQ9bbtEZE192H2DEm6wW3',
      cryptoKeyValue: 'local-cipher-key',
    },
    codepush: {
      apiUrl: getSiteUrl('updates'),
      ios: { name: 'vells-ios', deploymentKey: 'local-ios' },
      android: { name: 'vells-android', deploymentKey: 'local-android' },
    },
    keelServices: {
      contentProduction: getSiteUrl('keel'),
      contentDevelopment: getSiteUrl('keel'),
      feedback: getSiteUrl('keel'),
    },
  },
});

export const localEnvironments = {
  vka_local: createLocalEnvironment('vka', {
    vells: { apiPathPrefix: '/vma/commerce/v1', baseSiteIdTemplate: 'vell{countryCode}Site', countryCode: 'US' },
    helpCentre: 'help',
    privacyForm: '00000000-0000-4000-8000-000000000011',
  }),
  vke_local: createLocalEnvironment('vke', {
    vells: { apiPathPrefix: '/vma/commerce/v1', baseSiteIdTemplate: 'vell{countryCode}Site', countryCode: 'GB' },
    helpCentre: 'help',
    privacyForm: '00000000-0000-4000-8000-000000000012',
  }),
  merak_local: createLocalEnvironment('merak', {
    vells: merakCommerceSettings,
    helpCentre: 'help-in',
    privacyForm: '00000000-0000-4000-8000-000000000013',
  }),
};
