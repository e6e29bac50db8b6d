import { http } from '@/platform/http';
import { vellsDataSource } from '.';
import { createContentstackQuery, getQueryFromCountry, getRegionFromCountry } from './contentQuery';
import { bazaarvoice } from './reviews';
import { withBackEnd } from './testing';

const { log, next, reset } = withBackEnd();
const { cms, product, storeInfo } = vellsDataSource;

beforeEach(reset);

test('a search text keeps its special characters, and a blank text sends no request', async () => {
  expect((await product.fetchProductList({ keyword: 'jeans', currentPage: 1 })).products).toHaveLength(8);
  const { currentQuery } = await product.fetchProductList({ keyword: 'jeans & tees?' });
  expect(currentQuery?.query.value).toContain('jeans & tees?');
  expect(await product.fetchProductList({ keyword: '  ' })).toEqual({ products: [] });
  expect(await log('/search')).toHaveLength(2);
});

test('made-to-order products are removed from product lists', async () => {
  const list = { products: [{ code: '1', customizable: true }, { code: '2' }], pagination: { totalResults: 2 } };
  await next({ route: 'GET */categories/*', body: list });
  const { products, pagination } = await product.fetchProductList({ categoryId: 'men' });
  expect([products.map(({ code }) => code), pagination?.totalResults]).toEqual([['2'], 2]);
});

test('the names of found products contain no HTML', async () => {
  const names = ['<em class="found">Slim</em> Jeans', 'Belt &amp; Bag', 'Waist < 30'];
  await next({ route: 'POST */search', body: { products: names.map((name) => ({ name })) } });
  const { products } = await product.fetchProductList({ keyword: 'slim' });
  expect(products.map(({ name }) => name)).toEqual(['Slim Jeans', 'Belt & Bag', 'Waist < 30']);
});

test('a list of products with a message for the shopper is no refusal', async () => {
  await next({ route: 'POST */search', body: { products: [{ name: 'Belt' }], message: 'Few results' } });
  expect(await product.fetchProductList({ keyword: 'belt' })).toMatchObject({
    products: [{ name: 'Belt' }],
    facets: [],
  });
});

test('a cancelled search rejects at once with "RequestCancelled"', async () => {
  const { token, cancel } = http.cancelSource();
  await next({ route: 'POST */search', delay: 500 });
  const search = product.fetchProductList({ keyword: 'jeans', requestCancelToken: token });
  setTimeout(() => cancel('RequestCancelled'), 50);
  await expect(search).rejects.toMatchObject({ message: 'RequestCancelled' });
});

test('sizes and codes become strings even if the back end sends numbers', async () => {
  const body = { code: 100370006, variantWaist: [28], variantLength: [30], variantOptions: [{ code: 100370006028 }] };
  await next({ route: 'GET */products/100370006', body });
  expect(await product.fetchProductDetails({ productId: '100370006' })).toMatchObject({
    code: '100370006',
    variantWaist: ['28'],
    variantLength: ['30'],
    variantOptions: [{ code: '100370006028' }],
  });
});

test('the details of a size include the colours of its style', async () => {
  await next({ route: 'GET */swatchdata', body: { swatches: [{ code: '100370006' }], promotionalBadge: 'old' } });
  const details = await product.fetchProductDetails({ productId: '10037000602830' });
  expect(details).toMatchObject({ code: '100370006', swatches: [{ code: '100370006' }] });
  expect(details.promotionalBadge).not.toBe('old');
  expect((await log('/products/1')).map(({ path }) => path.split('/products/')[1]).sort()).toEqual([
    '100370006/swatchdata',
    '10037000602830',
  ]);
});

test('null values from the back end count as missing, at any depth', async () => {
  const galleryImageList = { galleryImage: null, videos: [null] };
  const body = {
    code: '100370006',
    classifications: null,
    galleryImageList,
    variantOptions: [{ code: '1', stock: null }],
  };
  await next({ route: 'GET */products/*', body });
  const {
    classifications = [],
    galleryImageList: gallery,
    variantOptions,
  } = await product.fetchProductDetails({ productId: '100370006' });
  expect([classifications, gallery, variantOptions]).toEqual([[], { videos: [] }, [{ code: '1' }]]);
});

