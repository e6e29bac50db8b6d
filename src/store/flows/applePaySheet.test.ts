import { vellsDataSource } from '@/data';
import type { PaymentAddress, PaymentDetails } from '@/platform/payments';
import { stage } from '@/platform/stage';
import type { CartEntry } from '@/records/cart';
import type { ApplePaySheet } from '@/records/payment';
import { actionCreators } from '../actions';
import { withStore } from '../testing';
import { applePayDetails, openApplePaySheet } from './applePaySheet';
import { americanOffers } from './walletTrades';

const { dispatch, client } = withStore();

const ways = ['ground-net', 'secondday-ups-gross', 'same-day-delivery'];
const sheet = (amount = '10') =>
  ({
    currencyCode: 'USD',
    lineItems: [{ label: 'Subtotal', amount }],
    shippingMethods: ways.map((identifier) => ({ identifier, label: identifier, detail: '', amount: '0' })),
    total: { amount },
  }) as ApplePaySheet;
const inStore = { dcGroupQuantity: 0, atcQuantity: 2 };
const [ground, secondDay] = ways;

test.each([
  ['anything but the same day', {}, [ground, secondDay]],
  ['from a store, by ground', { availabilities: [inStore] }, [ground]],
  [
    'from a store, in two days where that works',
    { availabilities: [inStore], prevReservationDetails: { show2Day: true } },
    [ground, secondDay],
  ],
  ['what nobody has checked', { availabilities: [inStore, { skipRequest: true }] }, [ground, secondDay]],
  ['what is ordered ahead', { cartEntries: [{ product: { preOrder: true } } as CartEntry] }, [ground]],
])('ways to send: %s', (_what, order, expected) => {
  expect(applePayDetails(sheet(), americanOffers(order)).shippingOptions?.map(({ id }) => id)).toEqual(expected);
});

const address = (city: string, postalCode: string): PaymentAddress => ({
  recipient: '',
  addressLine: ['1 Main Street'],
  city,
  dependentLocality: '',
  region: 'TX',
  postalCode,
  country: 'US',
  sortingCode: '',
  phone: '',
});
const austin = address('Austin', '78701');
const nowhere = address('Austin', '00000');

const order = { countryCode: 'US', currencyCode: 'USD', availabilities: [inStore], cartEntries: [] };
const shown = () =>
  stage.calls('payments', 'show').map(({ args }) => {
    const { invalidShipping, total } = args[1] as PaymentDetails;
    return [total.amount.value, invalidShipping];
  });

beforeEach(() => {
  stage.reset();
  actionCreators.baseStore.forceUpdate(dispatch, { isSfsEligible: true });
});
afterEach(() => jest.restoreAllMocks());

test('the totals follow the address, which a store only sends to when it exists', async () => {
  const tax = jest.spyOn(vellsDataSource.cart, 'applePayCalculateTax').mockResolvedValueOnce(sheet());
  tax.mockResolvedValueOnce(sheet('11'));
  tax.mockRejectedValueOnce(new Error('away')).mockResolvedValueOnce(sheet('12'));
  for (const shippingAddress of [nowhere, nowhere, austin]) stage.once('payments', 'show', { shippingAddress });
  stage.once('payments', 'show', 'authorise');
  const { show, isVerified } = openApplePaySheet(order, sheet());
  await show();
  expect(shown()).toEqual([
    ['10', false],
    ['11', true],
    // Without new totals the last ones stay.
    ['11', true],
    ['12', false],
  ]);
  expect(await isVerified()).toBe(true);
  expect(stage.calls('analytics', 'track').map(({ args }) => args[0])).toContain(
    'Apple Pay Place Order - Unverified Address Error',
  );
});

test('a way of delivery that is chosen before any address refuses none', async () => {
  jest.spyOn(vellsDataSource.cart, 'applePayCalculateShippingTax').mockResolvedValue(sheet('13'));
  stage.once('payments', 'show', { shippingOption: 'ground-net' });
  stage.once('payments', 'show', 'authorise');
  const { show, isVerified } = openApplePaySheet({ ...order, pickupOnly: true }, sheet());
  await show();
  expect(shown()).toEqual([
    ['10', false],
    ['13', false],
  ]);
  expect(await isVerified()).toBe(false);
});

test('an address counts as unknown when nobody can say, but not as wrong', async () => {
  jest.spyOn(vellsDataSource.cart, 'applePayCalculateTax').mockResolvedValue(sheet());
  jest.spyOn(client.network, 'get').mockRejectedValue(new Error('away'));
  stage.once('payments', 'show', { shippingAddress: austin });
  stage.once('payments', 'show', 'authorise');
  const { show, isVerified } = openApplePaySheet(order, sheet());
  await show();
  expect(shown()).toEqual([
    ['10', false],
    ['10', false],
  ]);
  expect(await isVerified()).toBe(false);
});
