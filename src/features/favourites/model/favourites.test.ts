import { enterEnvironment } from '@/env/testing';
import type { ChannelInventory } from '@/records/product';
import { getAvailableUnits } from './favourites';

const code = '1000000010M';
const createStock = (stockLevel: number, stockLevelStatus = 'inStock') => ({ stockLevel, stockLevelStatus }) as never;
const createInventory = (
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
  ['the units of the warehouse and of the stores', createInventory(code, 2, 3), 9, 5],
  ['no units of another size', createInventory('1000000010L', 2, 3), 0, 0],
  ['the stock in the product if the service reports none', createInventory(code, 0, 0), 3, 3],
  ['the stock in the product without an answer of the service', undefined, 4, 4],
])('the available units of a favourite include %s', (_case, inventory, level, units) => {
  expect(getAvailableUnits({ code, stock: createStock(level) }, inventory)).toBe(units);
});

test.each([
  ['vka_local', 60],
  ['vke_local', 0],
])('%s: units on their way to the warehouse only count if the edition accepts back orders', (name, units) => {
  enterEnvironment(name);
  expect(getAvailableUnits({ code, stock: { stockLevel: 0, stockLevelStatus: 'lowStock', asnQty: 60 } })).toBe(units);
});

test('a gift card without stock data is never out of stock', () => {
  const card = { code: '1000000010050', giftCardType: 'PHYSICAL_GIFTCARD' as const, stock: undefined as never };
  expect(getAvailableUnits(card)).toBeGreaterThan(0);
});
