import { tr } from '@/i18n';
import type { VariantOption } from '@/records/product';
import {
  allowanceFor,
  type BagEntry,
  callToAction,
  clampQuantity,
  isQuantityDisabled,
  mostToChoose,
  type Offer,
  roomInBag,
  storeStockOf,
  whyDisabled,
} from './offer';

const size = (code: string, stock: Partial<VariantOption['stock']> = {}): VariantOption => ({
  code,
  upc: '',
  displaySizeDescription: 'M',
  stock: { stockLevel: 5, stockLevelStatus: 'inStock', ...stock },
});
const medium = size('1000000010M');
const product = { code: '100000001', maxOrderQuantity: 6, variantOptions: [medium] };

const offer = (changes: Partial<Offer> = {}): Offer => ({
  product,
  variant: medium,
  quantity: 1,
  fulfilment: 'ship',
  shipStock: 5,
  hasStore: false,
  limitPer: 'colour',
  allowance: 6,
  isNotified: false,
  preOrderEnabled: true,
  backOrderEnabled: true,
  ...changes,
});

const inBag = (quantity: number, code = medium.code, isForPickup = false): BagEntry => ({
  quantity,
  product: { code, baseProduct: product.code },
  deliveryMode: { code: isForPickup ? 'pickup-in-store' : 'standard-net' },
});

const pickup = { fulfilment: 'bopis' as const, hasStore: true };
const incoming = size(medium.code, { stockLevel: 0, stockLevelStatus: 'lowStock', asnQty: 10 });
const onBackOrder = { product: { ...product, backOrder: true }, variant: incoming, shipStock: 10 };

test.each<[string, Partial<Offer>, string, boolean]>([
  ['a size in stock is added', {}, 'add', false],
  ['no size', { variant: undefined, shipStock: undefined }, 'add', true],
  ['a size that has run out can be waited for', { shipStock: 0 }, 'notify', false],
  ['more than there is', { quantity: 6 }, 'notify', false],
  ['nobody has told yet what there is', { shipStock: undefined }, 'add', false],
  ['a full bag', { allowance: 0 }, 'add', true],
  ['a bag beyond its limit', { allowance: -1 }, 'add', true],
  ['a pickup without a store', { fulfilment: 'bopis' }, 'selectStore', false],
  ['a pickup that the store has', { ...pickup, storeStock: 2 }, 'add', false],
  ['a pickup that the store has not', { ...pickup, storeStock: 0 }, 'add', true],
  ['a pickup of which the store has not told yet', pickup, 'add', false],
  ['a preorder', { product: { ...product, preOrder: true } }, 'add', false],
  ['a preorder where there are none', { product: { ...product, preOrder: true }, preOrderEnabled: false }, 'add', true],
  ['a back order', onBackOrder, 'add', false],
  ['a back order where there are none', { ...onBackOrder, backOrderEnabled: false }, 'add', true],
])('%s', (_case, changes, action, disabled) => {
  expect(callToAction(offer(changes))).toMatchObject({ action, disabled });
});

test('who waits for a size already has nothing left to do', () => {
  expect(callToAction(offer({ shipStock: 0, isNotified: true }))).toMatchObject({ isDone: true });
});

test.each<[string, Partial<Offer>, BagEntry[], number]>([
  ['an empty bag', {}, [], 5],
  ['the same size, to be sent too', {}, [inBag(2)], 3],
  ['the same size in two entries', {}, [inBag(2), inBag(2)], 1],
  ['the same size, picked up', {}, [inBag(1, medium.code, true)], 5],
  ['more of it than there is', {}, [inBag(6)], 0],
  ['other sizes of the colour share its limit', {}, [inBag(4, 'L')], 2],
  ['a pickup counts what the store has', { ...pickup, storeStock: 1 }, [], 1],
  ['each size may have a limit of its own', { limitPer: 'size' }, [inBag(4, 'L')], 5],
  ['a product without a limit is sold one by one', { product: { code: product.code } }, [], 1],
])('how many more fit: %s', (_case, changes, entries, room) => {
  expect(roomInBag(offer(changes), entries)).toBe(room);
});

test('the quantity stays within what the bag may still take and the shop has, and never falls below one', () => {
  expect(allowanceFor(product, [inBag(3), inBag(1, 'L')])).toBe(2);
  expect([3, 1].map((wanted) => clampQuantity(wanted, 2, product))).toEqual([2, 1]);
  expect(clampQuantity(3, -1, product)).toBe(1);
  expect([2, 0].map((left) => clampQuantity(3, 6, product, left))).toEqual([2, 1]);
  expect(mostToChoose(offer({ allowance: 4, shipStock: 3 }))).toBe(3);
  expect(mostToChoose(offer({ ...pickup, allowance: 4 }))).toBe(4);
  const disabled = [{}, { shipStock: 0 }, { allowance: 0 }, { variant: undefined, shipStock: undefined }];
  expect(disabled.map((changes) => isQuantityDisabled(offer(changes)))).toEqual([false, true, true, false]);
});

test('a store that does not list a size has none of it, and one that was not asked may have any number', () => {
  const stock = { itemId: medium.code, quantity: 4, status: 'inStock' as const };
  const inventory = {
    storeStockData: [{ storeId: '1', stockData: { productCode: medium.code, quantity: 4, stockData: stock } }],
  };
  expect([storeStockOf(medium, inventory), storeStockOf(size('other'), inventory), storeStockOf(medium)]).toEqual([
    4,
    0,
    undefined,
  ]);
});

test('the disabled button has a reason for each case but a missing size, which the selectors ask for', () => {
  const cases = [
    { variant: undefined },
    { ...pickup, storeStock: 0 },
    { ...pickup, storeStock: 2, quantity: 3 },
    { allowance: 0 },
  ];
  expect(cases.map((changes) => whyDisabled(offer(changes), tr))).toEqual([
    undefined,
    expect.stringContaining('Out of Stock at your selected store'),
    expect.stringContaining('exceeded the maximum quantity for this item'),
    expect.stringContaining('exceeded the maximum quantity for this item'),
  ]);
});
