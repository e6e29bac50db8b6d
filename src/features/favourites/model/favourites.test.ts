import { enterEnvironment } from '@/env/testing';
import type { ChannelInventory } from '@/records/product';
import { unitsOf } from './favourites';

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

test.each([
  ['vka_local', 60],
  ['vke_local', 0],
])('%s: what is still on its way can be ordered where its page sells it', (name, units) => {
  enterEnvironment(name);
  expect(unitsOf({ code, stock: { stockLevel: 0, stockLevelStatus: 'lowStock', asnQty: 60 } })).toBe(units);
});

test('a gift card that nobody counts never runs out', () => {
  const card = { code: '1000000010050', giftCardType: 'PHYSICAL_GIFTCARD' as const, stock: undefined as never };
  expect(unitsOf(card)).toBeGreaterThan(0);
});
