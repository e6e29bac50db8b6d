import { baseStoreRoutes, indianBaseStoreRoutes } from './baseStores/routes.ts';
import {
  backInStockRoutes,
  catalogueRoutes,
  indianCatalogueRoutes,
  microserviceRoutes,
  productServiceRoutes,
  productTypeRoutes,
  trendRoutes,
} from './catalogue/routes.ts';
import { storeLocatorRoutes, storeStockRoutes } from './catalogue/storeStock.ts';
import { contentRoutes } from './content/routes.ts';
import { europeanMounts } from './europe/routes.ts';
import type { Mount } from './http/router.ts';
import { indianMounts } from './india/routes.ts';
import { consumerRoutes } from './members/consumer.ts';
import { pictureRoutes } from './pictures/routes.ts';
import {
  genericRecommendationRoutes,
  indianRecommendationRoutes,
  recommendationSiteRoutes,
} from './recommendations/routes.ts';
import { productReviewRoutes, reviewRoutes } from './reviews/routes.ts';
import { shopperMounts } from './shopperRoutes.ts';
import { indianDeliveryRoutes, loyaltyStoreRoutes, pickupRoutes, storeRoutes } from './stores/routes.ts';
import { webSiteMounts } from './webSites.ts';

const commercePath = '/vma/commerce/v1';
const indianMobilePath = '/omni-ecom-mobile-exp-api/v1/:site';

/** The routes of all editions. `src/env/local.ts` tells the app which addresses to use. */
export const mounts: Mount[] = [
  ...shopperMounts,
  ...europeanMounts,
  ...indianMounts,
  { basePath: commercePath, routes: { ...trendRoutes, ...loyaltyStoreRoutes } },
  { basePath: '/omni-ecom-cnsmr-exp-api/v1', routes: trendRoutes },
  { basePath: '/omni-ecom-cnsmr-exp-api/v1/:site', routes: { ...productTypeRoutes, ...productReviewRoutes } },
  {
    basePath: `${commercePath}/:site`,
    routes: { ...baseStoreRoutes, ...catalogueRoutes, ...productReviewRoutes, ...storeRoutes, ...storeStockRoutes },
  },
  { basePath: '/rest/v2/:site', routes: { ...backInStockRoutes, ...pickupRoutes } },
  { basePath: '/mule/vma/product/v1/:site', routes: productServiceRoutes },
  { basePath: '/mule/vma/store-locator/v2/:site', routes: storeLocatorRoutes },
  { basePath: '/mule/nextgen/recommendations/v1', routes: genericRecommendationRoutes },
  { basePath: '/mule/vma/cms/v1/vell-zoz/online-live', routes: contentRoutes },
  { basePath: '/api', routes: microserviceRoutes },
  { basePath: '/pictures', routes: pictureRoutes },
  { basePath: indianMobilePath, routes: { ...indianBaseStoreRoutes, ...indianCatalogueRoutes } },
  { basePath: '/omni-ecom-address-exp-api/v1/:site', routes: indianDeliveryRoutes },
  { basePath: '/omni-ecom-product-exp-api/v1/:site', routes: indianRecommendationRoutes },
  // India's app uses two addresses: the first for its own content, and the second for the landing pages that all
  // editions share.
  { site: 'cms', basePath: '/mule/vma/cms/v2/vell-vma-ama/online-live', routes: contentRoutes },
  { site: 'cms', basePath: '/mule/vma/cms/v1/vell-zoz/online-live', routes: contentRoutes },
  { site: 'cms', basePath: '/mule/vma/consumer/v1/:site', routes: consumerRoutes },
  { site: 'recommendations', routes: recommendationSiteRoutes },
  { site: 'reviews', routes: reviewRoutes },
  ...webSiteMounts,
];
