/**
 * The settings of one build. A "host" has no scheme and no slash (a port is allowed), an "origin" is scheme and host
 * without a slash at the end, a "path" begins with a slash. Optional settings switch their feature off when absent.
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
  /** False: the app shows that it is not ready and starts nothing. */
  isEnvReady: boolean;
  /** True: requests carry no default headers. */
  mock: boolean;
  /** Written out in links and content as well, so it is "vell" in every edition. */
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
    /** Origin that the back end asks for a payment session; the app only hands it on. */
    sessionGateway: string;
    merchantDomain: string;
  };
  /** Origins of the checkout portal; the sandbox serves `appEnv` "uat". */
  afterPay: { portal: string; sandboxPortal: string };
  googlePayEnvironment: string;
  paypal: { supported: boolean; checkoutUrl: string };
  venmo: { merchantAccountId: string };
  /** Its errors are told from others by this address, so it must not share its origin with the commerce API. */
  cybersourceFlexUrl: string;

  /** Hosts of the two returns services; `happyReturns` is the sub-domain of `happyReturnsDomain`. */
  narVarReturnDomain: string;
  happyReturns: string;
  happyReturnsDomain: string;

  /** Without a slash in front: it is joined to a path that ends in one. */
  ccm: string;
  cmsContentStack: { zozUrl: string; merakUrl: string };
  /** Ends in "/hc"; its origin is the help centre of all link texts. */
  helpURL: string;
  webPages: {
    mainSite: string;
    /** A card payment counts as returned once the page's address begins with this: payment pages need another origin. */
    indiaSite: string;
    /** Holds "{{country}}", filled with the country code. */
    countrySite: string;
    knowledgeBase: string;
    webChat: string;
    /** Complete addresses; a query is appended to the first. */
    feedbackForm: string;
    giftCardHelp: string;
    /** Hosts whose pages may receive the member's token and talk to the app. */
    trustedHosts: readonly string[];
    /** Signs the token for web pages; without it none is sent. */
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
  /** Photos in reviews, once the review service takes them. */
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
    /** Enciphered with `cryptoKeyValue`. */
    responsys_user_vells: string;
    responsys_password_vells: string;
    cryptoKeyValue: string;
  };
  codepush?: { apiUrl: string } & Record<'ios' | 'android', { name: string; deploymentKey: string }>;
  /** The framework's own services, which only its ready-made components ask. */
  keelServices: { contentProduction: string; contentDevelopment: string; feedback: string };
};

export type CommerceSettings = {
  apiDomain: string;
  /** Europe's must contain "/vma/", which payment calls replace by "/vma/payment/". */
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
  /** Reported to analytics for people without a customer id. */
  anonymousVellId: string;
  /** Holds "{countryCode}" once. */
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
