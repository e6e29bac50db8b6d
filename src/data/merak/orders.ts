import { formatLocale } from '@/core/language';
import type { PurchaseDetails, PurchaseList, PurchasePages } from '@/records/india';
import { GLOBAL } from '../global';
import { operation, path } from '../operation';
import type { PromoCarousel } from '../promotions';
import { amaHeaders, memberUrl } from './customer';

export type PurchaseQuery = {
  currentPage: number;
  /**
   * The keys of the first and the last order on the requested page. They come from the `pagination` of the first reply,
   * so the request for the first page does not have them.
   */
  FromOrderHeaderKey?: string;
  ToOrderHeaderKey?: string;
  pagination?: PurchasePages;
};

const { pageSize } = GLOBAL.orderHistory.defaultQueryParams;

export const fetchPurchaseHistoryApiFactory = operation<[query?: PurchaseQuery, email?: string], PurchaseList>({
  method: 'get',
  url: (client, _query, email = '') => `${client.getPurchaseHistoryUrl()}${path`/users/${email}`}/ordersProductData`,
  query: (_client, query, email = '') => ({
    currentPage: query?.currentPage,
    pageSize,
    MaximumRecords: pageSize,
    desc: 'Y',
    name: 'OrderHeaderKey',
    CustomerPhoneNo: '',
    CustomerEMailID: email,
    FromOrderHeaderKey: query?.FromOrderHeaderKey,
    ToOrderHeaderKey: query?.ToOrderHeaderKey,
    allImages: false,
  }),
  headers: amaHeaders,
  allowedStatuses: [200],
  lists: ['orders'],
});

export const fetchPurchaseDetailsApiFactory = operation<
  [order: { email: string; orderNumber: string; phoneNumber: string }],
  PurchaseDetails
>({
  method: 'post',
  url: (client, { email }) => `${client.getVellUrl()}${path`/users/${email}`}/orderDetailsProductData`,
  headers: amaHeaders,
  body: (_client, order) => order,
  allowedStatuses: [200],
});

/** Selects enabled promotions, with their campaigns. */
const enabledPromotionsQuery = {
  query: { bool_query: { must: [{ term_query: { fields: ['enabled'], operator: 'is', values: [true] } }] } },
  expand: ['promotion', 'campaign'],
  select: '(**)',
  count: 20,
};

export const promoCarouselMerakApiFactory = operation<[], PromoCarousel>({
  method: 'post',
  url: async (client) => `${await memberUrl(client)}/getPromoIdCarousel`,
  query: (client) => ({ locale: formatLocale(client.getLanguageCode()) }),
  headers: amaHeaders,
  body: () => enabledPromotionsQuery,
  lists: ['promotions'],
});
