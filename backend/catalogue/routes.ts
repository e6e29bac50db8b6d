import type {
  ChannelInventory,
  ProductWithSwatches,
  ScannedProduct,
  StoreInventoryList,
} from '../../src/records/product.ts';
import type { MostSearched, PopularProducts, ProductList, Suggestions } from '../../src/records/search.ts';
import { countryOf } from '../countries.ts';
import { type Call, numberParameter, Refusal, refusal } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { languageOf, translate } from '../languages/languages.ts';
import { requireAppHeaders, requireToken } from '../members/session.ts';
import type { Item, Variant } from './catalogue.ts';
import { findCategory, suggestCategoryNames } from './categories.ts';
import { parseQuery, type Query } from './query.ts';
import { priceRecord, productRecord, swatchData } from './records.ts';
import { searchProducts } from './search.ts';
import { suggestSearches } from './searchWords.ts';
import { sizeRuns } from './sizes.ts';
import { items, styles } from './styles.ts';

const notFoundRefusal = (kind: string, id: string | undefined) =>
  refusal('UnknownIdentifierError', `${kind} with code '${id}' not found!`, 404);

export function requireItem({ params, shop }: Call): Item {
  const item = shop.catalogue.findItem(params.product ?? '');
  if (!item) throw notFoundRefusal('Product', params.product);
  return item;
}

function findProducts(call: Call, query: Query): ProductList {
  const { params, query: searchParams, shop } = call;
  const category = params.category === undefined ? undefined : findCategory(params.category);
  if (params.category !== undefined && !category) throw notFoundRefusal('Category', params.category);
  return searchProducts(shop, {
    // When the shopper changes the sorting, the app sends the new one as `sort`, but the query still has the old one.
    query: { ...query, sort: searchParams.get('sort') || query.sort },
    category,
    page: Math.max(0, Math.floor(numberParameter(call, 'currentPage', 0))),
    pageSize: Math.min(100, Math.max(1, Math.floor(numberParameter(call, 'pageSize', 20)))),
    country: countryOf(params.site),
    language: languageOf(searchParams),
  });
}

function listProducts(call: Call): ProductList {
  requireAppHeaders(call);
  return findProducts(call, parseQuery(call.query.get('query') ?? ''));
}

function listSuggestions(call: Call): Suggestions {
  requireAppHeaders(call);
  return { suggestions: suggestSearches(call.query.get('term') ?? '').map((value) => ({ value })) };
}

/** The e-mail address is in the path or, in some requests, in the query. */
const emailOf = ({ params, query }: Call): string => (params.email ?? query.get('email') ?? '').toLowerCase();

function subscribe(call: Call): boolean {
  requireToken(call);
  const { params, shop } = call;
  const email = emailOf(call);
  if (!email.includes('@')) throw refusal('ValidationError', 'An e-mail address is required');
  requireItem(call);
  shop.backInStockRequests.add(`${email} ${params.product}`);
  return true;
}

function isSubscribed(call: Call): boolean {
  requireToken(call);
  return call.shop.backInStockRequests.has(`${emailOf(call)} ${call.params.product}`);
}

const typeNames: Record<string, string> = { bottom: 'Bottoms', dress: 'Dresses', top: 'Tops' };

/** The product types with the names that shoppers see: "men_bottom_vka" is "Men Bottoms". */
const productTypes = [...new Set(styles.map(({ line }) => line.productType))].flatMap((code) => {
  const line = styles.find((style) => style.line.productType === code)?.line;
  if (!line?.sizeGuide) return [];
  const name = `${line.department} ${typeNames[code.split('_')[1] ?? ''] ?? line.itemType}`;
  return { code, name, productSizeType: sizeRuns[line.sizes].type };
});

/** These routes are the same in all editions. */
export const productTypeRoutes: Routes = {
  'GET /products/productTypes': (call) => {
    requireToken(call);
    const language = languageOf(call.query);
    return productTypes.map((type) => ({ ...type, name: translate(type.name, language) }));
  },
};

