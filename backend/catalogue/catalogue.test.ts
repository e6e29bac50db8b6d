import type { Product, ProductWithSwatches, ScannedProduct, SwatchData } from '../../src/records/product.ts';
import type { MostSearched, ProductList, Suggestions } from '../../src/records/search.ts';
import { appClient } from '../members/session.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { Phone } from '../testing.ts';
import { Catalogue, priceOf } from './catalogue.ts';
import { items, styles } from './styles.ts';

let backEnd: BackEnd;
let phone: Phone;
beforeAll(async () => {
  backEnd = await startBackEnd();
  phone = await new Phone(backEnd).becomeGuest();
});
afterAll(() => backEnd.close());

const sitePath = '/vma/commerce/v1/vellUSSite';
const defaultQuery = { currentPage: '0', pageSize: '8', fields: 'FULL', enableGrouping: 'true', lang: 'en_US' };

const listProducts = async (category: string, query: Record<string, string> = {}): Promise<ProductList> =>
  (
    await phone.sendRequest<ProductList>('GET', `${sitePath}/categories/${category}/products`, {
      query: { ...defaultQuery, ...query },
    })
  ).body;

const searchProducts = async (query: string, country = 'US'): Promise<ProductList> =>
  (
    await phone.sendRequest<ProductList>('POST', `/mule/vma/product/v1/vell${country}Site/products/search`, {
      query: { ...defaultQuery, query },
    })
  ).body;

const readProduct = async (code: string): Promise<Product> =>
  (await phone.sendRequest<Product>('GET', `${sitePath}/products/${code}`)).body;

const findStyle = (name: string) => styles.find((style) => style.name === name) ?? fail(`There is no ${name}`);

test('the shop has at least 300 styles, and no code occurs twice', () => {
  expect(styles.length).toBeGreaterThanOrEqual(300);
  const variants = items.flatMap((item) => item.variants);
  for (const codes of [
    items.map(({ code }) => code),
    variants.map(({ code }) => code),
    variants.map(({ upc }) => upc),
  ]) {
    expect(new Set(codes).size).toBe(codes.length);
  }
});

test('the pages of a product list have no gaps or repetitions, and the page after the last one is empty', async () => {
  const first = await listProducts('men_jackets');
  const { totalPages, totalResults } = first.pagination;
  const pages = await Promise.all(
    Array.from({ length: totalPages }, (_, page) => listProducts('men_jackets', { currentPage: String(page) })),
  );
  const codes = pages.flatMap(({ products }) => products.map(({ code }) => code.slice(0, 5)));
  expect(new Set(codes).size).toBe(totalResults);
  expect(codes).toHaveLength(totalResults);
  expect(await listProducts('men_jackets', { currentPage: String(totalPages) })).not.toHaveProperty('products');
});

test('a filter finds as many products as its count says, and removing it restores the list', async () => {
  const all = await listProducts('men_jeans');
  const value = all.facets.find(({ code }) => code === 'color')?.values[0];
  const filtered = await listProducts('men_jeans', { query: value?.query.query.value ?? '' });
  expect(filtered.pagination.totalResults).toBe(value?.count);
  expect(filtered.products.every(({ colorGroup }) => colorGroup === value?.name)).toBe(true);
  expect(filtered.breadcrumbs).toMatchObject([{ facetCode: 'color', facetValueCode: value?.name }]);

  const selected = filtered.facets
    .find(({ code }) => code === 'color')
    ?.values.find((facetValue) => facetValue.selected);
  const again = await listProducts('men_jeans', { query: selected?.query.query.value ?? '' });
  expect(again.pagination.totalResults).toBe(all.pagination.totalResults);
});

test('the sort parameter overrides the sort in the query', async () => {
  const { products, sorts } = await listProducts('women_jeans', { query: ':price-desc', sort: 'price-asc' });
  const prices = products.map(({ price }) => price.value);
  expect(prices).toEqual(prices.toSorted((a, b) => a - b));
  expect(sorts.find(({ selected }) => selected)?.code).toBe('price-asc');
});

