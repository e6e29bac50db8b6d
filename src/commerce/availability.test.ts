import { fillRuntime, runtime } from '@/core/runtime';
import { keyValueStore } from '@/platform/storage';
import {
  type Availability,
  filterInventoryAsProductCode,
  getMaxOrderQuantity,
  shippedFromStore,
  showAvailabilityWarning,
} from './availability';
import { isGiftOptionsNotAvailable, isGiftWrapNotAvailable } from './gifts';
import { showPaypalCTA } from './payment';
import {
  findOrderFromReservation,
  getReservedItemsFromStorage,
  type ReservedItem,
  removeReservedItemsFromStorage,
  setReservedItemsToStorage,
} from './reservations';

const state = runtime.getState();
const setFeatures = (...names: string[]) => {
  const features = names.map((feature) => ({ feature, enabled: true }));
  fillRuntime({ getState: () => ({ ...state, baseStore: { data: { features } } }) });
};
beforeEach(() => setFeatures());

const stock = { stockLevel: 0, stockLevelStatus: 'outOfStock' as const };
const plainProduct = { code: '0100' };
const preOrderProduct = { ...plainProduct, preOrder: true };
const backOrderProduct = { ...plainProduct, backOrder: true, stock };
const inventoryInTransit = { totalInTransitQuantity: 5 };

test.each<[string, Availability, typeof plainProduct, string[], boolean]>([
  ['enough stock', { atcQuantity: 3, requestedQuantity: 3 }, plainProduct, [], false],
  ['too little stock', { atcQuantity: 3, requestedQuantity: 4 }, plainProduct, [], true],
  ['no stock', { atcQuantity: 0 }, plainProduct, [], true],
  ['negative stock', { atcQuantity: -2, requestedQuantity: 1 }, plainProduct, [], true],
  ['only units in transit', { futureInventory: inventoryInTransit }, plainProduct, [], true],
  [
    'a pre-order in transit',
    { futureInventory: inventoryInTransit, requestedQuantity: 5 },
    preOrderProduct,
    ['EnablePreOrder'],
    false,
  ],
  [
    'more pre-ordered than in transit',
    { futureInventory: inventoryInTransit, requestedQuantity: 6 },
    preOrderProduct,
    ['EnablePreOrder'],
    true,
  ],
  ['pre-orders switched off', { futureInventory: inventoryInTransit }, preOrderProduct, ['EnableBackOrder'], true],
  ['a back-order in transit', { futureInventory: inventoryInTransit }, backOrderProduct, ['EnableBackOrder'], false],
])('whether the bag warns that too little is in stock: %s', (_, availability, product, features, warns) => {
  setFeatures(...features);
  const availabilities = [{ itemName: '100', ...availability }];
  expect(showAvailabilityWarning(availabilities, [{ product }])).toBe(warns);
  expect(showAvailabilityWarning([...availabilities, { skipRequest: true }], [{ product }])).toBe(false);
});

const storeStock = { viewConfiguration: 'Vells-Ship', dcGroupQuantity: 0, atcQuantity: 2 };
const createReservedItem = (allocationType: string, facilityType: string): ReservedItem => ({
  id: '100',
  isAllocated: true,
  shipVia: '',
  allocationDetails: [{ allocationType, facilityType }],
});