export const catalogueRoutes: Routes = {
  ...productTypeRoutes,
  'GET /categories/:category/products': listProducts,
  'GET /products/suggestions': listSuggestions,
  'GET /products/getGiftCardDetail': (call) => {
    requireToken(call);
    const { query, params, shop } = call;
    const card = items.find(({ style }) => style.line.giftCard === query.get('giftCardType'));
    if (!card) throw notFoundRefusal('Gift card', query.get('giftCardType') ?? undefined);
    return productRecord(shop, card, countryOf(params.site), languageOf(query));
  },
  'GET /products/:product': (call) => {
    requireAppHeaders(call);
    return productRecord(call.shop, requireItem(call), countryOf(call.params.site), languageOf(call.query));
  },
  'GET /products/:product/swatchdata': (call) => {
    requireAppHeaders(call);
    return swatchData(call.shop, requireItem(call));
  },
  'GET /users/:user/products/:product/notify': isSubscribed,
  'PUT /users/:user/products/:product/notify/:email': subscribe,
};

/** The product service of America and Europe. */
export const productServiceRoutes: Routes = {
  'POST /products/search': listProducts,
  'GET /products/sizelist': (call) => {
    requireToken(call);
    const code = call.query.get('productTypeCode');
    const line = styles.find((style) => style.line.productType === code)?.line;
    if (!line) throw notFoundRefusal('Product type', code ?? undefined);
    const { sizes } = sizeRuns[line.sizes];
    const group = (part: 'waist' | 'length' | 'label', name: string) => ({
      code: part === 'label' ? 'size' : part,
      name,
      values: [...new Set(sizes.flatMap((size) => size[part] ?? []))],
    });
    return sizes[0]?.waist ? [group('waist', 'Waist'), group('length', 'Length')] : [group('label', 'Size')];
  },
};

/** India's app builds its own filter queries, so each filter value only has its code and not a complete query. */
const toIndianFormat = (list: ProductList): ProductList => ({
  ...list,
  facets: list.facets.map((facet) => ({
    ...facet,
    code: ['waist', 'length', 'color'].includes(facet.code) ? `c_${facet.code}` : facet.code,
    values: facet.values.map((value) => ({ ...value, query: { query: { value: value.code }, url: '' } })),
  })),
});

/**
 * In India, the reply for a product also contains its colours. Queries from India's app begin with the first filter, so
 * `getProductCategories` adds the missing text and sort as empty values.
 */
export const indianCatalogueRoutes: Routes = {
  'GET /products/suggestions': (call): Suggestions => {
    requireAppHeaders(call);
    return { suggestions: suggestCategoryNames(call.query.get('term') ?? '').map((value) => ({ value })) };
  },
  'GET /products/:product': (call): ProductWithSwatches => {
    requireToken(call);
    const item = requireItem(call);
    return {
      ...productRecord(call.shop, item, countryOf(call.params.site)),
      ...swatchData(call.shop, item),
      c_Style11: '<p>Free returns and exchanges within 60 days.</p>',
      c_Style12: `<ul><li>${item.style.line.material}</li><li>Made in India</li><li>Net quantity: 1</li></ul>`,
    };
  },
  'GET /categories/:category/getProductCategories': (call) => {
    requireToken(call);
    const { params, query } = call;
    const filterQuery = query.get('query') ?? '';
    const parsed = parseQuery(filterQuery.startsWith(':') || !filterQuery ? filterQuery : `::${filterQuery}`);
    const callWithoutCategory = { ...call, params: { site: params.site ?? '' } };
    const text = query.get('searchQuery') ?? '';
    return toIndianFormat(findProducts(params.category === 'none' ? callWithoutCategory : call, { ...parsed, text }));
  },
  'GET /users/:user/products/:product/notify/:email': isSubscribed,
  'PUT /users/:user/products/:product/notify/:email': subscribe,
};

