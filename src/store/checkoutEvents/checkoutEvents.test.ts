import { appState } from '@/platform/device';
import { stage } from '@/platform/stage';
import type { Cart } from '@/records/cart';
import type { PlacedOrder } from '@/records/order';
import {
  CheckoutAbandonedEvents,
  checkoutAbandoned,
  trackCheckoutDeliveryStep,
  trackCheckoutShippingStep,
  trackOrderConfirmation,
  trackPaymentInfoEntered,
  trackPaymentMethodSelection,
  trackPaymentResult,
} from '.';

const usd = (value: number) => ({ value, currencyIso: 'USD', formattedValue: `$${value}` });
const shirt = {
  entryNumber: 0,
  quantity: 2,
  deliveryMode: { code: 'pickup-in-store' },
  product: {
    code: '1000370060283',
    baseProduct: '100037006',
    colorGroup: '10003',
    categories: [{ code: 'tops' }],
    price: { ...usd(20), regularPrice: 25 },
    stock: { stockLevel: 3, stockLevelStatus: 'inStock' },
    images: [{ url: 'a' }],
  },
};
const cart = {
  guid: 'g-1',
  allocatedOrderNumber: 'A1',
  entries: [shirt, { entryNumber: 1, quantity: 1 }],
  subTotal: usd(40),
  deliveryMode: { code: 'ground-net', deliveryCost: usd(5) },
  cncVendor: { cncVendorCode: 'CNC' },
  deliveryAddress: { firstName: 'Ann', line1: '1 Main Street' },
  paymentInfo: { accountHolderName: 'Ann Lee' },
} as unknown as Cart;
const product = {
  product_id: '100037006',
  category: 'tops',
  pdpGroupId: '10003',
  price: 20,
  list_price: 25,
  quantity: 2,
};

const getSentEvents = () => stage.calls('analytics').map(({ op, args }) => [op, ...args] as [string, string, object]);

beforeEach(() => stage.reset());

test('a checkout step is reported with the products and the flattened bag', () => {
  trackCheckoutDeliveryStep(cart, 'Ground');
  const properties = {
    products: [expect.objectContaining(product)],
    checkout_id: 'A1',
    cartData_vellsId: 'g-1',
    cartData_subTotal_value: 40,
    cartData_deliveryMode_deliveryCost_value: 5,
    cartData_deliveryMode_cncNertworkCode: 'CNC',
  };
  const viewed = { event: 'Checkout Step Viewed', step_name: 'Shipping Method', step: 5, shipping_method: 'Ground' };
  expect(getSentEvents()).toEqual([
    ['screen', 'checkout/multi/delivery-method', expect.objectContaining(properties)],
    ['track', 'Checkout Step Viewed', expect.objectContaining({ ...properties, ...viewed })],
  ]);
  expect(getSentEvents()[0]?.[2]).not.toHaveProperty('products.0.images');
});

test('records in events contain no personal or card data', () => {
  trackCheckoutShippingStep(cart);
  trackOrderConfirmation({ ...cart, code: 'A1' } as unknown as PlacedOrder, '');
  const sentText = JSON.stringify(getSentEvents());
  expect(sentText).toContain('"order":{"guid":"g-1"');
  expect(sentText).not.toMatch(/Ann|Main Street/);
});

test.each([
  ['both', { subTotal: usd(100), totalDiscounts: usd(20.1) }, 79.9],
  ['no discount', { subTotal: usd(100) }, 100],
  ['nothing', {}, undefined],
])('the reported revenue of an order with %s', (_what, amounts, revenue) => {
  const vouchers = ['A', 'B'].map((code) => ({ code }));
  const order = { code: '1', allocatedOrderNumber: 'A1', entries: [shirt], appliedVouchers: vouchers, ...amounts };
  trackOrderConfirmation(order as unknown as PlacedOrder, '', { bopis_pick_up_store: 'Austin' }, 'OrderPending');
  const [[, event, properties]] = getSentEvents() as [[string, string, object]];
  expect(event).toBe('OrderPending');
  expect(properties).toMatchObject({ coupon: ', A, B', order_id: 'A1', quantity: 2, bopis_pick_up_store: 'Austin' });
  expect(properties).toHaveProperty('bopis_products.0.product_id', product.product_id);
  expect((properties as { revenue?: number }).revenue).toBe(revenue);
});

test('an order sends a member’s billing address to analytics, but does not identify a guest', () => {
  const billingAddress = { firstName: 'Ann', town: 'Austin', country: { isocode: 'US', name: 'United States' } };
  const order = { code: '1', paymentInfo: { billingAddress } } as PlacedOrder;
  trackOrderConfirmation(order, '');
  expect(getSentEvents().map(([op]) => op)).toEqual(['track', 'track']);
  stage.reset();
  trackOrderConfirmation(order, 'ann@example.com');
  expect(getSentEvents()[0]).toEqual([
    'identify',
    // The MD5 hash of the e-mail address.
    '257c57037d384ae37ea27a07e8a01665',
    {
      address: { city: 'Austin', country: 'United States', postalCode: '', state: '', street: '' },
      firstName: 'Ann',
      lastName: '',
    },
  ]);
});

test('choosing a payment method sends one event with the method in its name, and one with the method as a property', () => {
  trackPaymentMethodSelection([shirt as never], 'Google Pay');
  expect(getSentEvents()).toEqual([
    ['track', 'Google Pay Checkout', expect.objectContaining({ click_name: 'payment method selection' })],
    ['track', 'Payment Method Selected', expect.objectContaining({ order_payment_method: 'google pay' })],
  ]);
});

test('payment events leave out unknown values', () => {
  trackPaymentInfoEntered('venmo', '');
  trackPaymentResult({ resultCode: 'Authorised' });
  expect(getSentEvents()[0]).toEqual(['track', 'Payment Info Entered', { payment_method: 'venmo' }]);
  expect(getSentEvents()[1]?.[2]).toMatchObject({ payment_status: {}, amount: {}, result_code: 'Authorised' });
});

describe('an hour after the checkout has started', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());
  const begin = () => checkoutAbandoned(CheckoutAbandonedEvents.StartTimer, [shirt as never], { cart, close() {} });
  const minutes = (count: number) => jest.advanceTimersByTime(count * 60_000);

  test('the checkout is reported as abandoned once, and a new start begins a new hour', () => {
    jest.spyOn(appState, 'current').mockReturnValue('background');
    begin();
    minutes(40);
    begin();
    minutes(40);
    expect(getSentEvents()).toEqual([]);
    minutes(90);
    expect(getSentEvents()).toEqual([
      [
        'track',
        'Checkout Abandoned',
        {
          orderData: [{ cart: expect.not.objectContaining({ paymentInfo: expect.anything() }) }],
          products: [expect.objectContaining(product)],
          outOfSession: { outOfSession: 'true' },
        },
      ],
    ]);
  });

  test('nothing is reported if an order was placed', () => {
    begin();
    checkoutAbandoned(CheckoutAbandonedEvents.ClearTimer);
    minutes(120);
    expect(getSentEvents()).toEqual([]);
  });
});