test.each([
  ['in the distribution centre', [{ ...storeStock, dcGroupQuantity: 1 }], undefined, false],
  ['in stores only', [storeStock], undefined, true],
  ['in stores only, for pick-up', [{ ...storeStock, viewConfiguration: 'Vells-BOPIS' }], undefined, false],
  ['unknown', [{ atcQuantity: 2 }], undefined, false],
  ['reserved in a store', [], createReservedItem('SHIPPING', 'CS'), true],
  ['reserved for pick-up', [], createReservedItem('PICKUP', 'CS'), false],
  ['reserved in the distribution centre', [], createReservedItem('SHIPPING', 'DC'), false],
])('PayPal is available unless a store ships the order; the stock is %s', (_, availabilities, item, isFromStore) => {
  const reservation = { skipRequest: false, reservationItems: item ? [item] : [] };
  expect(shippedFromStore(availabilities, reservation)).toBe(isFromStore);
  expect(showPaypalCTA(availabilities, reservation, [{}])).toBe(!isFromStore);
  expect(showPaypalCTA(availabilities, reservation, [])).toBe(true);
  expect(showPaypalCTA(availabilities, { ...reservation, skipRequest: true }, [{}])).toBe(true);
  expect(showPaypalCTA([...availabilities, { skipRequest: true }], reservation, [{}])).toBe(true);
});

test('combines the stock of one product in the warehouse and in the store', () => {
  const availabilities = [
    { itemName: '100', viewName: 'ONLINE', atcQuantity: 7, dcGroupQuantity: 0 },
    { itemName: '100', viewName: 'BOPIS-GLOBAL-STORE', facilityName: 'S1', atcQuantity: 2 },
    { itemName: '200', viewName: 'ONLINE', atcQuantity: 9 },
  ];
  const stock = { productCode: '100', dcInventory: 7, storeId: 'S1', storeInventory: 2 };
  expect(filterInventoryAsProductCode('100', availabilities)).toEqual(stock);
  expect(filterInventoryAsProductCode('300', availabilities)).toEqual({});
});

test.each([
  [6, undefined, 4, 4],
  [6, 3, 10, 5],
  [undefined, undefined, 10, 1],
  [6, undefined, undefined, 0],
])(
  'for a product maximum of %s, with %s more allowed and %s in stock, the largest quantity is %d',
  (maximum, more, level, most) => {
    expect(getMaxOrderQuantity(2, maximum, more, () => level)).toBe(most);
  },
);

test('products that are nearly sold out get no gift wrap; gift options need a shipped bag without gift cards', () => {
  const bag = [{ product: { code: '100', pdpGroupId: '12345' } }];
  const inStock = (atcQuantity: number) => [{ itemName: '100', atcQuantity, dcGroupQuantity: atcQuantity }];
  expect([0, 1, 4, 5].map((units) => isGiftWrapNotAvailable(bag, inStock(units)))).toEqual([false, true, true, false]);
  expect(isGiftOptionsNotAvailable(bag, inStock(9), undefined, true)).toBe(true);
  setFeatures('app_giftwrap');
  expect(isGiftOptionsNotAvailable(bag, inStock(9), undefined, true)).toBe(false);
  expect(isGiftOptionsNotAvailable(bag, inStock(9), undefined)).toBe(true);
  expect(isGiftOptionsNotAvailable(bag, [storeStock], undefined, true)).toBe(true);
  const card = { product: { code: '200', pdpGroupId: 'vellgiftcards' } };
  expect(isGiftOptionsNotAvailable([...bag, card], [], undefined, true)).toBe(true);
});

test('reserved items are restored after a restart, and damaged data is ignored', async () => {
  expect(await getReservedItemsFromStorage()).toBeUndefined();
  await setReservedItemsToStorage([createReservedItem('PICKUP', 'CS')]);
  const items = await getReservedItemsFromStorage();
  expect(items).toEqual([createReservedItem('PICKUP', 'CS')]);
  expect(findOrderFromReservation({ product: { swatchAvailabilities: [{ code: '100' }] } }, items)).toBe(items?.[0]);
  expect(findOrderFromReservation({ product: { code: '200' } }, items)).toBeUndefined();
  for (const damaged of ['[{"id"', '{}', '[null]', '[{"id":"100"}]']) {
    await keyValueStore.set('RESERVE_ITEMS_DATA_KEY', damaged);
    expect(await getReservedItemsFromStorage()).toBeUndefined();
  }
  await removeReservedItemsFromStorage();
  expect(await keyValueStore.get('RESERVE_ITEMS_DATA_KEY')).toBeNull();
});