test('a store filter only shows products that the store has in stock', async () => {
  const { products } = await listProducts('men_shoes', { query: ':relevance:instockStores:1101' });
  const catalogue = new Catalogue();
  expect(products.length).toBeGreaterThan(0);
  for (const { code } of products) {
    const item = items.find((candidate) => candidate.code === code);
    expect(item && catalogue.storesWith(item)).toContainEqual(expect.objectContaining({ storeId: '1101' }));
  }
});

test.each([
  ['black jeans for men', ({ department, itemType }: Product) => department === 'Men' && itemType === 'Jeans'],
  ['womens dresses', ({ department, itemType }: Product) => department === 'Women' && itemType === 'Dresses'],
  ['women’s dresses', ({ department, itemType }: Product) => department === 'Women' && itemType === 'Dresses'],
  ['jac', ({ itemType }: Product) => itemType === 'Jackets'],
  ['truker jakcet', ({ itemType }: Product) => itemType === 'Jackets'],
  ['Chemises bleues pour homme', ({ department, itemType }: Product) => department === 'Men' && itemType === 'Shirts'],
  ['weiße Hemden', ({ itemType }: Product) => itemType === 'Shirts'],
  ['manteau', ({ itemType }: Product) => itemType === 'Jackets'],
])('searching "%s" finds only matching products', async (text, isMatch) => {
  const { products } = await searchProducts(text);
  expect(products.length).toBeGreaterThan(0);
  const details = await Promise.all(products.map(({ code }) => readProduct(code)));
  expect(details.every(isMatch)).toBe(true);
});

test('a search marks the searched words in the names of products, and a category does not', async () => {
  const [found] = (await searchProducts('trucker jackets')).products;
  const mark = (word: string) => `<em class="search-results-highlight">${word}</em>`;
  expect(found?.name).toContain(`${mark('Trucker')} ${mark('Jacket')}`);
  expect((await listProducts('men_jackets')).products.map(({ name }) => name).join()).not.toContain('<');
});

test.each(['en_US', 'fr_CA', 'de_DE'])('every popular search in %s finds a product', async (locale) => {
  const body = { country_code: locale.slice(3), brand: 'vell', locale };
  const { most_searched } = (await phone.sendRequest<MostSearched>('POST', '/vma/commerce/v1/mostsearched', { body }))
    .body;
  for (const text of most_searched) expect([text, (await searchProducts(text)).products.length]).not.toEqual([text, 0]);
});

test('a search for nonsense finds nothing, and a search for gift cards opens the gift card page', async () => {
  expect((await searchProducts('xqzzk')).pagination.totalResults).toBe(0);
  for (const text of ['gift card', 'Carte-cadeau', 'Geschenkkarten'])
    expect((await searchProducts(text)).keywordRedirectUrl).toBe('/giftcard');
});

test('a search finds gift cards only in countries where the app sells them', async () => {
  const counts = ['US', 'GB'].map(async (country) => (await searchProducts('gift', country)).pagination.totalResults);
  expect(await Promise.all(counts)).toEqual([2, 0]);
});

test('a half-typed word gets suggestions, even if it is misspelt', async () => {
  for (const term of ['truck', 'truker']) {
    const { body } = await phone.sendRequest<Suggestions>('GET', `${sitePath}/products/suggestions`, {
      query: { term },
    });
    expect(body.suggestions[0]?.value).toContain('trucker');
  }
});

test('a product lists its sizes and its colours', async () => {
  const style = findStyle('Foundry Straight Jeans');
  const [item] = style.items;
  const product = await readProduct(`${item?.code}03230`);
  expect(product).toMatchObject({
    code: item?.code,
    productType: { productSizeType: 'TWO_DIMENTIONAL' },
    variantWaist: expect.arrayContaining(['32']),
    variantLength: ['30', '32', '34'],
  });
  expect(product.variantOptions.find(({ code }) => code === `${item?.code}03230`)?.displaySizeDescription).toBe(
    '32W X 30L',
  );

  const { body } = await phone.sendRequest<SwatchData>('GET', `${sitePath}/products/${item?.code}/swatchdata`);
  expect(body.swatches.map(({ code }) => code)).toEqual(style.items.map(({ code }) => code));
});

