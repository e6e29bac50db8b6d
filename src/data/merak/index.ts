import { VellsClient } from '@/core/client';
import { vkaDataSourceFactory } from '../vka';
import { miscMerakDataSourceFactory } from './misc';
import {
  fetchNoticeMerakApiFactory,
  fetchProductDetailsMerakApiFactory,
  fetchProductListMerakApiFactory,
  fetchSuggestedSearchMerakApiFactory,
  saveNoticeMerakApiFactory,
} from './product';

/** What India's edition does not do in its own way it has from America. */
export function merakDataSourceFactory() {
  const client = VellsClient.getInstance();
  const americas = vkaDataSourceFactory();
  return {
    ...americas,
    misc: miscMerakDataSourceFactory(client),
    product: {
      ...americas.product,
      fetchProductList: fetchProductListMerakApiFactory(client),
      fetchProductDetails: fetchProductDetailsMerakApiFactory(client),
      fetchSuggestedSearch: fetchSuggestedSearchMerakApiFactory(client),
      fetchProductInStockNotification: fetchNoticeMerakApiFactory(client),
      saveProductInStockNotification: saveNoticeMerakApiFactory(client),
    },
  };
}

export type MerakDataSource = ReturnType<typeof merakDataSourceFactory>;
