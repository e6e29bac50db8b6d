/**
 * The settings of one build. A "host" has no scheme and no slash (a port is allowed), an "origin" is scheme and host
 * without a slash at the end, and a "path" begins with a slash. If an optional setting is missing, its feature is
 * switched off.
 */
export type Environment = { readonly app: Settings };

export type EditionCode = 'vka' | 'vke' | 'merak';

export type Settings = {
  /** The first part of the "User-Agent" header, so it must not contain spaces. */
  name: string;
  version: string;
  regionCode: EditionCode;
  /**
   * "store" means the store build. If the text contains "uat", developers can override feature flags. If it is exactly
   * "uat", Afterpay uses its sandbox.
   */
  appEnv: string;
  /** If false, the app only shows that it is not ready. */
  isEnvReady: boolean;
  /** If true, requests have no default headers. */
  mock: boolean;
  /**
   * The scheme of links that open the app. Links and content from the back ends contain it too, so it is the same in
   * every edition.
   */
  urlScheme: 'vell';
  bundleIds: { android: string; ios: string };
  /** If true, every screen shows the developer label. */
  isKEEL?: boolean;

  vells: CommerceSettings;
  adyen: {
    /** The exponent and the modulus in hexadecimal digits, separated by "|". */
    publicKey: string;
    clientKey: string;
    environment: string;
    merchantAccount: string;
    baseUrl: string;
  };
  applePay: {
    canadaMerchantId: string;
    usMerchantId: string;
    vkeMerchantId: string;
    /** The origin from which the back end requests a payment session. The app only sends it to the back end. */
    sessionGateway: string;
    merchantDomain: string;
  };
  /** Origins of the checkout portal. `sandboxPortal` is used if `appEnv` is "uat". */
  afterPay: { portal: string; sandboxPortal: string };
  googlePayEnvironment: string;
  paypal: { supported: boolean; checkoutUrl: string };
  venmo: { merchantAccountId: string };
  /**
   * The app recognises errors of the card service by this URL, so its origin must differ from that of the commerce API.
   */
  cybersourceFlexUrl: string;

  /** Hosts of the two services for returns. `happyReturns` is the sub-domain of `happyReturnsDomain`. */
  narVarReturnDomain: string;
  happyReturns: string;
  happyReturnsDomain: string;

  /** The path of the mailing list service. Unlike other paths, it has no slash at the start. */
  ccm: string;
  cmsContentStack: { zozUrl: string; merakUrl: string };
  /** Ends in "/hc". Links to the help centre in the app's texts begin with this URL. */
  helpURL: string;
  webPages: {
    mainSite: string;
    /**
     * A card payment counts as finished once the web view opens a URL that begins with this one, so payment pages need
     * another origin.
     */
    indiaSite: string;
    /** Contains "{{country}}", which is replaced with the country code. */
    countrySite: string;
    knowledgeBase: string;
    webChat: string;
    /** Complete URLs. The app adds query parameters to `feedbackForm`. */
    feedbackForm: string;
    giftCardHelp: string;
    /** Hosts whose pages may get the member's token and send messages to the app. */
    trustedHosts: readonly string[];
    /** The key that signs the token for web pages. Without it, the app sends no token. */
    signingKey?: string;
  };
  privacyForm: { site: string; organisationId: string; formId: string };
  contactUs: {
    whatsappDeepLink: string;
    hubtypeEnvironment: string;
    servicePhone: string;
    grievanceEmail: string;
    grievanceAddress: string;
  };
  storeFront: { apiDomain: string; authentication?: string };
  storeLinks: { appStore: string; playStore: string };

  branchio: { linkDomain: string };
  bazaarVoice: { endpoint: string; passkey: string; apiversion?: string };
  loqate: { apiKey: string; endpoint: string };
  smartyStreets: { devId: string; devToken: string; endpoint: string };
  microservice: { apiKey: string };
  segment: { key: string };
  storyboard: {
    reportUrl: string;
    isHybridMode: boolean;
    isInternalPolicy: boolean;
    appId: string;
    jsDetectorScript: string;
  };
  newRelic?: { ios: string; android: string };
  qualtrics?: { brandId: string; projectId: string; interceptIds: { appFeedBack: string } };
  appleMusic?: { url: string; secretKey: string; campaignId: string };
  responsys?: {
    endpointUrl: string;
    authorization: string;
    /** The user name and the password, encrypted with `cryptoKeyValue`. */
    responsys_user_vells: string;
    responsys_password_vells: string;
    cryptoKeyValue: string;
  };
  codepush?: { apiUrl: string } & Record<'ios' | 'android', { name: string; deploymentKey: string }>;
  /** The services of the framework. Only the framework's ready-made components use them. */
  keelServices: { contentProduction: string; contentDevelopment: string; feedback: string };
};

export type CommerceSettings = {
  apiDomain: string;
  /** In Europe, this must contain "/vma/", because payment requests replace it with "/vma/payment/". */
  apiPathPrefix: string;
  apiPathPrefixScan: string;
  merakApiPathCartPrefix: string;
  merakApiPathPrefixMobile: string;
  merakApiPathPrefixAddress: string;
  merakApiPathPrefixRecommendation: string;
  merakApiPathPrefixPayment: string;
  merakCmsApiDomain: string;
  merakReturnsReturnDomain: string;
  merakDeliveryCheckToken: string;
  clientId: string;
  clientSecret: string;
  /** Sent to analytics for shoppers without a customer id. */
  anonymousVellId: string;
  /** Contains "{countryCode}" once. */
  baseSiteIdTemplate: string;
  countryCode: string;
  vkaLoyaltyVersion: string;
  vkeLoyaltyVersion: string;
  verifyAddressVersion: string;
  shopTheStoreOverrideVersion?: string;
  /** Sent as the "target" header, unless it is empty. */
  target: string;
  recommendationsDomain: string;
  recommendationModelSim: string;
  recommendationModelComp: string;
  recosClientId: string;
  recosClientSecret: string;
};
