import merge from 'lodash/merge';
import { ELECTRONIC_CARD_PDPID } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { fillRuntime } from '@/core/runtime';
import { createReduxStore } from '@/store';
import { type OfferedPayments, readCheckout } from '../../model/checkout';
import { getPaymentHandler } from '../types';
import { vkaPayments } from '.';

const createPrice = (value: number) => ({ value, currencyIso: 'USD', formattedValue: `$${value}` });
const cards = [{ id: 'a' }, { id: 'b', defaultPayment: true }];
const afterPayConfig = { minimumAmount: 35, maximumAmount: 1000, currency: 'USD' };

function listPaymentMethods(cart: object, offered: OfferedPayments = {}) {
  const features = [{ feature: 'Afterpay_Enabled', enabled: true }];
  const slices = {
    baseStore: { data: { afterPayConfig, features } },
    paymentInfos: { data: { payments: cards } },
    cart,
  };
  const state = merge({}, createReduxStore().getState(), slices);
  fillRuntime({ getState: () => state });
  return vkaPayments.lines(readCheckout(state, offered)).map(({ mode, card }) => card?.id ?? mode);
}

const { newCC, newCardForm, paypal, venmo, afterPay } = PaymentMode;
const eGiftCard = { product: { pdpGroupId: ELECTRONIC_CARD_PDPID }, quantity: 1 };

test.each<[string, object, OfferedPayments, string[]]>([
  [
    'a bag that is too expensive for Afterpay',
    { data: { totalPriceWithTax: createPrice(1000.01) } },
    {},
    ['a', 'b', newCardForm, paypal],
  ],
  [
    'a bag that Afterpay accepts',
    { data: { totalPriceWithTax: createPrice(35) } },
    {},
    ['a', 'b', newCardForm, paypal, afterPay],
  ],
  [
    'a bag with an e-gift card',
    { data: { totalPriceWithTax: createPrice(100), entries: [eGiftCard] } },
    {},
    ['a', 'b', newCardForm, paypal],
  ],
  [
    'a bag that a gift card pays in part',
    { data: { totalPriceWithTax: createPrice(100), totalPriceWithTaxMinusGiftCard: createPrice(60) } },
    {},
    ['a', 'b', newCardForm, paypal],
  ],
  [
    'a shopper who has just entered a card',
    { newCCInfo: { tokenInfo: {} } },
    {},
    [newCC, 'a', 'b', newCardForm, paypal],
  ],
  ['a phone with the Venmo app', {}, { venmo: true }, ['a', 'b', newCardForm, paypal, venmo]],
  [
    'a shopper whose Venmo account is known',
    { venmoInfo: { user: '@sam' } },
    { venmo: true },
    [venmo, 'a', 'b', newCardForm, paypal],
  ],
  ['a known Venmo account without the app', { venmoInfo: { user: '@sam' } }, {}, ['a', 'b', newCardForm, paypal]],
])('the payment methods for %s', (_what, cart, offered, expected) => {
  expect(listPaymentMethods(cart, offered)).toEqual(expected);
});

test('an Afterpay loan is only valid for the total that it was approved for, and not together with a gift card', () => {
  const isReady = (data: object) => {
    const user = { data: { afterPayDetails: { token: 'T1', total: 100 } } };
    const state = merge({}, createReduxStore().getState(), { cart: { paymentMode: afterPay, data }, user });
    return getPaymentHandler(vkaPayments, afterPay).isReady(readCheckout(state));
  };
  const bag = { totalPriceWithTax: createPrice(100) };
  const others = [{ totalPriceWithTax: createPrice(90) }, { ...bag, totalPriceWithTaxMinusGiftCard: createPrice(60) }];
  expect([bag, ...others].map(isReady)).toEqual([true, false, false]);
});
