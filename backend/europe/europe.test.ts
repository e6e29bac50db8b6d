import type { Cart } from '../../src/records/cart.ts';
import type { CardPaymentReply, PaymentPage } from '../../src/records/europe.ts';
import type { Order } from '../../src/records/order.ts';
import { signIns } from '../members/seeds.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';
import { ean8Bars } from './memberCode.ts';

let backEnd: BackEnd;
let phone: Phone;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());
beforeEach(async () => {
  phone = new Phone(backEnd);
  await phone.control({ reset: true });
  await phone.signIn(signIns.european);
});

const homeAddress = {
  firstName: 'Ella',
  lastName: 'Hughes',
  line1: '18 Larch Road',
  town: 'Here',
  postalCode: '10100',
};
const toCents = ({ value }: { value: number } = { value: 0 }): number => Math.round(value * 100);

async function createFilledBag(country: string) {
  const site = `/vma/commerce/v1/vell${country}Site/users/current`;
  const { guid } = (await phone.sendRequest<Cart>('POST', `${site}/carts`)).body;
  const bag = `${site}/carts/${guid}`;
  await phone.sendRequest('POST', `${bag}/entries`, { body: { product: { code: findInStock('shirt') }, quantity: 3 } });
  await phone.sendRequest('POST', `${bag}/addresses/delivery`, {
    body: { ...homeAddress, country: { isocode: country } },
  });
  await phone.sendRequest('PUT', `${bag}/deliverymode`, { query: { deliveryModeId: 'ground-net' } });
  const coupon = `/mule/vma/vke-loyalty/v1/vell${country}Site/users/current/carts/${guid}/loyalty/voucher`;
  const pay = <Body>(step: string, body: object) =>
    phone.sendRequest<Body>('POST', `${bag.replace('/vma/', '/vma/payment/')}/checkout/payment/adyen/${step}`, {
      body,
    });
  return { bag, coupon, pay };
}

const browserFields = { returnUrl: 'vell://adyen', browserInfo: '{}', channel: 'IOS' };
const paypalPayment = { ...browserFields, termsAccepted: 'true', paymentMethod: 'paypal' };

test.each([
  ['GB', 'GBP'],
  ['DE', 'EUR'],
  ['SE', 'SEK'],
  ['CZ', 'CZK'],
  ['PL', 'PLN'],
  ['CH', 'CHF'],
])('in %s, the bag, the bank’s page and the order have the same total in %s', async (country, currencyIso) => {
  const { bag, coupon, pay } = await createFilledBag(country);
  await phone.sendRequest('POST', `${coupon}/apply`, { query: { voucherCode: 'COINS5' } });
  const { subTotal, totalDiscounts, deliveryCost, totalPriceWithTax } = (await phone.sendRequest<Cart>('GET', bag))
    .body;
  expect(totalPriceWithTax.currencyIso).toBe(currencyIso);
  expect(toCents(totalPriceWithTax)).toBe(toCents(subTotal) - toCents(totalDiscounts) + toCents(deliveryCost));

  const { location, paymentData } = (await pay<PaymentPage>('hpp-place-order', paypalPayment)).body;
  const { pathname, search } = new URL(location);
  const paymentPage = await phone.sendRequest<string>('GET', pathname + search, { site: 'payments' });
  expect(paymentPage.body).toContain(totalPriceWithTax.formattedValue);
  const returnPage = await phone.sendRequest<string>('GET', `${pathname}${search}&answer=Authorised`, {
    site: 'payments',
  });
  const [, answer = ''] = /redirectResult=([^"]+)"/.exec(returnPage.body) ?? [];
  const details = { paymentMethod: 'paypal', paymentData, redirectResult: answer };
  const { orderCode } = (await pay<{ orderCode: string }>('hpp-payment-details', details)).body;
  const order = await phone.sendRequest<Order>('GET', `${bag.replace(/carts.*/, 'orders')}/${orderCode}`);
  expect(order.body).toMatchObject({ totalPriceWithTax, paymentMethod: 'paypal' });
});

test('a payment fails if the bag has changed since the bank’s page was opened', async () => {
  const { bag, pay } = await createFilledBag('GB');
  const { paymentData } = (await pay<PaymentPage>('hpp-place-order', paypalPayment)).body;
  await phone.sendRequest('PATCH', `${bag}/entries/0`, { body: { quantity: 1 } });
  const details = { paymentMethod: 'paypal', paymentData, redirectResult: `${paymentData}.Authorised` };
  expect((await pay('hpp-payment-details', details)).body).toEqual({ status: 'FAILED' });
});

const cardPayment = {
  ...browserFields,
  paymentMethod: 'adyen_cc',
  termsAccepted: true,
  type: 'scheme',
  cardHolder: 'Ella Hughes',
  encryptedCardNumber: 'n',
  encryptedExpiryMonth: 'm',
  encryptedExpiryYear: 'y',
  origin: 'http://shop.localhost/',
};

test.each([
  ['without a card number', 'place-order', { ...cardPayment, encryptedCardNumber: undefined }],
  ['without consent to the terms', 'place-order', { ...cardPayment, termsAccepted: undefined }],
  ['with a payment method of another country', 'hpp-place-order', { ...paypalPayment, paymentMethod: 'ideal' }],
  ['with an answer to an unknown payment', 'payment-details/3ds2-adyen-response', { paymentData: 'x' }],
])('a payment %s is refused', async (_what, step, body) => {
  const { pay } = await createFilledBag('GB');
  expect((await pay(step, body)).status).toBe(400);
});

test('an order spends coins and earns new ones, and a cancellation undoes both, even if another bag has used the new coins', async () => {
  const [british, german] = [await createFilledBag('GB'), await createFilledBag('DE')];
  const apply = ({ coupon }: typeof british, voucherCode: string) =>
    phone.sendRequest('POST', `${coupon}/apply`, { query: { voucherCode } });
  const statuses = [(await apply(british, 'COINS10')).status, (await apply(german, 'COINS20')).status];
  expect(statuses).toEqual([200, 400]);
  const { orderCode } = (
    await british.pay<CardPaymentReply>('place-order', { ...cardPayment, cardHolder: 'Trusted Ella' })
  ).body;
  const order = await phone.sendRequest<Order>('GET', `${british.bag.replace(/carts.*/, 'orders')}/${orderCode}`);
  const earned = Math.floor(order.body.totalPriceWithTax.value) * 10;
  const coupons = () => phone.sendRequest('GET', '/mule/vma/vka-loyalty/v1/vellGBSite/loyalty-coupons');
  expect((await coupons()).body).toMatchObject({ totalPoints: 260 + earned });
  expect((await apply(german, 'COINS20')).status).toBe(200);

  await phone.sendRequest('PATCH', `/rest/v2/vellGBSite/orders/${british.bag.split('/').at(-1)}/cancel`, {
    form: { cancelReason: 'Changed My Mind' },
    headers: { authorization: `Bearer ${phone.token}` },
  });
  expect((await coupons()).body).toMatchObject({ totalPoints: 710 });
  expect((await phone.sendRequest('GET', german.bag)).body).not.toHaveProperty('appliedVouchers');
});

test('a member’s barcode follows the EAN-8 standard', () => {
  // The expected bars stand for the digits 9638507 and the check digit 4.
  expect(ean8Bars('9638507')).toBe('1010001011010111101111010110111010101001110111001010001001011100101');
});
