import { findSavedSizeForThisCategory } from '@/commerce/sizes';
import type { VellsClient } from '@/core/client';
import type { SavedSize } from '@/records/user';
import { combineFactories, operation, path, userHeaders } from './operation';
import { fetchUserApiFactory } from './user';

export type SizeOptions = { code: 'waist' | 'length' | 'size'; name: string; values: string[] };

export const fetchSizesApiFactory = operation<[productTypeCode: string], SizeOptions[]>({
  method: 'get',
  expects: 'list',
  url: (client) => `${client.getProductUrl()}/products/sizelist`,
  query: (client, productTypeCode) => ({ productTypeCode, lang: client.getLanguageCode() }),
  headers: userHeaders,
  allowedStatuses: [200],
});

const fetchSavedSize = async (client: VellsClient, code: string) =>
  findSavedSizeForThisCategory((await fetchUserApiFactory(client)()).savedSizes, code);

/** `code` is the code of the product type. */
export type MySize = { code: string } & Omit<SavedSize, 'productType'>;

export const saveSizeApiFactory = operation<[mySize: MySize], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => `${client.getMySizeUserBaseUrl()}/savedsize`,
  headers: userHeaders,
  body: (_client, { code, waist, length, size }) => ({ productType: { code }, waist, length, size }),
  recoverLostAnswer: async (client, newSize) => {
    const saved = await fetchSavedSize(client, newSize.code);
    return (['waist', 'length', 'size'] as const).every((part) => (saved?.[part] || '') === (newSize[part] || ''));
  },
  allowedStatuses: [200],
});

export const deleteSizeApiFactory = operation<[mySize: Pick<MySize, 'code'>], unknown>({
  method: 'delete',
  expects: 'anything',
  url: (client, { code }) => client.getMySizeUserBaseUrl() + path`/savedsize/${code}`,
  headers: userHeaders,
  body: () => ({}),
  recoverLostAnswer: async (client, { code }) => !(await fetchSavedSize(client, code)),
  allowedStatuses: [200],
});

export const MySizeDataSourceFactory = combineFactories({
  fetchSizes: fetchSizesApiFactory,
  saveSize: saveSizeApiFactory,
  deleteSize: deleteSizeApiFactory,
});
