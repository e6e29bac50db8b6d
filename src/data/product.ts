import type { VellsClient } from '@/core/client';
import type { CancelToken } from '@/platform/http';
import type { Product, ProductReviews, ProductType, ScannedProduct, SwatchData } from '@/records/product';
import type { MostSearched, PopularProducts, ProductList, Suggestions } from '@/records/search';
import {
  fetchAllProductInStockApiFactory,
  fetchProductInStockNotificationApiFactory,
  saveProductInStockNotificationApiFactory,
} from './backInStock';
import { GLOBAL } from './global';
import { getApiKeyHeader } from './inventory';
import { combineFactories, operation, path, publicHeaders, userHeaders, withErrorHandler } from './operation';

export type ProductListQuery = {
  categoryId?: string;
  /** Typed text, or a complete search with facets: "shirt:relevance:color:Blue". */
  keyword?: string | number;
  /** Empty for the default sort order. */
  sortBy?: string;
  /** The first page is 0. */
  currentPage?: number;
  requestCancelToken?: CancelToken;
};

const listQuery = (client: VellsClient, { keyword = '', sortBy, currentPage }: ProductListQuery) => ({
  query: String(keyword) || undefined,
  sort: sortBy,
  currentPage,
  ...GLOBAL.PLP.defaultQueryParams,
  lang: client.getLanguageCode(),
});

/** The shop's search marks the searched words in a name with HTML: "<em class="found">Slim</em> Jeans &amp; Belt". */
const removeMarks = (name: string) => name.replace(/<\/?[a-z][^<>]*>/gi, '').replaceAll('&amp;', '&');

/** Made-to-order products cannot be bought in the app, so product lists leave them out. */
const readProductList = (list: ProductList): ProductList => ({
  ...list,
  products: list.products
    .filter(({ customizable }) => !customizable)
    .map((product) => ({ ...product, name: product.name && removeMarks(product.name) })),
  facets: list.facets.map((facet) => ({ ...facet, values: facet.values ?? [] })),
});

export const productListRequest = {
  query: listQuery,
  headers: publicHeaders,
  cancelToken: (_client: VellsClient, { requestCancelToken }: ProductListQuery) => requestCancelToken,
  // Lists are merged into the stored ones, so a missing list would leave the old filters on the screen.
  lists: ['products' as const, 'facets' as const, 'sorts' as const, 'breadcrumbs' as const],
  read: readProductList,
};

const fetchCategory = operation<[query: ProductListQuery], ProductList>({
  ...productListRequest,
  method: 'get',
  url: (client, { categoryId = '' }) => client.getHybrisUrl() + path`/categories/${categoryId}/products`,
});

const searchProducts = operation<[query: ProductListQuery], ProductList>({
  ...productListRequest,
  method: 'post',
  url: (client) => `${client.getProductUrl()}/products/search`,
});

const fetchProductListApiFactory = (client: VellsClient) => {
  const fromCategory = fetchCategory(client);
  const search = searchProducts(client);
  return async (query: ProductListQuery): Promise<Pick<ProductList, 'products'> & Partial<ProductList>> => {
    if (query.categoryId) return fromCategory(query);
    return String(query.keyword ?? '').trim() ? search(query) : { products: [] };
  };
};

type ProductId = { productId: string };

/** The first nine characters of a size's code are the code of its colour. */
const getColourCode = (productId: string) => productId.slice(0, 9);

const detailsQuery = (client: VellsClient) => ({ fields: 'FULL', lang: client.getLanguageCode() });

type VariantFields = Pick<Product, 'variantOptions' | 'variantSize' | 'variantWaist' | 'variantLength'>;

/** Drops variants without a code, which can be neither shown nor bought, and converts numeric sizes to strings. */
export const normaliseVariants = <Found extends VariantFields>(product: Found): Found => ({
  ...product,
  variantSize: product.variantSize?.map(String),
  variantWaist: product.variantWaist?.map(String),
  variantLength: product.variantLength?.map(String),
  variantOptions: (product.variantOptions ?? []).filter(({ code }) => code),
});

const fetchProduct = operation<[product: ProductId], Product>({
  method: 'get',
  url: (client, { productId }) => client.getHybrisUrl() + path`/products/${productId}`,
  query: detailsQuery,
  headers: publicHeaders,
  hasKeys: ['code'],
  read: normaliseVariants,
});

const fetchSwatches = operation<[product: ProductId], SwatchData>({
  method: 'get',
  url: (client, { productId }) => client.getHybrisUrl() + path`/products/${getColourCode(productId)}/swatchdata`,
  query: detailsQuery,
  headers: publicHeaders,
  lists: ['swatches'],
});

const fetchProductDetailsApiFactory = (client: VellsClient) =>
  withErrorHandler(async (id: ProductId): Promise<Product & SwatchData> => {
    const [product, swatches] = await Promise.all([fetchProduct(client)(id), fetchSwatches(client)(id)]);
    return { ...product, ...swatches, promotionalBadge: product.promotionalBadge };
  }, client);

