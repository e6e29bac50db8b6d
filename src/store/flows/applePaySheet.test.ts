import { vellsDataSource } from '@/data';
import type { PaymentAddress, PaymentDetails } from '@/platform/payments';
import { stage } from '@/platform/stage';
import type { CartEntry } from '@/records/cart';
import type { ApplePaySheet } from '@/records/payment';
import { actionCreators } from '../actions';
import { withStore } from '../testing';
import { createApplePayDetails, createApplePaySheet } from './applePaySheet';
import { createAmericanDeliveryModeCheck } from './walletEditions';

const { dispatch, client } = withStore();

const deliveryModeIds = ['ground-net', 'secondday-ups-gross', 'same-day-delivery'];
const createSheetData = (amount = '10') =>
  ({
    currencyCode: 'USD',
    lineItems: [{ label: 'Subtotal', amount }],
    shippingMethods: deliveryModeIds.map((identifier) => ({ identifier, label: identifier, detail: '', amount: '0' })),
    total: { amount },
  }) as ApplePaySheet;
const storeStock = { dcGroupQuantity: 0, atcQuantity: 2 };
const [ground, secondDay] = deliveryModeIds;

test.each([
  ['all but same-day delivery', {}, [ground, secondDay]],
  ['only ground from a store', { availabilities: [storeStock] }, [ground]],
  [
    'two-day from a store that supports it',
    { availabilities: [storeStock], prevReservationDetails: { show2Day: true } },
    [ground, secondDay],
  ],
  ['all if the stock was not checked', { availabilities: [storeStock, { skipRequest: true }] }, [ground, secondDay]],
  ['only ground for a pre-order', { cartEntries: [{ product: { preOrder: true } } as CartEntry] }, [ground]],
])('delivery modes in the Apple Pay sheet: %s', (_what, order, expected) => {
  expect(
    createApplePayDetails(createSheetData(), createAmericanDeliveryModeCheck(order)).shippingOptions?.map(
      ({ id }) => id,
    ),
  ).toEqual(expected);
});

const createAddress = (city: string, postalCode: string): PaymentAddress => ({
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
const austin = createAddress('Austin', '78701');
const unknownAddress = createAddress('Austin', '00000');

const order = { countryCode: 'US', currencyCode: 'USD', availabilities: [storeStock], cartEntries: [] };
const getShownTotals = () =>
  stage.calls('payments', 'show').map(({ args }) => {
    const { invalidShipping, total } = args[1] as PaymentDetails;
    return [total.amount.value, invalidShipping];
  });

beforeEach(() => {
  stage.reset();
  actionCreators.baseStore.forceUpdate(dispatch, { isSfsEligible: true });
});
afterEach(() => jest.restoreAllMocks());

test('the totals change with the address, and a store ships only to a verified address', async () => {
  const tax = jest.spyOn(vellsDataSource.cart, 'applePayCalculateTax').mockResolvedValueOnce(createSheetData());
  tax.mockResolvedValueOnce(createSheetData('11'));
  tax.mockRejectedValueOnce(new Error('away')).mockResolvedValueOnce(createSheetData('12'));
  for (const shippingAddress of [unknownAddress, unknownAddress, austin])
    stage.scriptNextAnswer('payments', 'show', { shippingAddress });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { show, isVerified } = createApplePaySheet(order, createSheetData());
  await show();
  expect(getShownTotals()).toEqual([
    ['10', false],
    ['11', true],
    // If the new totals cannot be fetched, the last ones stay.
    ['11', true],
    ['12', false],
  ]);
  expect(await isVerified()).toBe(true);
  expect(stage.calls('analytics', 'track').map(({ args }) => args[0])).toContain(
    'Apple Pay Place Order - Unverified Address Error',
  );
});

test('if an address in the sheet has the town and postal code of the bag’s address, the sheet shows the bag’s own total', async () => {
  actionCreators.cart.forceUpdate(dispatch, { deliveryAddress: { town: 'Austin', postalCode: '78701' } } as never);
  jest.spyOn(vellsDataSource.cart, 'applePayCalculateTax').mockResolvedValue(createSheetData('11'));
  jest.spyOn(vellsDataSource.cart, 'applePayRequestData').mockResolvedValue(createSheetData('10.83'));
  for (const shippingAddress of [unknownAddress, austin])
    stage.scriptNextAnswer('payments', 'show', { shippingAddress });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { show, total } = createApplePaySheet(order, createSheetData());
  await show();
  expect(getShownTotals().map(([amount]) => amount)).toEqual(['11', '11', '10.83']);
  expect(total()).toBe('10.83');
  actionCreators.cart.forceUpdate(dispatch, { deliveryAddress: undefined });
});

test('choosing a delivery mode before an address shows no error about the address', async () => {
  jest.spyOn(vellsDataSource.cart, 'applePayCalculateShippingTax').mockResolvedValue(createSheetData('13'));
  stage.scriptNextAnswer('payments', 'show', { shippingOption: 'ground-net' });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { show, isVerified } = createApplePaySheet({ ...order, pickupOnly: true }, createSheetData());
  await show();
  expect(getShownTotals()).toEqual([
    ['10', false],
    ['13', false],
  ]);
  expect(await isVerified()).toBe(false);
});

test('after a failed address check, the address counts as unverified, but the sheet shows no error', async () => {
  jest.spyOn(vellsDataSource.cart, 'applePayCalculateTax').mockResolvedValue(createSheetData());
  jest.spyOn(client.network, 'get').mockRejectedValue(new Error('away'));
  stage.scriptNextAnswer('payments', 'show', { shippingAddress: austin });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { show, isVerified } = createApplePaySheet(order, createSheetData());
  await show();
  expect(getShownTotals()).toEqual([
    ['10', false],
    ['10', false],
  ]);
  expect(await isVerified()).toBe(false);
});
