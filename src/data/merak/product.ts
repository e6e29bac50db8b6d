import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import type { Suggestions } from '@/records/search';
import { operation, path } from '../operation';
import type { Notice } from '../productNotices';

const headers = (client: VellsClient) => client.userAmaRequestHeaders();

export const fetchSuggestedSearchMerakApiFactory = operation<[search: { keyword: string }], Suggestions>({
  method: 'get',
  url: (client) => `${client.getAmaUrl()}/products/suggestions`,
  query: (client, { keyword }) => ({ term: keyword, lang: client.getLanguageCode() }),
  headers,
  hasKeys: ['suggestions'],
});

const notice = {
  url: async (client: VellsClient, { productId, email }: Notice) => {
    const customerId = (await credentialStore.getCustomerId()) ?? '';
    return client.getAmaUrl() + path`/users/${customerId}/products/${productId}/notify/${email}/`;
  },
  query: (client: VellsClient) => ({ lang: client.getLanguageCode() }),
  headers,
  allowedStatuses: [200],
};

export const fetchNoticeMerakApiFactory = operation<[notice: Notice], unknown>({ ...notice, method: 'get' });
export const saveNoticeMerakApiFactory = operation<[notice: Notice], unknown>({ ...notice, method: 'put' });
