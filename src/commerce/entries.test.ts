import {
  cartWithEGCWithOtherItem,
  filterCartAsBopis,
  filterStoreId,
  getCartType,
  isBackOrderItem,
  isBopisOnlyCart,
  isCartContainsOnlyGiftCard,
  isMixedCart,
  isShipOnlyCart,
} from './entries';

const shippedEntry = { deliveryMode: { code: 'standard' } };
const pickupEntry = { deliveryMode: { code: 'pickup-in-store' } };
const entryWithStore = { deliveryPointOfService: { name: '123' } };
const shippedEntryWithStore = { ...shippedEntry, ...entryWithStore };

test.each([
  ['no bag', undefined, false, false, false, 'shipOnly'],
  ['an empty bag', [], true, true, false, 'shipOnly'],
  ['shipped entries', [shippedEntry, {}], false, true, false, 'shipOnly'],
  ['entries for pick-up', [pickupEntry, { ...pickupEntry, ...entryWithStore }], true, false, false, 'bopisOnly'],
  ['shipped and picked-up entries', [shippedEntry, pickupEntry], false, false, true, 'mixedCart'],
  ['a store with a shipping mode', [shippedEntryWithStore], true, true, true, 'bopisOnly'],
])('determines how the bag is delivered: %s', (_, entries, isPickup, isShipping, isMixed, type) => {
  expect([isBopisOnlyCart(entries), isShipOnlyCart(entries), isMixedCart(entries)]).toEqual([
    isPickup,
    isShipping,
    isMixed,
  ]);
  expect(getCartType(entries)).toBe(type);
});

test('separates entries for shipping from those for pick-up, and keeps their sequence', () => {
  expect(filterCartAsBopis([pickupEntry, shippedEntry, entryWithStore, {}])).toEqual([
    [shippedEntry, {}],
    [pickupEntry, entryWithStore],
  ]);
  expect(filterStoreId([shippedEntry, pickupEntry, entryWithStore])).toBe('123');
  expect(filterStoreId([shippedEntry])).toBe('');
});

test.each<[{ backOrder?: boolean; stock?: { stockLevel: number; asnQty?: number } }, boolean]>([
  [{ backOrder: true, stock: { stockLevel: 0 } }, true],
  [{ backOrder: true, stock: { stockLevel: 0, asnQty: 0 } }, false],
  [{ backOrder: true, stock: { stockLevel: 1, asnQty: 5 } }, false],
  [{ backOrder: true }, false],
  [{ stock: { stockLevel: 0, asnQty: 5 } }, false],
])('%j can be back-ordered: %s', ({ stock, ...product }, isBackOrder) => {
  const level = stock && { stockLevelStatus: 'outOfStock' as const, ...stock };
  expect(isBackOrderItem({ product: { ...product, stock: level } })).toBe(isBackOrder);
});

test('recognises a bag with only physical gift cards, and one that mixes e-gift cards with other products', () => {
  const [card, eCard, shirt] = ['PhysicalGiftCard', 'vellgiftcards', '12345'].map((pdpGroupId) => ({
    product: { pdpGroupId },
  })) as [{ product: object }, { product: object }, { product: object }];
  expect([[], [card], [card, shirt]].map(isCartContainsOnlyGiftCard)).toEqual([false, true, false]);
  expect([[eCard], [eCard, shirt], [card, shirt]].map(cartWithEGCWithOtherItem)).toEqual([false, true, false]);
});
