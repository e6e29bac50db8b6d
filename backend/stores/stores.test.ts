import type { FoundStores, StoreInventory } from '../../src/records/store.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';
import { stores } from './stores.ts';

let backEnd: BackEnd;
let phone: Phone;
beforeAll(async () => {
  backEnd = await startBackEnd();
  phone = await new Phone(backEnd).becomeGuest();
});
afterAll(() => backEnd.close());

const findStores = async (query: Record<string, string>, variant = '0') => {
  const path = `/mule/vma/store-locator/v2/vellUSSite/storeInventory/${variant}`;
  return (await phone.sendRequest<FoundStores>('GET', path, { query })).body.storeStockData ?? [];
};

test('there are 25 stores', () => expect(stores).toHaveLength(25));

test('stores within the radius are sorted by their distance', async () => {
  const nearbyStores = await findStores({ latitude: '37.7749', longitude: '-122.4194', radius: '50' });
  expect(nearbyStores.map(({ city }) => city)).toEqual(['San Francisco', 'Santa Clara']);
  expect(nearbyStores[0]?.distance).toBeLessThan(2);
  expect(await findStores({ latitude: '37.7749', longitude: '-122.4194', radius: '10' })).toHaveLength(1);
});

test.each([
  ['brooklyn', 3],
  ['10012', 3],
  ['Austin, TX', 1],
  ['Atlantis', 0],
])('a search for %s finds %i stores', async (query, count) => {
  expect(await findStores({ query, radius: '25' })).toHaveLength(count);
});

test('the store finder and the store inventory report the same stock of a product size', async () => {
  const code = findInStock('tee');
  const [store] = await findStores({ query: 'Seattle', radius: '10' }, code);
  const { body } = await phone.sendRequest<StoreInventory>('GET', '/vma/commerce/v1/vellUSSite/storeInventory', {
    query: { productCode: code.slice(0, 9), storeId: store?.storeId ?? '' },
  });
  expect(body.storeStockData.find(({ stockData }) => stockData.productCode === code)?.stockData).toMatchObject(
    store?.stockData ?? {},
  );
});
