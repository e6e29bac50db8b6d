import merge from 'lodash/merge';
import { isIncludedInOrder } from '@/commerce/reservations';
import { enterEnvironment } from '@/env/testing';
import { getOrderAmounts, isFreeForMembers } from '@/features/bag';
import { tr } from '@/i18n';
import { createReduxStore } from '@/store';
import { americanDelivery, europeanDelivery } from '../editions/delivery';
import { readCheckout } from './checkout';
import { formatDeliveryEstimate } from './deliveryTexts';
import { emptyAlternatePerson, getInitialPickupValues, toPickupDetails } from './pickupForm';
import { listPromoCodes } from './summary';

const createCheckout = (state: object) => readCheckout(merge({}, createReduxStore().getState(), state));
const createPrice = (value: number) => ({ value, formattedValue: `$${value}.00`, currencyIso: 'USD' });

test('gift wrap and a gift card have their own lines, and the total is the remaining amount', () => {
  const checkout = createCheckout({
    cart: {
      data: {
        entries: [{ product: {} }, { entryNumber: 995, product: { price: createPrice(5) } }],
        hasGiftWrapEntry: true,
        subTotal: createPrice(60),
        deliveryCost: createPrice(15),
        totalTax: createPrice(4),
        totalPriceWithTax: createPrice(84),
        additionalPaymentInfos: [{ maskedNumber: '****0025', appliedAmount: createPrice(25) }],
        totalPriceWithTaxMinusGiftCard: createPrice(59),
      },
    },
  });
  expect(getOrderAmounts(checkout, tr).map(({ line, value }) => [line, value])).toEqual([
    ['subtotal', '$60.00'],
    ['giftCard', '-$25.00'],
    ['shipping', '$15.00'],
    ['giftWrap', '$5.00'],
    ['tax', '$4.00'],
    ['total', '$59.00'],
  ]);
});

test.each([
  ['vka_local', false, '$20.00'],
  ['vka_local', true, '-$20.00'],
  ['vke_local', false, '-$20.00'],
  ['merak_local', false, '₹20.00'],
])('%s, feature "CartPromoCarousel" %s: the discount is shown as %s', (environment, enabled, expected) => {
  enterEnvironment(environment);
  const features = [{ feature: 'CartPromoCarousel', enabled, versionSupported: '1.0.0' }];
  const checkout = createCheckout({
    baseStore: { data: { features } },
    cart: { data: { totalDiscounts: createPrice(20) } },
  });
  expect(getOrderAmounts(checkout, tr)).toContainEqual(expect.objectContaining({ line: 'discount', value: expected }));
  enterEnvironment('vka_local');
});

test('each promotion code is listed once, and gifts that are declined or out of stock are left out', () => {
  const appliedVouchers = [
    { code: 'SAVE10', voucherCode: 'a', coupon_item_id: '1' },
    { code: 'SAVE10', voucherCode: 'b', coupon_item_id: '1' },
  ];
  const gift = { product: { code: '2' }, freeGift: true, fulfilled: true };
  const entries = [{ product: { code: '1' } }, { ...gift, fulfilled: false }, gift];
  const reservationDetails = { reservationItems: [{ id: '2', isAllocated: false }] };
  const checkout = createCheckout({ cart: { data: { appliedVouchers, entries }, reservationDetails } });
  expect(listPromoCodes(checkout)).toEqual(['SAVE10']);
  expect(
    checkout.entries.map((entry) => isIncludedInOrder(entry, reservationDetails.reservationItems as never)),
  ).toEqual([true, false, false]);
});

const standardDelivery = {
  code: 'ground-net',
  name: 'Standard',
  description: '3-5 Days',
  omsShipCode: 'GRND',
  supportsSfs: true,
  deliveryCost: createPrice(0),
  estimatedDeliveryDate: '2027-01-07',
};
const createReservedState = (shipVia: string) => ({
  cart: {
    reservationDetails: {
      reservationItems: [{ shipVia, allocationDetails: [{ committedDeliveryDate: '01/05/27 17:00' }] }],
    },
  },
});

