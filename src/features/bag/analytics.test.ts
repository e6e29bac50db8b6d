import { appState } from '@/platform/device';
import { stage } from '@/platform/stage';
import type { Cart } from '@/records/cart';
import { createReduxStore } from '@/store';
import { cartAbandoned, type ReportedCart, trackCartScreen, trackProductQuantityChangedFromCart } from './analytics';
import { trackCodeEntered } from './offers/analytics';

const createPrice = (value: number) => ({ value, currencyIso: 'USD', formattedValue: `$${value}` });
const getSentProperties = () => stage.calls('analytics').map(({ args }) => args[1]);

beforeEach(() => {
  stage.reset();
  createReduxStore();
});

test('the cart event uses the property names that the analytics reports expect, and leaves out zero and missing amounts', () => {
  const totalDiscounts = { ...createPrice(5), hardPriceFormattedValue: '$5' };
  const deliveryMode = { code: 'ground-net', cncNetworkCode: 'CNC' } as unknown as Cart['deliveryMode'];
  const cart: ReportedCart = {
    code: '0001',
    deliveryMode,
    deliveryCost: createPrice(0),
    totalDiscounts,
    totalUnitCount: 2,
  };
  trackCartScreen([], cart);
  expect(getSentProperties()).toEqual([
    expect.objectContaining({
      cartData_code: '0001',
      cartData_deliveryMode_code: 'ground-net',
      cartData_deliveryMode_cncNertworkCode: 'CNC',
      cartData_deliveryMode_supportsEdd: 'false',
      cartData_totalDiscounts_hardPriceFormattedValue: '$5',
      cartData_subTotalWithDiscounts_value: 5,
      cartData_subTotalWithDiscounts_hardPriceFormattedValuev: '$5',
      cartData_totalUnitCount: 2,
      brand: 'Vell',
    }),
  ]);
  expect(getSentProperties()[0]).not.toHaveProperty('cartData_deliveryMode_deliveryCost_value');
  expect(getSentProperties()[0]).not.toHaveProperty('cartData_subTotalWithDiscounts_hardPriceFormattedValue');
});

test('the quantity event reports how many units were added or removed, and their value', () => {
  trackProductQuantityChangedFromCart({ price: createPrice(10) }, -2);
  trackProductQuantityChangedFromCart({ code: '100000002032', baseProduct: '100000002', price: createPrice(19.99) }, 3);
  const unknown = { pdpGroupId: '-', product_id: '-', vka_productId: '-', sku: '-' };
  const colour = { pdpGroupId: '10000', product_id: '100000002', vka_productId: '100000002', sku: '-' };
  expect(getSentProperties()).toEqual([
    expect.objectContaining({ quantity: 2, product_removed_value: 20, ...unknown }),
    expect.objectContaining({ quantity: 3, product_added_value: 59.97, ...colour }),
  ]);
});

test('the event of an abandoned bag says whether the shopper has left the app', () => {
  cartAbandoned();
  jest.spyOn(appState, 'current').mockReturnValueOnce('background');
  cartAbandoned();
  expect(getSentProperties()).toEqual([{}, { outOfSession: 'true' }]);
});

test('events about promo codes describe products in the same way as the events of the product page', () => {
  const product = { code: '100000002032', baseProduct: '100000002', price: createPrice(19.99) };
  trackCodeEntered('SAVE10', [{ product, quantity: 1 }] as never);
  const products = [
    expect.objectContaining({ product_id: '100000002032', pdpGroupId: '100000002', price_value: 19.99 }),
  ];
  expect(getSentProperties()[0]).toMatchObject({ promo_code_entered: 'SAVE10', products });
});
