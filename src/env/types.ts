/**
 * The settings of one build. A "host" has no scheme and no slash (a port is allowed), an "origin" is scheme and host
 * without a slash at the end, a "path" begins with a slash. A feature is switched off if its optional setting is
 * missing.
 */
export type Environment = { readonly app: Settings };

export type EditionCode = 'vka' | 'vke' | 'merak';

export type Settings = {
  /** First part of the "User-Agent" header: no blanks. */
  name: string;
  version: string;
  regionCode: EditionCode;
  /** "store" is the store build; a value that contains "uat" allows developer overrides; exactly "uat" selects payment sandboxes. */
  appEnv: string;
  /** False: the app only shows that it is not ready. */
  isEnvReady: boolean;
  /** True: requests carry no default headers. */
  mock: boolean;
  /** Links and content contain this scheme too, so it is the same in every edition. */
  urlScheme: 'vell';
  bundleIds: { android: string; ios: string };
  /** Shows the developer label on every screen. */
  isKEEL?: boolean;

  vells: CommerceSettings;
  adyen: {
    /** Exponent, "|" and modulus in hexadecimal digits. */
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
    /** The back end requests the payment session from this origin. The app only passes it on. */
    sessionGateway: string;
    merchantDomain: string;
  };
  /** Origins of the checkout portal; the sandbox serves `appEnv` "uat". */
  afterPay: { portal: string; sandboxPortal: string };
  googlePayEnvironment: string;
  paypal: { supported: boolean; checkoutUrl: string };
  venmo: { merchantAccountId: string };
  /**
   * The app recognises errors of this service by this address, so its origin must differ from that of the commerce API.
   */
  cybersourceFlexUrl: string;

  /** Hosts of the two returns services; `happyReturns` is the sub-domain of `happyReturnsDomain`. */
  narVarReturnDomain: string;
  happyReturns: string;
  happyReturnsDomain: string;

  /** Has no slash at the start, because it is appended to a path that ends with one. */
  ccm: string;
  cmsContentStack: { zozUrl: string; merakUrl: string };
  /** Ends in "/hc"; its origin is the help centre of all link texts. */
  helpURL: string;
  webPages: {
    mainSite: string;
    /**
     * A card payment is finished once the web view's address begins with this, so payment pages need another origin.
     */
    indiaSite: string;
    /** Contains "{{country}}", which is replaced with the country code. */
    countrySite: string;
    knowledgeBase: string;
    webChat: string;
    /** Complete addresses. Query parameters are appended to the first one. */
    feedbackForm: string;
    giftCardHelp: string;
    /** Hosts whose pages may get the member's token and send messages to the app. */
    trustedHosts: readonly string[];
    /** Signs the token for web pages. Without this key, no token is sent. */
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
  /** True once the review service accepts photos. */
  reviewPhotos: boolean;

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
    /** Encrypted with `cryptoKeyValue`. */
    responsys_user_vells: string;
    responsys_password_vells: string;
    cryptoKeyValue: string;
  };
  codepush?: { apiUrl: string } & Record<'ios' | 'android', { name: string; deploymentKey: string }>;
  /** The framework's own services. Only its ready-made components use them. */
  keelServices: { contentProduction: string; contentDevelopment: string; feedback: string };
};

export type CommerceSettings = {
  apiDomain: string;
  /** For Europe it must contain "/vma/", which payment requests replace with "/vma/payment/". */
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
  /** Sent to analytics for people without a customer id. */
  anonymousVellId: string;
  /** Contains "{countryCode}" once. */
  baseSiteIdTemplate: string;
  countryCode: string;
  vkaLoyaltyVersion: string;
  vkeLoyaltyVersion: string;
  verifyAddressVersion: string;
  shopTheStoreOverrideVersion?: string;
  /** Sent as the header "target" unless empty. */
  target: string;
  recommendationsDomain: string;
  recommendationModelSim: string;
  recommendationModelComp: string;
  recosClientId: string;
  recosClientSecret: string;
};
