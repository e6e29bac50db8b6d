import type { VellsClient } from '@/core/client';
import type { Product, SwatchData } from '@/records/product';
import type { ProductList, Suggestions } from '@/records/search';
import { operation, path } from '../operation';
import { list, type ProductListQuery } from '../product';
import type { Notice } from '../productNotices';
import { customerOf, amaHeaders as headers } from './customer';

/** What somebody typed goes apart from the facets that follow it. */
export const fetchProductListMerakApiFactory = operation<[query: ProductListQuery], ProductList>({
  ...list,
  method: 'get',
  url: (client, { categoryId = 'none' }) => client.getAmaUrl() + path`/categories/${categoryId}/getProductCategories`,
  query: (client, query) => {
    const [, searchQuery, facets] = /^([^:]*)(.*)$/s.exec(String(query.keyword ?? '')) ?? [];
    return { ...list.query(client, { ...query, keyword: facets }), searchQuery, limit: 1 };
  },
  headers,
});

export const fetchProductDetailsMerakApiFactory = operation<[product: { productId: string }], Product & SwatchData>({
  method: 'get',
  url: (client, { productId }) => client.getAmaUrl() + path`/products/${productId}`,
  headers,
  hasKeys: ['code'],
});

export const fetchSuggestedSearchMerakApiFactory = operation<[search: { keyword: string }], Suggestions>({
  method: 'get',
  url: (client) => `${client.getAmaUrl()}/products/suggestions`,
  query: (client, { keyword }) => ({ term: keyword, lang: client.getLanguageCode() }),
  headers,
  hasKeys: ['suggestions'],
});

const notice = {
  url: async (client: VellsClient, { productId, email }: Notice) =>
    client.getAmaUrl() + path`/users/${await customerOf(client)}/products/${productId}/notify/${email}/`,
  query: (client: VellsClient) => ({ lang: client.getLanguageCode() }),
  headers,
  allowedStatuses: [200],
};

export const fetchNoticeMerakApiFactory = operation<[notice: Notice], unknown>({ ...notice, method: 'get' });
export const saveNoticeMerakApiFactory = operation<[notice: Notice], unknown>({ ...notice, method: 'put' });
