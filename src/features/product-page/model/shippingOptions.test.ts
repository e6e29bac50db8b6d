import { formatShipDate } from '@/commerce/deliveryDates';
import { tr } from '@/i18n';
import type { Offer } from './offer';
import { getPinCodeOption, getShippingOptions } from './shippingOptions';

const variant = {
  code: '1000000010M',
  upc: '',
  displaySizeDescription: 'M',
  stock: { stockLevel: 0, stockLevelStatus: 'lowStock' as const, asnQty: 10, asnDate: '2027-03-05' },
};
const offer: Offer = {
  product: { code: '100000001' },
  variant,
  quantity: 1,
  fulfilment: 'ship',
  shipStock: 5,
  limitPer: 'colour' as const,
  hasStore: false,
  allowance: 6,
  isNotified: false,
  preOrderEnabled: true,
  backOrderEnabled: true,
};
const pickupState = { isChecking: false, isSizeWanted: false };
const pickupOffer = { fulfilment: 'bopis' as const, hasStore: true };

test.each<[Partial<Offer>, Partial<typeof pickupState>, [string, string, string, string]]>([
  [{}, {}, ['In Stock to ship', 'valid', 'Select store to see if item is in stock', 'inactive']],
  [
    { shipStock: 0, hasStore: true, storeStock: 0 },
    {},
    ['Out of Stock to ship. Get notified when it’s back.', 'error', 'Out of Stock at your selected store.', 'inactive'],
  ],
  [
    { shipStock: undefined },
    {},
    ['Checking Stock...', 'active', 'Select store to see if item is in stock', 'inactive'],
  ],
  [
    { product: { code: '1', backOrder: true } },
    { isChecking: true },
    ['Ships by MARCH 5, 2027', 'valid', 'Checking Stock...', 'inactive'],
  ],
  [
    { product: { code: '1', preOrder: true, preOrderShipDate: '2027-04-01' } },
    {},
    ['Ships by APRIL 1, 2027', 'valid', 'Select store to see if item is in stock', 'inactive'],
  ],
  [
    { ...pickupOffer, storeStock: 3, quantity: 4 },
    {},
    ['In Stock to ship', 'inactive', 'Quantity not available at your selected store', 'error'],
  ],
  [
    { ...pickupOffer, storeStock: 3 },
    {},
    ['In Stock to ship', 'inactive', 'Your pickup will be ready by next business day', 'valid'],
  ],
  [
    { variant: undefined },
    { isSizeWanted: true },
    ['Select size to see if item is in stock', 'error', 'Select size to see if item is in stock', 'inactive'],
  ],
])('the texts for shipping and pickup, with the offer %j and the pickup state %j', (changes, pickup, expected) => {
  const options = getShippingOptions({ ...offer, ...changes }, { ...pickupState, ...pickup }, tr);
  expect(options.flatMap(({ subTitle, subTitleState }) => [subTitle, subTitleState])).toEqual(expected);
});

test('the text about delivery leaves out a missing or unreadable date', () => {
  expect([undefined, '', 'soon', '2027-03-05T10:00:00+0000'].map((text) => formatShipDate(tr, text))).toEqual([
    undefined,
    undefined,
    undefined,
    'MARCH 5, 2027',
  ]);
});

test.each<[Partial<Offer>, object | undefined, string, string]>([
  [{ variant: undefined }, undefined, 'Select size to see if item is in stock', 'active'],
  [{ shipStock: undefined }, { checkedPinCode: '560001' }, 'Checking Stock...', 'active'],
  [{ shipStock: 0 }, { checkedPinCode: '560001' }, 'Out of Stock to ship. Get notified when it’s back.', 'error'],
  [{}, undefined, 'In Stock to ship', 'valid'],
  [{}, { checkedPinCode: '560001', delivery_codes: [{}] }, 'In stock to ship. Eligible for delivery.', 'valid'],
  [
    {},
    { checkedPinCode: '999999', delivery_codes: [] },
    'In stock to ship. Ineligible for delivery to this pin code.',
    'error',
  ],
])(
  'the text about delivery, with the offer %j and the pin code check %j',
  (changes, check, subTitle, subTitleState) => {
    expect(getPinCodeOption(check, { ...offer, ...changes }, tr)).toMatchObject({ subTitle, subTitleState });
  },
);
