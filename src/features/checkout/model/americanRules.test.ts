import merge from 'lodash/merge';
import { createReduxStore } from '@/store';
import { countItems, getRows, isComplete, isPaymentModeKept } from './americanRules';
import { readCheckout } from './checkout';

const createTestCheckout = (cart: object) => readCheckout(merge({}, createReduxStore().getState(), { cart }));

const shirt = { product: { code: '1' } };
const pickupEntry = { ...shirt, deliveryMode: { code: 'pickup-in-store' }, deliveryPointOfService: { name: '7' } };
const eGiftCard = { product: { code: '2', pdpGroupId: 'vellgiftcards' } };
const deliveryOrderGroups = [{ entries: [{ egiftCardExtraInfo: { recipientEmail: 'ann@example.com' } }] }];
const person = { firstName: 'Sam', lastName: 'Rivera', email: 'sam@example.com', phoneNumber: '4155550100' };
const reservation = { allocatedOrderNumber: 'A1', skipRequest: true, reservationItems: [] };
const contactDetails = { email: 'sam@example.com', phone: '4155550100' };
const deliveryAddress = { ...contactDetails, line1: '1 Main St' };

test.each([
  ['no delivery mode', {}, true],
  ['a delivery mode', { deliveryModes: [{ code: 'ground-net' }] }, false],
  ['delivery modes that could not be read', { requests: { setDeliveryMode: { error: {} } } }, false],
  [
    'no delivery mode for a pickup with a free gift',
    { data: { entries: [pickupEntry, { ...shirt, freeGift: true }] } },
    false,
  ],
])('whether an address is out of reach if the shop offers %s', (_offer, cart, isOutOfReach) => {
  const shipped = { data: { entries: [shirt], deliveryAddress }, deliveryModes: [] };
  expect(createTestCheckout(merge({}, shipped, cart))).toMatchObject({ isOutOfReach });
});

