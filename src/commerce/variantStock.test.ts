import { enterEnvironment } from '@/env/testing';
import type { VariantOption } from '@/records/product';
import { getShippableUnits, isSizeAvailable, isStockOver } from './variantStock';
import { findSize, selectWaistOrLength } from './waistAndLength';

const createSize = (code: string, stockLevel: number, asnQty?: number): VariantOption => ({
  code: `1000000010${code}`,
  upc: '',
  displaySizeDescription: code,
  stock: { stockLevel, asnQty, stockLevelStatus: stockLevel || asnQty ? 'inStock' : 'outOfStock' },
});
const [small, medium, large] = [createSize('S', 0), createSize('M', 3), createSize('L', 0, 8)] as const;

afterEach(() => enterEnvironment('vka_local'));

test.each([
  ['vka_local', 8, [true, false]],
  ['vke_local', 0, [false, true]],
])('%s: whether incoming stock can be ordered, and when a product is sold out', (name, incoming, isOver) => {
  enterEnvironment(name);
  expect([small, medium, large].map((variant) => getShippableUnits(variant))).toEqual([0, 3, incoming]);
  expect([[small, medium], [large]].map((variants) => isStockOver(variants))).toEqual(isOver);
  expect(isStockOver()).toBe(true);
});

test('availability comes from the inventory service, the chosen store or the product itself', () => {
  const inventory = { size: { S: 2 }, waist: {}, length: {} };
  const cases = [{}, { inventory }, { fulfilmentType: 'bopis' as const }];
  expect(cases.map((stock) => isSizeAvailable(small, stock))).toEqual([false, true, true]);
  expect(isSizeAvailable(small, { fulfilmentType: 'bopis', storeStockOptions: ['M'] })).toBe(false);
  expect(isSizeAvailable({ code: 'a gift card of 25' }, {})).toBe(true);
});

test('the shopper has to choose the length again if it does not exist for the new waist', () => {
  const sizes = [createSize('3230', 1), createSize('3232', 0), createSize('3430', 1)];
  expect(selectWaistOrLength(sizes, { waist: '32', length: '30' }, { waist: '34' })).toEqual({
    waist: '34',
    length: '30',
  });
  expect(selectWaistOrLength(sizes, { waist: '32', length: '32' }, { waist: '34' })).toEqual({ waist: '34' });
  expect(findSize(sizes, { waist: '32' })).toBeUndefined();
  expect(findSize(sizes, { waist: '32', length: '32' })).toBe(sizes[1]);
});
