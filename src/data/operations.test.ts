import { User } from '@/core/user';
import { vellsDataSource } from '.';
import { member, withBackEnd } from './testing';

const { next } = withBackEnd();
const { auth, cms, misc, mySize, onboarding, product, recommendation, storeInfo, user } = vellsDataSource;

const jeans = { productId: '100370006', email: member.username };
const size = { pc13: '10037000602830', upc: '050000046508' };
const storeId = '1101';

beforeAll(async () => {
  await auth.login(member);
  User.setUser(await user.fetchUser());
});

const home = {
  line1: '2140 Larkspur Street',
  town: 'San Francisco',
  postalCode: '94110',
  region: { isocode: 'US-CA', isocodeShort: 'CA' },
  country: { isocode: 'US' },
};

test.each<[string, () => Promise<unknown>, unknown]>([
  ['the base store of a country', () => misc.fetchBaseStore({ isoCode: 'CA' }), { country: { isocode: 'CA' } }],
  ['regions', () => misc.fetchCountryRegions({ countryCode: 'US' }), { regions: expect.any(Array) }],
  ['an address check', () => misc.verifyAddress(home), { avsVerified: true }],
  ['saved payment methods', () => user.fetchPaymentInfos(), { payments: expect.any(Array) }],
  ['benefits', () => user.fetchBenefits(User.getHybrisId(), member.username), { benefits: expect.any(Array) }],
  ['the sweepstakes', () => user.entrySweepstakes('summer'), { status: 'success' }],
  ['the marketing profile', () => user.fetchBrazeProfile('a1'), { brazeId: expect.any(String) }],
  ['the most searched texts', () => product.fetchTopSearches(), { mostSearched: expect.arrayContaining(['belts']) }],
  ['popular products', () => product.fetchPopularProducts(), { popularProducts: expect.any(Array) }],
  [
    'suggestions',
    () => product.fetchSuggestedSearch({ keyword: 'jea' }),
    { suggestions: expect.arrayContaining([{ value: 'jeans' }]) },
  ],
  ['the shop’s own reviews', () => product.fetchProductReviews(jeans), { starsCount: expect.any(Array) }],
  ['product types', () => product.fetchProductTypes(), expect.arrayContaining([expect.objectContaining({})])],
  ['a scanned product', () => product.fetchProductByUPC({ upcCode: `0${size.upc}` }), { id: jeans.productId }],
  ['an unknown barcode', () => product.fetchProductByUPC({ upcCode: '1/2' }), {}],
  ['sizes to choose', () => mySize.fetchSizes('men_bottom_vka'), expect.any(Array)],
  ['the quiz', () => onboarding.fetchOnboarding(User.getHybrisId()), { questions: expect.any(Array) }],
  ['a store', () => storeInfo.fetchStoreDetails({ storeId, fields: 'BOPIS' }), { storeId }],
  [
    'stores near a place',
    () => storeInfo.fetchNearByStoresWithInventory({ ...size, radius: 50, query: 'San Francisco' }),
    { storeStockData: expect.arrayContaining([expect.objectContaining({ city: 'San Francisco' })]) },
  ],
  [
    'the stock of a store',
    () => storeInfo.fetchStoreInventoryList({ itemId: jeans.productId, itemType: 'pc9', location: storeId }),
    { inventoryItems: expect.any(Array) },
  ],
  [
    'the preferred store',
    async () => {
      await vellsDataSource.shopTheStore.updateShopTheStorePreferredStore({ storeId });
      return vellsDataSource.shopTheStore.fetchShopTheStorePreferredStore();
    },
    { storeId },
  ],
  ['an Afterpay order', () => user.afterPayCreateOrder(), { token: expect.any(String) }],
  [
    'parcel shops',
    () => vellsDataSource.cnc.fetchPickUpLocation({ searchCriteria: 'San Francisco' }),
    expect.arrayContaining([expect.objectContaining({ city: 'San Francisco' })]),
  ],
  [
    'the stock by sales channel',
    () => vellsDataSource.inventory.fetchInventory(jeans.productId),
    { inventoryItems: [{}] },
  ],
  ['promotions', () => vellsDataSource.promoCarousel.promoCarousel(), { promotions: expect.any(Array) }],
  ['the navigation', () => cms.fetchNavigation(), { entries: [{ links: expect.any(Array) }] }],
  ['the Discover feed', () => cms.fetchDiscover(), { entries: [{}] }],
  ['similar products', () => recommendation.fetchPDPRecommendation({ pc9s: [jeans.productId] }), { data: {} }],
  [
    'products that match the bag',
    () => recommendation.fetchOldPDPRecommendation({ cartProducts: [], exclude_pc9s: [] }),
    { cartProducts: expect.any(Array) },
  ],
  [
    'home recommendations',
    () => vellsDataSource.recommendationHomepage.fetchHomepageRecommendations(),
    { final_recos: {} },
  ],
])('reads %s', async (_, fetchData, expected) => {
  const reply = await fetchData();
  if (Array.isArray(reply)) expect(reply).toEqual(expected);
  else expect(reply).toMatchObject(expected as object);
});

test('an empty answer means that the shopper has no preferred store', async () => {
  await next({ route: 'GET *preferredStore', status: 200, body: '' });
  expect(await vellsDataSource.shopTheStore.fetchShopTheStorePreferredStore()).toEqual({});
});

test.each([undefined, null, 'none', {}])(
  'a base store whose `features` are %j gets an empty list',
  async (features) => {
    await next({ route: 'GET *basestores*', body: { brand: 'VELL', features } });
    expect(await misc.fetchBaseStore({ isoCode: 'US' })).toEqual({ brand: 'VELL', features: [] });
  },
);

test('an invalid entry is dropped, and the rest of the list is kept', async () => {
  await next({ route: 'GET *addresses', body: { addresses: [null, { id: '7' }] } });
  expect(await user.fetchSavedAddresses()).toEqual({ addresses: [{ id: '7' }] });
  await next({ route: 'GET *onboarding_quiz', body: { questions: [{ id: 'a' }, { id: 'b', answers: [] }] } });
  expect(await onboarding.fetchOnboarding('1')).toEqual({ questions: [{ id: 'b', answers: [] }] });
  await next({ route: `GET */products/${jeans.productId}`, body: { code: '1', variantOptions: [{}, { code: '2' }] } });
  expect(await product.fetchProductDetails(jeans)).toMatchObject({ variantOptions: [{ code: '2' }] });
});