test.each<[string, object, string[], boolean]>([
  [
    'an order without an address',
    { data: { entries: [shirt] } },
    ['shipping', 'delivery', 'payment', 'summary'],
    false,
  ],
  [
    'a reserved order',
    {
      data: {
        entries: [shirt],
        allocatedOrderNumber: 'A1',
        deliveryAddress,
        deliveryMode: { code: 'ground-net' },
      },
      reservationDetails: reservation,
    },
    ['shipping', 'delivery', 'payment', 'summary'],
    true,
  ],
  [
    'a reserved order without a delivery mode',
    { data: { entries: [shirt], allocatedOrderNumber: 'A1', deliveryAddress }, reservationDetails: reservation },
    ['shipping', 'delivery', 'payment', 'summary'],
    false,
  ],
  [
    'a pre-order for which two-day delivery is too fast',
    {
      data: {
        entries: [{ product: { code: '1', preOrder: true } }],
        allocatedOrderNumber: 'A1',
        deliveryAddress,
        deliveryMode: { code: 'secondday-ups-gross' },
      },
      deliveryModes: [{ code: 'ground-net' }],
      reservationDetails: reservation,
    },
    ['shipping', 'delivery', 'payment', 'summary'],
    false,
  ],
  [
    'a product from a store, for which overnight delivery is too fast',
    {
      data: {
        entries: [shirt],
        allocatedOrderNumber: 'A1',
        deliveryAddress,
        deliveryMode: { code: 'overnight-ups-gross' },
      },
      deliveryModes: [{ code: 'ground-net' }],
      multiAvailability: [{ itemName: '1', dcGroupQuantity: 0, atcQuantity: 3 }],
      reservationDetails: { ...reservation, skipRequest: false, requestDetails: { isAllAllocated: true } },
    },
    ['shipping', 'delivery', 'payment', 'summary'],
    false,
  ],
  [
    'a pre-order in a shop that offers no slower delivery',
    {
      data: {
        entries: [{ product: { code: '1', preOrder: true } }],
        allocatedOrderNumber: 'A1',
        deliveryAddress,
        deliveryMode: { code: 'secondday-ups-gross' },
      },
      deliveryModes: [{ code: 'secondday-ups-gross' }],
      reservationDetails: reservation,
    },
    ['shipping', 'delivery', 'payment', 'summary'],
    true,
  ],
  ['a wallet', { paymentMode: 'apple', data: { entries: [shirt] } }, ['payment', 'summary'], true],
  [
    'PayPal express',
    { paymentMode: 'paypal', paypalExpress: true, data: { entries: [shirt], deliveryAddress } },
    ['payment', 'summary'],
    false,
  ],
  [
    'PayPal express without an address',
    { paymentMode: 'paypal', paypalExpress: true, data: { entries: [shirt] } },
    ['shipping', 'payment', 'summary'],
    false,
  ],
  [
    'PayPal express with an address that is out of reach',
    { paymentMode: 'paypal', paypalExpress: true, data: { entries: [shirt], deliveryAddress }, deliveryModes: [] },
    ['shipping', 'payment', 'summary'],
    false,
  ],
  [
    'PayPal express with an address to which no store ships',
    {
      paymentMode: 'paypal',
      paypalExpress: true,
      data: { entries: [shirt] },
      requests: { reserveItems: { error: { uiMessage: 'Unknown address' } } },
    },
    ['shipping', 'payment', 'summary'],
    false,
  ],
  ['a pickup without a pickup person', { data: { entries: [pickupEntry] } }, ['pickup', 'payment', 'summary'], false],
  [
    'a pickup with a pickup person',
    { data: { entries: [pickupEntry], pickupInfo: { pickupPerson: person } } },
    ['pickup', 'payment', 'summary'],
    true,
  ],
  [
    'curbside pickup in a store that does not offer it',
    {
      data: {
        entries: [{ ...pickupEntry, deliveryPointOfService: { name: '7', curbsidePickupAllowed: false } }],
        pickupInfo: { pickupPerson: person, curbside: true },
      },
    },
    ['pickup', 'payment', 'summary'],
    false,
  ],
  [
    'a pickup person without a phone number, with a wallet',
    {
      paymentMode: 'googlePay',
      data: { entries: [pickupEntry], pickupInfo: { pickupPerson: { ...person, phoneNumber: '' } } },
    },
    ['pickup', 'payment', 'summary'],
    false,
  ],
  [
    'an e-gift card',
    { data: { entries: [eGiftCard], deliveryAddress, deliveryOrderGroups } },
    ['buyer', 'eGiftCard', 'payment', 'summary'],
    true,
  ],
  [
    'an e-gift card without a recipient',
    { data: { entries: [eGiftCard], deliveryAddress } },
    ['buyer', 'eGiftCard', 'payment', 'summary'],
    false,
  ],
  [
    'an e-gift card without a recipient, with a wallet',
    { paymentMode: 'googlePay', data: { entries: [eGiftCard] } },
    ['eGiftCard', 'payment', 'summary'],
    false,
  ],
  [
    'an e-gift card whose buyer has no phone number',
    { data: { entries: [eGiftCard], deliveryAddress: { email: 'sam@example.com' }, deliveryOrderGroups } },
    ['buyer', 'eGiftCard', 'payment', 'summary'],
    false,
  ],
])('the rows of the checkout overview for %s', (_what, cart, rows, canGoOn) => {
  const checkout = createTestCheckout(cart);
  expect(getRows(checkout, true).map(({ name }) => name)).toEqual(rows);
  expect(isComplete(checkout)).toBe(canGoOn);
});

test('the number of items does not include declined free gifts', () => {
  const gift = { ...shirt, freeGift: true };
  expect(countItems(createTestCheckout({ data: { totalItems: 3, entries: [shirt, gift] } }))).toBe(2);
  const reservationDetails = { reservationItems: [{ id: '1', isAllocated: true }] };
  const cartWithGift = { totalItems: 3, entries: [shirt, { ...gift, fulfilled: true }] };
  expect(countItems(createTestCheckout({ data: cartWithGift, reservationDetails }))).toBe(3);
});

test.each([
  ['newCC', {}, false],
  ['newCC', { newCCInfo: { tokenInfo: {} } }, true],
  ['giftcard', {}, true],
  ['venmo', {}, false],
  ['apple', {}, false],
])('whether the payment method %s with %j stays selected when the checkout opens: %s', (paymentMode, cart, isKept) => {
  expect(isPaymentModeKept(createTestCheckout({ ...cart, paymentMode }))).toBe(isKept);
});
