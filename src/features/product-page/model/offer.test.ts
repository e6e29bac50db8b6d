import { tr } from '@/i18n';
import type { VariantOption } from '@/records/product';
import {
  type BagEntry,
  clampQuantity,
  getAllowance,
  getCallToAction,
  getDisabledReason,
  getMaxQuantity,
  getRoomInBag,
  getStoreStock,
  isQuantityDisabled,
  type Offer,
} from './offer';

const createSize = (code: string, stock: Partial<VariantOption['stock']> = {}): VariantOption => ({
  code,
  upc: '',
  displaySizeDescription: 'M',
  stock: { stockLevel: 5, stockLevelStatus: 'inStock', ...stock },
});
const mediumSize = createSize('1000000010M');
const product = { code: '100000001', maxOrderQuantity: 6, variantOptions: [mediumSize] };

const createOffer = (changes: Partial<Offer> = {}): Offer => ({
  product,
  variant: mediumSize,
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

const createBagEntry = (quantity: number, code = mediumSize.code, isForPickup = false): BagEntry => ({
  quantity,
  product: { code, baseProduct: product.code },
  deliveryMode: { code: isForPickup ? 'pickup-in-store' : 'standard-net' },
});

const pickupOffer = { fulfilment: 'bopis' as const, hasStore: true };
const sizeOnBackOrder = createSize(mediumSize.code, { stockLevel: 0, stockLevelStatus: 'lowStock', asnQty: 10 });
const backOrderOffer = { product: { ...product, backOrder: true }, variant: sizeOnBackOrder, shipStock: 10 };

test.each<[string, Partial<Offer>, string, boolean]>([
  ['a size in stock is added', {}, 'add', false],
  ['no size', { variant: undefined, shipStock: undefined }, 'add', true],
  ['an out-of-stock size offers a notification', { shipStock: 0 }, 'notify', false],
  ['more units than are in stock', { quantity: 6 }, 'notify', false],
  ['the stock is not known yet', { shipStock: undefined }, 'add', false],
  ['a full bag', { allowance: 0 }, 'add', true],
  ['a bag beyond its limit', { allowance: -1 }, 'add', true],
  ['a pickup without a store', { fulfilment: 'bopis' }, 'selectStore', false],
  ['a pickup that the store has in stock', { ...pickupOffer, storeStock: 2 }, 'add', false],
  ['a pickup that the store does not have in stock', { ...pickupOffer, storeStock: 0 }, 'add', true],
  ['a pickup while the stock of the store is not known yet', pickupOffer, 'add', false],
  ['a preorder', { product: { ...product, preOrder: true } }, 'add', false],
  [
    'a preorder while preorders are switched off',
    { product: { ...product, preOrder: true }, preOrderEnabled: false },
    'add',
    true,
  ],
  ['a back order', backOrderOffer, 'add', false],
  ['a back order while back orders are switched off', { ...backOrderOffer, backOrderEnabled: false }, 'add', true],
])('what the main button does: %s', (_case, changes, action, disabled) => {
  expect(getCallToAction(createOffer(changes))).toMatchObject({ action, disabled });
});

test('if the member already waits for a notification, pressing the button does nothing', () => {
  expect(getCallToAction(createOffer({ shipStock: 0, isNotified: true }))).toMatchObject({ isDone: true });
});

test.each<[string, Partial<Offer>, BagEntry[], number]>([
  ['an empty bag', {}, [], 5],
  ['the bag already has the same size for shipping', {}, [createBagEntry(2)], 3],
  ['the bag has the same size in two entries', {}, [createBagEntry(2), createBagEntry(2)], 1],
  ['the bag has the same size for pickup', {}, [createBagEntry(1, mediumSize.code, true)], 5],
  ['the bag has more units than are in stock', {}, [createBagEntry(6)], 0],
  ['other sizes of the colour share its limit', {}, [createBagEntry(4, 'L')], 2],
  ['a pickup is limited by the stock of the store', { ...pickupOffer, storeStock: 1 }, [], 1],
  ['each size can have its own limit', { limitPer: 'size' }, [createBagEntry(4, 'L')], 5],
  ['a product without a limit is limited to one unit', { product: { code: product.code } }, [], 1],
])('how many units can still be added: %s', (_case, changes, entries, room) => {
  expect(getRoomInBag(createOffer(changes), entries)).toBe(room);
});

test('the quantity is limited by the bag and by the stock, and is at least one', () => {
  expect(getAllowance(product, [createBagEntry(3), createBagEntry(1, 'L')])).toBe(2);
  expect([3, 1].map((quantity) => clampQuantity(quantity, 2, product))).toEqual([2, 1]);
  expect(clampQuantity(3, -1, product)).toBe(1);
  expect([2, 0].map((left) => clampQuantity(3, 6, product, left))).toEqual([2, 1]);
  expect(getMaxQuantity(createOffer({ allowance: 4, shipStock: 3 }))).toBe(3);
  expect(getMaxQuantity(createOffer({ ...pickupOffer, allowance: 4 }))).toBe(4);
  const disabled = [{}, { shipStock: 0 }, { allowance: 0 }, { variant: undefined, shipStock: undefined }];
  expect(disabled.map((changes) => isQuantityDisabled(createOffer(changes)))).toEqual([false, true, true, false]);
});

test('a size that the store does not list is out of stock there, and the stock is unknown until the inventory has loaded', () => {
  const stock = { itemId: mediumSize.code, quantity: 4, status: 'inStock' as const };
  const inventory = {
    storeStockData: [{ storeId: '1', stockData: { productCode: mediumSize.code, quantity: 4, stockData: stock } }],
  };
  expect([
    getStoreStock(mediumSize, inventory),
    getStoreStock(createSize('other'), inventory),
    getStoreStock(mediumSize),
  ]).toEqual([4, 0, undefined]);
});

test('a disabled button gives a reason, unless no size is selected, because the size buttons already say so', () => {
  const cases = [
    { variant: undefined },
    { ...pickupOffer, storeStock: 0 },
    { ...pickupOffer, storeStock: 2, quantity: 3 },
    { allowance: 0 },
  ];
  expect(cases.map((changes) => getDisabledReason(createOffer(changes), tr))).toEqual([
    undefined,
    expect.stringContaining('Out of Stock at your selected store'),
    expect.stringContaining('exceeded the maximum quantity for this item'),
    expect.stringContaining('exceeded the maximum quantity for this item'),
  ]);
});
