import { expo } from '../../app.json';
import type { CommerceSettings, Settings } from './types';

/** The settings that are the same in all builds of all editions. */
export const common = {
  name: 'Vells',
  version: expo.version,
  mock: false,
  urlScheme: 'vell',
  bundleIds: { android: expo.android.package, ios: expo.ios.bundleIdentifier },
  happyReturns: 'vell',
  ccm: 'vma/ccm/v1',
  cmsContentStack: { zozUrl: '/vma/cms/v1/vell-zoz/online-live', merakUrl: '/vma/cms/v2/vell-vma-ama/online-live' },
} satisfies Partial<Settings>;

export const commonCommerceSettings = {
  apiPathPrefixScan: '/rest/v2',
  merakApiPathCartPrefix: '/omni-ecom-cart-exp-api/v1',
  merakApiPathPrefixMobile: '/omni-ecom-mobile-exp-api/v1',
  merakApiPathPrefixAddress: '/omni-ecom-address-exp-api/v1',
  merakApiPathPrefixRecommendation: '/omni-ecom-product-exp-api/v1',
  merakApiPathPrefixPayment: '/omni-ecom-payments-ama-exp-api/v1',
  vkaLoyaltyVersion: 'v1',
  vkeLoyaltyVersion: 'v1',
  verifyAddressVersion: 'v1',
  shopTheStoreOverrideVersion: 'v1',
  recommendationModelSim: 'VKE-RECOS-PDP_SIMILAR-V1',
  recommendationModelComp: 'VKE-RECOS-PDP_COMPLEMENTARY-V1',
} satisfies Partial<CommerceSettings>;

/** The settings of India's edition that are the same in its local and its store build. */
export const merakCommerceSettings = {
  apiPathPrefix: '/omni-ecom-cnsmr-exp-api/v1',
  baseSiteIdTemplate: 'Vell{countryCode}',
  countryCode: 'IN',
} satisfies Partial<CommerceSettings>;
