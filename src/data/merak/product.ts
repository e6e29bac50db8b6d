import { parseLetterSizes } from '@/commerce/sizes';
import type { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import type { Product, SwatchData } from '@/records/product';
import type { IndianRecommendations } from '@/records/recommendation';
import type { ProductList, Suggestions } from '@/records/search';
import type { BackInStockRequest } from '../backInStock';
import { operation, path } from '../operation';
import { normaliseVariants, type ProductListQuery, productListRequest } from '../product';
import { getShopperId, amaHeaders as headers } from './customer';
import { toSharedListFormat } from './listFormat';

const listPageRequest = {
  ...productListRequest,
  method: 'get' as const,
  url: (client: VellsClient, { categoryId }: ProductListQuery) =>
    client.getAmaUrl() + path`/categories/${categoryId || 'none'}/getProductCategories`,
  /** The search text and the facets after it ("color:Blue") are separate parameters. */
  query: (client: VellsClient, query: ProductListQuery) => {
    const [, searchQuery, facets] = /^([^:]*)(?:::)?(.*)$/s.exec(String(query.keyword ?? '')) ?? [];
    return {
      ...productListRequest.query(client, { ...query, keyword: facets }),
      lang: undefined,
      searchQuery,
      limit: 1,
    };
  },
  headers,
};

const prefetchPage = operation<[query: ProductListQuery], ProductList>({
  ...listPageRequest,
  reloginOnUnauthorized: false,
});

/**
 * Prefetches two later pages after every second page, because the services are slow for pages that they have not served
 * recently.
 */
function prefetchPages(client: VellsClient, query: ProductListQuery, totalPages = 0) {
  const { currentPage = 0 } = query;
  if (currentPage % 2) return;
  for (const next of [currentPage + 3, currentPage + 4])
    if (next < totalPages)
      prefetchPage(client)({ ...query, requestCancelToken: undefined, currentPage: next }).catch(() => {});
}

export const fetchProductListMerakApiFactory = operation<[query: ProductListQuery], ProductList>({
  ...listPageRequest,
  read: (reply, client, query) => {
    prefetchPages(client, query, reply.pagination?.totalPages);
    const { c_alphaSizeArray } = runtime.getState().baseStore.data.sitePreferencesforAMAmarket ?? {};
    return toSharedListFormat(
      productListRequest.read(reply),
      String(query.keyword ?? ''),
      parseLetterSizes(c_alphaSizeArray),
    );
  },
});

export const fetchProductDetailsMerakApiFactory = operation<[product: { productId: string }], Product & SwatchData>({
  method: 'get',
  url: (client, { productId }) => client.getAmaUrl() + path`/products/${productId}`,
  headers,
  hasKeys: ['code'],
  read: normaliseVariants,
});

export const fetchSuggestedSearchMerakApiFactory = operation<[search: { keyword: string }], Suggestions>({
  method: 'get',
  url: (client) => `${client.getAmaUrl()}/products/suggestions`,
  query: (client, { keyword }) => ({ term: keyword, lang: client.getLanguageCode() }),
  headers,
  lists: ['suggestions'],
});

export const fetchPDPRecommendationMerakApiFactory = operation<[product: { productId: string }], IndianRecommendations>(
  {
    method: 'post',
    url: ({ apiConfig, getBaseSiteID }) =>
      `${apiConfig.amaApiRecommendationBaseUrl}${path`/${getBaseSiteID()}`}/recommendations/Product-to-Product-IN`,
    headers,
    body: (_client, { productId }) => ({ products: [{ id: productId }] }),
    allowedStatuses: [200],
    lists: ['recs'],
  },
);

const backInStockRequest = {
  url: async (client: VellsClient, { productId, email }: BackInStockRequest) =>
    client.getAmaUrl() + path`/users/${await getShopperId(client)}/products/${productId}/notify/${email}/`,
  query: (client: VellsClient) => ({ lang: client.getLanguageCode() }),
  headers,
  allowedStatuses: [200],
  expects: 'anything' as const,
};

export const fetchProductInStockNotificationMerakApiFactory = operation<[notice: BackInStockRequest], unknown>({
  ...backInStockRequest,
  method: 'get',
});
export const saveProductInStockNotificationMerakApiFactory = operation<[notice: BackInStockRequest], unknown>({
  ...backInStockRequest,
  method: 'put',
  recoverLostAnswer: (client, request) => fetchProductInStockNotificationMerakApiFactory(client)(request),
});