/** `starsCount` holds the number of reviews per rating, from one star to five. */
export type CountedReviews = ProductReviews & { fitRating: number; starsCount: number[] };

export const fetchProductReviewsApiFactory = operation<[product: ProductId], ProductReviews, CountedReviews>({
  method: 'get',
  url: (client, { productId }) => client.getHybrisUrl() + path`/products/${getColourCode(productId)}/reviews`,
  query: () => ({ fields: 'FULL' }),
  headers: publicHeaders,
  lists: ['reviews'],
  read: (reply) => ({
    ...reply,
    fitRating: 0,
    starsCount: [1, 2, 3, 4, 5].map((stars) => reply.reviews.filter(({ rating }) => rating === stars).length),
  }),
});

export const fetchProductTypesApiFactory = operation<[], ProductType[]>({
  method: 'get',
  expects: 'list',
  url: (client) => `${client.getHybrisUrl()}/products/productTypes`,
  query: (client) => ({ lang: client.getLanguageCode() }),
  headers: userHeaders,
  allowedStatuses: [200],
});

type CancelOptions = { requestCancelToken?: CancelToken };

const trendRequest = {
  method: 'post' as const,
  headers: publicHeaders,
  body: (client: VellsClient) => ({
    country_code: client.getAppCountry(),
    brand: 'vell',
    locale: client.getLanguageCode(),
  }),
  cancelToken: (_client: VellsClient, { requestCancelToken }: CancelOptions = {}) => requestCancelToken,
};

type TrendScope = { countryCode: string; brand: string; locale: string };
const toTrendScope = ({ country_code, brand, locale }: Omit<MostSearched, 'most_searched'>): TrendScope => ({
  countryCode: country_code,
  brand,
  locale,
});

export type TopSearches = TrendScope & { mostSearched: string[] };

export const fetchTopSearchesApiFactory = operation<[options?: CancelOptions], MostSearched, TopSearches>({
  ...trendRequest,
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/mostsearched`,
  hasKeys: ['most_searched'],
  read: (reply) => ({ ...toTrendScope(reply), mostSearched: reply.most_searched || [] }),
});

export type PopularProduct = {
  productId: string;
  description: string;
  imageURL: string;
  price: number;
  currencyCode: string;
};

export const fetchPopularProductsApiFactory = operation<
  [options?: CancelOptions],
  PopularProducts,
  TrendScope & { popularProducts: PopularProduct[] }
>({
  ...trendRequest,
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/popularproducts`,
  hasKeys: ['popular_products'],
  read: (reply) => ({
    ...toTrendScope(reply),
    popularProducts: reply.popular_products.map(({ pc9, desc, image_url, price, currency }) => ({
      productId: pc9 || '',
      description: desc || '',
      imageURL: image_url || '',
      price: price || 0,
      currencyCode: currency || 'USD',
    })),
  }),
});

export const fetchSuggestedSearchApiFactory = operation<[search: { keyword: string }], Suggestions>({
  method: 'get',
  url: (client) => `${client.getHybrisUrl()}/products/suggestions`,
  query: (client, { keyword }) => ({ term: keyword, lang: client.getLanguageCode() }),
  headers: publicHeaders,
  lists: ['suggestions'],
});

/** Some sources give American barcodes in the European format. This removes the leading zero. */
const normaliseBarcode = (code: string) => (/^0.{12}$/.test(code) ? code.slice(1) : code);

/** Resolves to an empty record if the catalogue does not contain the barcode. */
export const fetchProductByUPCApiFactory = operation<[scan: { upcCode: string }], Partial<ScannedProduct>>({
  method: 'get',
  url: (client, { upcCode }) => client.getBarCodeScanUrl() + path`/${normaliseBarcode(upcCode)}`,
  query: (client) => ({
    country: client.getAppCountry(),
    locale: client.getLanguageCode(true),
    expand: false,
    itemType: 'upc',
  }),
  headers: async (client) => ({ ...(await publicHeaders(client)), ...getApiKeyHeader() }),
  hasKeys: ['id'],
  recover: (refusal) =>
    String((refusal as { message?: unknown } | undefined)?.message).includes('Could not find an approved product with')
      ? {}
      : undefined,
});

export const productDataSourceFactory = combineFactories({
  fetchProductList: fetchProductListApiFactory,
  fetchProductDetails: fetchProductDetailsApiFactory,
  fetchProductReviews: fetchProductReviewsApiFactory,
  fetchProductTypes: fetchProductTypesApiFactory,
  fetchTopSearches: fetchTopSearchesApiFactory,
  fetchSuggestedSearch: fetchSuggestedSearchApiFactory,
  fetchPopularProducts: fetchPopularProductsApiFactory,
  fetchProductInStockNotification: fetchProductInStockNotificationApiFactory,
  fetchAllProductInStock: fetchAllProductInStockApiFactory,
  saveProductInStockNotification: saveProductInStockNotificationApiFactory,
  fetchProductByUPC: fetchProductByUPCApiFactory,
});
