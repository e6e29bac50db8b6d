import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import type { Checkout } from '../../model/checkout';
import { getEuropeanPaymentLines } from './lines';

const offered = {
  paymentTypes: ['klarna', 'klarna_paynow', 'paypal', 'dotpay', 'scheme', 'visa'],
  paymentMethods: [{ type: 'ideal', name: 'iDEAL' }],
};
const savedCards = [
  { id: 'old', expiryMonth: '01', expiryYear: '2020' },
  { id: 'good', expiryMonth: '09', expiryYear: '2099', defaultPayment: true },
];

const listPaymentMethods = (isocode: string, deliveryAddress?: object) =>
  getEuropeanPaymentLines({
    cart: { deliveryAddress },
    offered,
    savedCards,
    shop: { applepayEnabled: true, country: { isocode } },
  } as unknown as Checkout);

beforeAll(() => {
  enterEnvironment('vke_local');
  stage.emit('device', 'change', { os: 'ios' });
});

const createPickupPoint = (isocode: string) => ({ cnC: true, country: { isocode } });

test.each([
  ['NL', undefined, 'ideal apple paypal newCC klarna klarna_paynow dotpay old good'],
  ['PL', undefined, 'dotpay newCC apple paypal klarna klarna_paynow ideal old good'],
  // Wallets have their own address, so they cannot pay for a delivery to a pickup point. Outside Norway, Klarna accepts
  // pickup points only for immediate payments (`klarna_paynow`).
  ['DE', createPickupPoint('DE'), 'paypal newCC klarna_paynow dotpay ideal old good'],
  ['NO', createPickupPoint('NO'), 'paypal newCC klarna_paynow klarna dotpay ideal old good'],
])('in %s, with the delivery address %j, the payment methods are %s', (country, address, keys) => {
  expect(listPaymentMethods(country, address).map(({ card, mode }) => card?.id ?? mode)).toEqual(keys.split(' '));
});

test('an expired card cannot be chosen', () => {
  const saved = listPaymentMethods('GB').filter(({ card }) => card);
  expect(saved.map(({ disabled, isDefault = false }) => [disabled, isDefault])).toEqual([
    [true, false],
    [false, true],
  ]);
});
