import { enterEnvironment } from '@/env/testing';
import { getSellableInventory, isInStockInStore, isLowStockInStore, isOutOfStockInStore } from './inventory';
import {
  extractSizeFromPC13,
  extractWaistLengthFromPC13,
  findRelevantSavedSizeVariant,
  formatDisplaySizeWithSlash,
  getSizeDescription,
  getWaistAndLength,
  sortVariantsBySize,
} from './sizes';

beforeEach(() => enterEnvironment('vka_local'));

test.each([
  ['vka_local', '12345678903234', '3234'],
  ['vka_local', '1234567890M', 'M'],
  ['merak_local', '1234567893234', '3234'],
  ['merak_local', '1234567890M', '0M'],
])('in %s, the size in the product code %s is %s', (edition, code, size) => {
  enterEnvironment(edition);
  expect(extractSizeFromPC13(code)).toBe(size);
});

const trousers = { productType: { code: 'pants', productSizeType: 'TWO_DIMENTIONAL' }, waist: '32', length: '34' };
const shirt = { productType: { code: 'shirts', productSizeType: 'ONE_DIMENTIONAL' }, size: 'M' };

test('converts sizes to text and back', () => {
  expect(['X', '/', ','].map((separator) => getSizeDescription(trousers, separator))).toEqual([
    '32W X 34L',
    '32W / 34L',
    '32W, 34L',
  ]);
  expect(getSizeDescription(shirt, 'X')).toBe('M');
  expect(getSizeDescription({ productType: { code: 'x', productSizeType: 'ONE_DIMENSIONAL' }, size: 'M' }, 'X')).toBe(
    '',
  );
  expect(getWaistAndLength('32W X 34L')).toEqual({ waist: '32', length: '34' });
  expect(getWaistAndLength('M')).toEqual({ waist: 'M', length: '' });
  expect(formatDisplaySizeWithSlash('32W X 34L', 'TWO_DIMENTIONAL')).toBe('32W / 34L');
  expect(formatDisplaySizeWithSlash('XL', 'ONE_DIMENTIONAL')).toBe('XL');
});

test.each([
  ['vka_local', '12345678903234'],
  ['merak_local', '1234567893234'],
  ['merak_local', '12345678903234'],
])('in %s the code %s means waist 32 and length 34', (edition, code) => {
  enterEnvironment(edition);
  expect(extractWaistLengthFromPC13(code)).toEqual({ waist: '32', length: '34' });
});

test("finds the member's size among those of a product", () => {
  const variants = ['30W X 34L', '32W X 34L', 'M'].map((displaySizeDescription) => ({ displaySizeDescription }));
  expect(findRelevantSavedSizeVariant([shirt, trousers], 'pants', variants)).toBe(variants[1]);
  expect(findRelevantSavedSizeVariant([shirt, trousers], 'shirts', variants)).toBe(variants[2]);
  // The shop may send a size without a description. It must not match a member without a saved size.
  const nameless = {} as (typeof variants)[number];
  expect(findRelevantSavedSizeVariant([shirt], 'pants', [nameless, ...variants])).toBeUndefined();
});

test('sorts letter sizes as the shop lists them, and numbers by value', () => {
  const sorted = (...sizes: string[]) => sizes.sort(sortVariantsBySize((size) => size, ['S', 'M', 'L']));
  expect(sorted('L', 'S', 'M')).toEqual(['S', 'M', 'L']);
  expect(sorted('100', '32', '8')).toEqual(['8', '32', '100']);
});

test('adds up the stock of the warehouse and the stores, for all sizes that the product has', () => {
  const sku = (size: string) => `1234567890${size}`;
  const inStock = (stockLevel: number) => ({ stockLevel, stockLevelStatus: 'inStock' as const });
  const variants = [{ code: sku('3230'), stock: inStock(7) }, { code: sku('3234') }];
  const line = (size: string, quantityOnStock: number, sfsAvailableToSellQuantity: number) => ({
    sku: sku(size),
    quantityOnStock,
    sfsAvailableToSellQuantity,
  });
  const channels = [
    { channelType: 'onlineDC' as const, inventory: [line('3230', 2, 100), line('4040', 9, 9)] },
    { channelType: 'stores' as const, inventory: [line('3234', 100, 3)] },
  ];
  const total = { size: { 3230: 2, 3234: 3 }, waist: { 32: 5 }, length: { 30: 2, 34: 3 } };
  expect(getSellableInventory(variants, channels)).toEqual(total);
  const variantStock = { size: { 3230: 7, 3234: 0 }, waist: { 32: 7 }, length: { 30: 7, 34: 0 } };
  expect(getSellableInventory(variants, [{ channelType: 'stores', inventory: [line('3230', 5, 0)] }])).toEqual(
    variantStock,
  );
  expect(getSellableInventory(variants)).toEqual(variantStock);
});

test.each([
  [undefined, 'out'],
  [-1, 'out'],
  [0, 'out'],
  [1, 'low'],
  [3, 'low'],
  [4, 'in'],
])('with %s units in the store, the stock level is "%s"', (quantityOnStock, level) => {
  const inStoreStock = { inventoryItems: quantityOnStock === undefined ? [] : [{ sku: '1', quantityOnStock }] };
  expect([
    isOutOfStockInStore(inStoreStock, '1'),
    isLowStockInStore(inStoreStock, '1'),
    isInStockInStore(inStoreStock, '1'),
  ]).toEqual(['out', 'low', 'in'].map((name) => name === level));
});