test.each([
  ['Foundry Straight Selvedge Jeans', { preOrder: true, purchasable: true }, { stockLevel: 0, asnQty: 60 }],
  [
    'Depot Loose Heritage Jeans',
    { soldOutForever: true, purchasable: false },
    { stockLevel: 0, stockLevelStatus: 'outOfStock' },
  ],
  ['Relaxed Workwear Hoodie', { comingSoon: true, purchasable: false }, { stockLevel: 0 }],
])('%s has the right stock and sale state', async (name, state, stock) => {
  const product = await readProduct(findStyle(name).items[0]?.code ?? '');
  expect(product).toMatchObject(state);
  for (const option of product.variantOptions) expect(option.stock).toMatchObject(stock);
});

test('a size is unavailable once it is sold out, and available again after a cancellation', () => {
  const catalogue = new Catalogue();
  const variant = items.flatMap(({ variants }) => variants).find((candidate) => catalogue.stockOnline(candidate) === 1);
  if (!variant) throw new Error('Nothing is nearly sold out');
  expect(catalogue.availableVariants(variant.item)).toContain(variant);
  catalogue.takeStock(variant, 1);
  expect(catalogue.stockOnline(variant)).toBe(0);
  expect(catalogue.availableVariants(variant.item)).not.toContain(variant);
  catalogue.takeStock(variant, -1);
  expect(catalogue.availableVariants(variant.item)).toContain(variant);
  expect(new Catalogue().stockOnline(variant)).toBe(1);
});

test('prices are whole numbers in the smallest unit of the currency', () => {
  for (const item of items) {
    for (const country of ['US', 'CA', 'GB', 'SE', 'IN'] as const) {
      const { regular, now } = priceOf(item, country);
      expect(Number.isInteger(regular) && Number.isInteger(now) && now > 0 && now <= regular).toBe(true);
    }
  }
});

test('a barcode finds its product, but only with the API key', async () => {
  const [variant] = findStyle('Foundry Straight Jeans').items[0]?.variants ?? [];
  const scan = (code: string, key: string) =>
    phone.sendRequest<ScannedProduct & { message: string }>('GET', `/api/product-cat/v1/vell/products/${code}`, {
      headers: { 'x-api-key': key },
    });
  const key = 'localmicroservices'.padEnd(40, '0');
  expect((await scan(variant?.upc ?? '', key)).body.id).toBe(variant?.item.code);
  expect((await scan('123', key)).body.message).toContain('Could not find an approved product with');
  expect((await scan(variant?.upc ?? '', 'guessed')).status).toBe(403);
});

test('India’s app gets lists and products in its own format', async () => {
  const indian = { headers: { ...appClient, baseSiteId: 'VellIN' } };
  const mobile = '/omni-ecom-mobile-exp-api/v1/VellIN';
  const { body } = await phone.sendRequest<ProductList>('GET', `${mobile}/categories/none/getProductCategories`, {
    ...indian,
    query: { currentPage: '0', pageSize: '8', query: 'waist:32', searchQuery: 'jeans' },
  });
  const [first] = body.products;
  expect(first).toMatchObject({ name: expect.stringContaining('Jeans'), price: { currencyIso: 'INR' } });
  const product = await phone.sendRequest<ProductWithSwatches>('GET', `${mobile}/products/${first?.code}`, indian);
  expect(product.body.swatchAvailabilities[0]).toMatchObject({ code: first?.code });
  expect(product.body.swatchAvailabilities[0]?.variantsAvailability).toContainEqual(
    expect.objectContaining({ waist: '32' }),
  );
});

test('a request for a back-in-stock e-mail is only stored for its own e-mail address', async () => {
  const path = `/products/${items[0]?.variants[0]?.code}/notify`;
  expect((await phone.sendToShop('PUT', `${path}/ada@example.com/`)).body).toBe(true);
  expect((await phone.sendToShop('GET', path, { query: { email: 'Ada@example.com' } })).body).toBe(true);
  expect((await phone.sendToShop('GET', path, { query: { email: 'bob@example.com' } })).body).toBe(false);
  const { body } = await phone.sendRequest('GET', '/rest/v2/vellUSSite/users/anonymous/notify', {
    query: { email: 'ada@example.com' },
  });
  expect(body).toEqual([items[0]?.variants[0]?.code]);
});