const requestedLocale = ({ body }: Call) => ({
  country_code: String(body.country_code),
  brand: String(body.brand),
  locale: String(body.locale),
});

/** Routes of the commerce API without a country in the path. The request body has the country. */
export const trendRoutes: Routes = {
  'POST /mostsearched': (call): MostSearched => {
    requireAppHeaders(call);
    const place = requestedLocale(call);
    const language = place.locale.slice(0, 2).toLowerCase();
    const searches = ['trucker jacket', 'straight jeans', 'wide leg', 'white t-shirt', 'denim dress', 'belts'];
    return { ...place, most_searched: searches.map((text) => translate(text, language)) };
  },
  'POST /popularproducts': (call): PopularProducts => {
    requireAppHeaders(call);
    const { body, shop } = call;
    const country = countryOf(`vell${body.country_code}Site`);
    const popular = items.filter(({ style, code }) => style.rating > 4.6 && style.items[0]?.code === code).slice(0, 8);
    return {
      ...requestedLocale(call),
      popular_products: popular.map((item) => {
        const { value, currencyIso } = priceRecord(item, country);
        const image_url = `${shop.origin}/pictures/products/${item.code}-front.jpg?$grid_mobile_full$`;
        return { pc9: item.code, desc: item.style.name, image_url, price: value, currency: currencyIso };
      }),
    };
  },
};

export const backInStockRoutes: Routes = {
  'GET /users/:user/notify': (call) => {
    requireToken(call);
    const email = `${emailOf(call)} `;
    return [...call.shop.backInStockRequests]
      .filter((notice) => notice.startsWith(email))
      .map((notice) => notice.slice(email.length));
  },
};

/** The services for barcodes and stock need an API key. `src/env/local.ts` gives the same key to the app. */
function requireMicroserviceKey({ headers }: Call) {
  if (headers['x-api-key'] !== 'localmicroservices'.padEnd(40, '0')) throw new Refusal(403, { message: 'Forbidden' });
}

/** The services for barcodes and stock. They require an API key, but no access token. */
export const microserviceRoutes: Routes = {
  'GET /product-cat/v1/vell/products/:barcode': (call): ScannedProduct => {
    requireMicroserviceKey(call);
    const { barcode = '' } = call.params;
    const variant = call.shop.catalogue.findByBarcode(barcode.padStart(12, '0'));
    if (!variant) throw new Refusal(404, { message: `Could not find an approved product with upc ${barcode}` });
    return { id: variant.item.code, name: variant.item.style.name };
  },
  'GET /inventory-acc/v1/vell/channel/inventory': (call): ChannelInventory => {
    requireMicroserviceKey(call);
    const { catalogue } = call.shop;
    const requestedItems = (call.query.get('itemId') ?? '')
      .split(',')
      .flatMap((code) => catalogue.findItem(code) ?? []);
    const inventoryOf = ({ variants }: Item, stockOf: (variant: Variant) => number) =>
      variants.map((variant) => ({
        sku: variant.code,
        quantityOnStock: stockOf(variant),
        sfsAvailableToSellQuantity: 0,
      }));
    return {
      inventoryItems: requestedItems.map((item) => ({
        itemId: item.code,
        channels: [
          { channelType: 'onlineDC', inventory: inventoryOf(item, (variant) => catalogue.stockOnline(variant)) },
          { channelType: 'stores', inventory: inventoryOf(item, () => 0) },
        ],
      })),
    };
  },
  'GET /inventory-acc/v1/vell/inventory': (call): StoreInventoryList => {
    requireMicroserviceKey(call);
    const { query, shop } = call;
    const item = shop.catalogue.findItem(query.get('itemId') ?? '');
    const storeId = query.get('location') ?? '';
    return {
      inventoryItems: (item?.variants ?? [])
        .map((variant) => ({ sku: variant.code, quantityOnStock: shop.catalogue.stockInStore(variant, storeId) }))
        .filter(({ quantityOnStock }) => quantityOnStock > 0),
    };
  },
};
