import { segmentClient } from '@/core/analytics';
import type { EuropeanHomeProducts } from '@/records/recommendation';
import { combineFactories, operation, userHeaders } from '../operation';
import { createTimestampAuthorization } from '../recommendations';

const fetchHomepageRecommendationsFactory = operation<[], EuropeanHomeProducts>({
  method: 'post',
  url: (client) => client.getHompageRecommendationUrl(),
  headers: async (client) => ({ ...(await userHeaders(client)), ...createTimestampAuthorization() }),
  body: (client) => ({
    anonId: segmentClient.userInfo.get().anonymousId,
    locale: `${client.getUserLanguage()}_${client.getAppCountry()}`,
    country: client.getAppCountry(),
    brand: 'VELL',
    model_sim: 'VKE-RECOS-PDP_SIMILAR-V1',
    model_personalized: 'VKE-RECOS-PERSONALIZED_HOMEPAGE-V1',
    model_generic: 'VKE-RECOS-GENERIC_HOMEPAGE-V1',
  }),
  allowedStatuses: [200, 206],
});

export const recommendationVKEDataSourceFactory = combineFactories({
  fetchHomepageRecommendations: fetchHomepageRecommendationsFactory,
});
