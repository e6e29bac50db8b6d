import { segmentClient } from '@/core/analytics';
import type { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { env, isVka, Regions } from '@/env';
import { base64 } from '@/platform/crypto';
import type {
  AmericanHomeProducts,
  CanadianHomeProducts,
  CartRecommendation,
  CartRecommendations,
  SimilarProducts,
} from '@/records/recommendation';
import { combineFactories, operation, userHeaders } from './operation';

const allowedStatuses = [200, 206];

const recommendationFields = `{
  pc9 rank predictionSource
  productDetail {
    brand closure color colorGroup colorName distress featuresApparel fit fitName gender graphic hardMarkPrice imageLink
    isocode legOpening link materialType merchantBarge neckLine pattern pc9Name priceEndTime priceStartTime
    pricerowsLabel productId productItemType regularPrice rise sizeGroup sleeveLength softMarkPrice stretch style title
    wash
  }
}`;

const homeQuery = `query GetRecommendations($requestObj: PredictionInput!) {
  getRecommendations(requestObj: $requestObj) ${recommendationFields}
}`;

const similarQuery = `query Query($pc9s: [String!]!, $modelOverride: String) {
  getSimilarRecos(pc9s: $pc9s, modelOverride: $modelOverride) ${recommendationFields}
}`;

const similarInSizeQuery = `query Query($pc9s: [String!]!, $size: String, $modelOverride: String) {
  getSimilarRecos(pc9s: $pc9s, size: $size, modelOverride: $modelOverride) ${recommendationFields}
}`;

export const createTimestampAuthorization = () => ({ Authorization: base64.encode(new Date().toISOString()) });

const recommendationHeaders = async (client: VellsClient) => ({
  ...(await userHeaders(client)),
  client_id: env.app.vells.recosClientId,
  client_secret: env.app.vells.recosClientSecret,
});

export const getPDPRecommendationAPIFactory = operation<[products: { pc9s: string[] }], SimilarProducts>({
  method: 'post',
  url: (client) => client.getRecommendationUrl(Regions.VKA),
  headers: recommendationHeaders,
  body: (_client, { pc9s }) => ({
    query: similarQuery,
    variables: { pc9s, modelOverride: 'content_based_filtering' },
  }),
  allowedStatuses,
  hasKeys: ['data'],
});

export const fetchSimilarInStockProductsAPIFactory = operation<
  [product: { pc9: string; size: string }],
  SimilarProducts
>({
  method: 'post',
  url: (client) => client.getGenericRecosUrl(Regions.VKA),
  headers: recommendationHeaders,
  body: (_client, { pc9, size }) => ({
    query: similarInSizeQuery,
    variables: { pc9s: [pc9], size, modelOverride: 'cml_no_sb' },
  }),
  allowedStatuses,
  hasKeys: ['data'],
});

export type BagToMatch = { cartProducts: { pc_9: string; regular_price: number }[]; exclude_pc9s: string[] };

const getCountryFields = (client: VellsClient) => ({
  country: client.getAppCountry(),
  brand: 'Vell',
  locale: client.getLanguageCode(),
});

function createMatchRequestBody(client: VellsClient, { cartProducts, exclude_pc9s }: BagToMatch) {
  const priced = { cart_value: 0, free_shipping_threshold: 150, cartProducts, exclude_pc9s };
  if (!isVka) {
    const { recommendationModelSim, recommendationModelComp } = env.app.vells;
    const models = { model_sim: recommendationModelSim, model_comp: recommendationModelComp };
    return { ...priced, ...getCountryFields(client), ...models };
  }
  if (client.getAppCountry() !== 'CA') return priced;
  return { pc_9s: cartProducts.map(({ pc_9 }) => pc_9), exclude_pc9s, ...getCountryFields(client) };
}

/** Fetches products that go well with those in the bag, from the older recommendation service. */
export const getOldPDPRecommendationAPIFactory = operation<
  [bag: BagToMatch],
  CartRecommendations & { recommendedProducts?: CartRecommendation[] },
  CartRecommendations
>({
  method: 'post',
  url: (client) =>
    isVka
      ? `${client.getRecommendationUrl(Regions.VKA)}/cartpdp`
      : `${client.getRecommendationUrl(Regions.VKE)}/productrecos`,
  headers: async (client) => ({ ...(await userHeaders(client)), ...createTimestampAuthorization() }),
  body: createMatchRequestBody,
  allowedStatuses,
  read: ({ cartProducts, recommendedProducts = [] }) => ({ cartProducts: cartProducts ?? recommendedProducts }),
});

export const recommendationDataSourceFactory = combineFactories({
  fetchPDPRecommendation: getPDPRecommendationAPIFactory,
  fetchOldPDPRecommendation: getOldPDPRecommendationAPIFactory,
  fetchSimilarInStockProducts: fetchSimilarInStockProductsAPIFactory,
});

export const getHomeRecommendationAPIFactory = operation<[], AmericanHomeProducts>({
  method: 'get',
  url: (client) => client.getHompageRecommendationUrl(),
  query: (client) => ({
    anonId: segmentClient.userInfo.get().anonymousId,
    Device: 'Mobile',
    location: client.getAppCountry(),
  }),
  headers: async () => ({}),
  allowedStatuses,
  hasKeys: ['final_recos'],
});

export const recommendationHomepageDataSourceFactory = combineFactories({
  fetchHomepageRecommendations: getHomeRecommendationAPIFactory,
});

export const getCAHomeRecommendationAPIFactory = operation<[], CanadianHomeProducts>({
  method: 'post',
  url: (client) => client.getHompageRecommendationUrl(),
  headers: async (client) => ({ ...(await client.userRequestHeadersForReco()), ...createTimestampAuthorization() }),
  body: () => {
    const userId = runtime.getState().user.data.uid ?? '';
    const requestObj = {
      clientRequestId: userId,
      device: 'Desktop',
      groupOverride: null,
      location: null,
      modelType: 'personalized',
      optimizationGoal: 'sales',
      familyOverride: 'popular',
      placement: 'home',
      userId,
    };
    return { query: homeQuery, variables: { requestObj } };
  },
  allowedStatuses,
  hasKeys: ['data'],
});

export const recommendationCAHomepageDataSourceFactory = combineFactories({
  fetchCAHomepageRecommendations: getCAHomeRecommendationAPIFactory,
});
