import type { ChannelInventory } from '@/records/product';
import { isSoldOut, unitsOf } from './favourites';

const code = '1000000010M';
const stock = (stockLevel: number, stockLevelStatus = 'inStock') => ({ stockLevel, stockLevelStatus }) as never;
const counted = (
  sku: string,
  quantityOnStock: number,
  sfsAvailableToSellQuantity: number,
): ChannelInventory['inventoryItems'] => {
  const inventory = [{ sku, quantityOnStock, sfsAvailableToSellQuantity }];
  const channels = [
    { channelType: 'onlineDC' as const, inventory },
    { channelType: 'stores' as const, inventory },
  ];
  return [{ itemId: '100000001', channels }];
};

test.each([
  ['the warehouse and the stores together', counted(code, 2, 3), 9, 5],
  ['another size does not help', counted('1000000010L', 2, 3), 0, 0],
  ['the product itself, where the service counts none', counted(code, 0, 0), 3, 3],
  ['or was not asked', undefined, 4, 4],
])('%s', (_case, inventory, level, units) => {
  expect(unitsOf({ code, stock: stock(level) }, inventory)).toBe(units);
});

test('sold out is what counts none, or what says so where nobody counts', () => {
  expect(isSoldOut({ stock: stock(0, 'lowStock') }, 0, true)).toBe(true);
  expect(isSoldOut({ stock: stock(0, 'lowStock') }, 0, false)).toBe(false);
  expect(isSoldOut({ stock: stock(5, 'outOfStock') }, 5, false)).toBe(true);
});

test('what is still on its way can be ordered, as on its page', () => {
  expect(unitsOf({ code, stock: { ...(stock(0, 'lowStock') as object), asnQty: 60 } as never })).toBe(60);
});

test('a gift card that nobody counts never runs out', () => {
  const card = { code: '1000000010050', giftCardType: 'PHYSICAL_GIFTCARD' as const, stock: undefined as never };
  expect([true, false].map((isCounted) => isSoldOut(card, unitsOf(card), isCounted))).toEqual([false, false]);
});