test('the stock of a store omits sizes that this store has never sold', async () => {
  const soldSize = { storeId: '1', stockData: { productCode: '2', stockData: { itemId: '2', quantity: 3 } } };
  const unsoldSizes = [null, { productCode: '1', stockData: null }].map((stockData) => ({ storeId: '1', stockData }));
  await next({ route: 'GET */storeInventory*', body: { storeStockData: [...unsoldSizes, soldSize] } });
  expect(await storeInfo.fetchStoreInventory({ pc9: '1', storeId: '1' })).toEqual({ storeStockData: [soldSize] });
});

test('a landing page is found by its id, and an id from a link cannot inject a query', async () => {
  const titles = async (id: string) => (await cms.fetchLandingPage(id)).entries.map(({ title }) => title);
  expect(await titles('trucker')).toEqual(['The icon']);
  expect(await titles('trucker","x":"')).toEqual([]);
  expect(await titles('"}],"$or":[{"uid":{"$exists":true}}],"x":[{"y":"')).toEqual([]);
});

test.each([
  ['US', 'United States'],
  ['XK', 'Eastern Europe'],
  ['BR', 'All'],
  ['de', 'All'],
])('%s belongs to the region %s', (country, region) => expect(getRegionFromCountry(country)).toBe(region));

test('an extra condition is added to the country filter only if it is a JSON object', () => {
  const plain =
    '{"$and":[{"$or":[{"country_restrictions.region":"All"},{"country_restrictions.region":"Western Europe"},{"country_restrictions.region":{"$exists":false}}]},{"$and":[{"country_restrictions.not_allowed":{"$ne":"CH"}},{"$or":[{"country_restrictions.allowed":"CH"},{"country_restrictions.allowed":[]}]}]}]}';
  expect(getQueryFromCountry('CH')).toBe(plain);
  for (const extra of ['', '[1]', 'x', '"x"']) expect(createContentstackQuery('CH', extra)).toBe(plain);
  expect(createContentstackQuery('CH', '{"a": 1}')).toBe(plain.replace('[', '[{"a": 1},'));
  expect(createContentstackQuery('CH', '', true)).toBe(encodeURIComponent(plain));
  expect(createContentstackQuery('', '{"a": 1}')).toBe('');
});

test('reviews come in pages, with statistics for all reviews and for the filtered ones', async () => {
  const [details] = await bazaarvoice.fetchReviewDetails({
    ids: ['100370006'],
    page: 2,
    limit: 3,
    filter: ['ProductId:100370006', 'Rating:eq:4,5'],
    filteredStats: 'Reviews',
    sort: 'Rating:Asc',
  });
  expect(details).toMatchObject({ id: '100370006', page: 2, limit: 3 });
  expect(details?.reviews.every(({ rating }) => rating >= 4)).toBe(true);
  expect(details?.filteredStatistics?.reviewCount).toBe(details?.total);
  expect(details?.statistics?.reviewCount).toBeGreaterThan(details?.total ?? 0);
  const [question] = await bazaarvoice.fetchQuestions('100370006');
  expect(question?.answers).toHaveLength(1);
});

test('a rejected review comes with the reason', async () => {
  const review = { actionType: 'Submit', productId: '100370006', rating: 5, reviewText: 'Short', title: 'A' } as const;
  const { hasErrors, errors } = await bazaarvoice.writeReview({ ...review, userNickname: 'ann' });
  expect([hasErrors, errors[0]?.code]).toEqual([true, 'ERROR_FORM_TOO_SHORT']);
  const reviewText = 'They fit as if they had always been mine, and they get better with every wash.';
  const reply = await bazaarvoice.writeReview({ ...review, reviewText, userNickname: 'ann', isRecommended: true });
  expect(reply).toMatchObject({ hasErrors: false, review: { rating: 5, isRecommended: true } });
});