test.each([
  ['the Americas', americanDelivery, {}, 'Est. Delivery Date: Thursday, January\u00a07th'],
  [
    'the Americas, for a pre-order',
    americanDelivery,
    { cart: { data: { entries: [{ product: { preOrder: true } }] } } },
    'Est. Delivery: 3-5 days from the estimated ship date',
  ],
  ['Europe', europeanDelivery, {}, 'Est. Delivery Date: 07/01/2027'],
  [
    'Europe, with the delivery mode that was reserved',
    europeanDelivery,
    createReservedState('GRND'),
    'Est. Delivery Date: 05/01/2027',
  ],
  [
    'Europe, with another delivery mode',
    europeanDelivery,
    createReservedState('AIR'),
    'Est. Delivery Date: 07/01/2027',
  ],
])('the delivery date in %s', (_where, rules, state, text) => {
  expect(formatDeliveryEstimate(tr, rules, standardDelivery, createCheckout(state))).toBe(text);
});

test.each([
  ['free', 'ground-net', 0, true],
  ['the cost that the bag has for it', 'ground-net', 8, false],
  ['free, even if the selected faster mode has a cost', 'secondday-ups-gross', 15, true],
  ['not free for gift cards, even if a faster mode is selected', 'secondday-ups-gross', 15, false, 'PhysicalGiftCard'],
])('standard delivery for members: %s', (_what, code, cost, isFree, pdpGroupId = 'shirt') => {
  const user = { data: { loyaltyCustomer: true } };
  const data = { deliveryMode: { code }, deliveryCost: createPrice(cost), entries: [{ product: { pdpGroupId } }] };
  expect(isFreeForMembers(standardDelivery, createCheckout({ user, cart: { data } }))).toBe(isFree);
});

describe('the form for the pickup person', () => {
  const parcel = { firstName: 'Ann', lastName: 'Lee', phone: '4155550111' };
  const defaultAddress = { firstName: 'Sam', phone: '4155550100' };
  const user = { data: { uid: 'sam@example.com', firstName: 'Samuel', lastName: 'Rivera', defaultAddress } };
  const pickedUp = { product: {}, deliveryMode: { code: 'pickup-in-store' } };
  const saved = { firstName: 'Kim', lastName: 'Park', email: 'kim@example.com', phoneNumber: '4155550199' };

  test.each([
    ['is preset from the delivery address', [{ product: {} }, pickedUp], {}, ['Ann', 'Lee', '4155550111']],
    ['is the member, if nothing is shipped', [pickedUp], {}, ['Sam', 'Rivera', '4155550100']],
    [
      'stays the one who was entered before',
      [pickedUp],
      { pickupInfo: { pickupPerson: saved } },
      ['Kim', 'Park', '4155550199'],
    ],
  ])('the pickup person %s', (_who, entries, more, expected) => {
    const values = getInitialPickupValues(
      createCheckout({ user, cart: { data: { entries, deliveryAddress: parcel, ...more } } }),
    );
    expect([values.firstName, values.lastName, values.phoneNumber]).toEqual(expected);
    // Text messages need the shopper's consent.
    expect(values).toMatchObject({ email: 'sam@example.com', smsConsent: false });
  });

  test('the pickup person has the phone number of the saved address, which is newer than the member record', () => {
    const book = [{ id: '1', phone: '4155550122', defaultAddress: true }];
    const checkout = createCheckout({ user, cart: { data: { entries: [pickedUp] } } });
    expect(getInitialPickupValues(checkout, book).phoneNumber).toBe('4155550122');
  });

  test('a second person can be removed, and curbside pickup is off if the store does not offer it', () => {
    const pickupInfo = { pickupPerson: saved, alternativePickupPerson: saved, curbside: true };
    const values = getInitialPickupValues(createCheckout({ user, cart: { data: { pickupInfo } } }));
    expect(toPickupDetails(values, true)).toMatchObject({
      curbside: true,
      alternativePickupPerson: { firstName: 'Kim' },
    });
    expect(toPickupDetails({ ...values, ...emptyAlternatePerson }, false)).toMatchObject({
      curbside: false,
      alternativePickupPerson: { firstName: '', lastName: '', email: '' },
    });
  });
});
