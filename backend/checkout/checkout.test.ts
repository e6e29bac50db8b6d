import { webcrypto } from 'node:crypto';
import type { Cart } from '../../src/records/cart.ts';
import type { Order, OrderDetails } from '../../src/records/order.ts';
import type { ApplePaySheet, CardKey, CardToken, GooglePaySheet } from '../../src/records/payment.ts';
import { signIns } from '../members/seeds.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { findInStock, Phone } from '../testing.ts';

let backEnd: BackEnd;
let phone: Phone;
let guid: string;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

const homeAddress = {
  firstName: 'Sam',
  lastName: 'Rivera',
  line1: '12 Juniper Road',
  town: 'Austin',
  postalCode: '78701',
  country: { isocode: 'US' },
  region: 'TX',
};

beforeEach(async () => {
  phone = new Phone(backEnd);
  await phone.control({ reset: true });
  await phone.signIn(signIns.regular);
  guid = (await phone.sendToShop<Cart>('POST', '/carts')).body.guid;
  await phone.sendToShop('POST', `/carts/${guid}/entries`, {
    body: { product: { code: findInStock('shirt') }, quantity: 1 },
  });
  await phone.shipTo(guid, homeAddress);
});

const requestPayment = <Body>(method: string, path: string, options = {}) =>
  phone.sendToShop<Body>(method, `/carts/${guid}/checkout/payment/${path}`, options);

async function encryptText(text: string, { jwk }: CardKey): Promise<string> {
  const scheme = { name: 'RSA-OAEP', hash: 'SHA-256' };
  const key = await webcrypto.subtle.importKey('jwk', jwk, scheme, false, ['encrypt']);
  return Buffer.from(await webcrypto.subtle.encrypt(scheme, key, Buffer.from(text))).toString('base64');
}

describe('new cards', () => {
  const tokenise = async (number: string, month = '09', year = '2099') => {
    const { body: key } = await requestPayment<CardKey>('GET', 'cybersource/flex/key');
    const cardNumber = await encryptText(number, key);
    const cardInfo = { cardNumber, cardExpirationMonth: month, cardExpirationYear: year, cardType: '001' };
    const answer = await phone.sendRequest<CardToken>('POST', '/cybersource/flex/v1/tokens', {
      site: 'cards',
      headers: { user_token: undefined, token_type: undefined },
      body: { keyId: key.keyId, cardInfo },
    });
    return { key, answer };
  };

  test('a new card is encrypted, becomes a token, pays the order and is saved', async () => {
    const { key, answer } = await tokenise('4111111111111111');
    expect(answer.body).toMatchObject({ maskedPan: '411111XXXXXX1111', cardType: '001' });
    const tokenizationResponse = JSON.stringify(answer.body);
    expect(
      (await requestPayment('POST', 'cybersource/flex/verify-response', { body: { key, tokenizationResponse } }))
        .status,
    ).toBe(200);

    const { token, maskedPan, cardType } = answer.body;
    const card = {
      subscriptionId: token,
      cardNumber: maskedPan,
      cardType: { code: cardType },
      accountHolderName: 'Sam',
    };
    const body = {
      ...card,
      expiryMonth: '09',
      expiryYear: '2099',
      saved: true,
      defaultPayment: true,
      billingAddress: homeAddress,
    };
    const order = await requestPayment<Order>('POST', 'cybersource/flex/place-order', { body });
    expect(order.body.paymentInfo).toMatchObject({
      cardNumber: '************1111',
      billingAddress: { town: 'Austin' },
    });
    const saved = await phone.sendToShop('GET', '/paymentdetails');
    expect(saved.body).toMatchObject({
      payments: [{ defaultPayment: false }, { defaultPayment: false }, { defaultPayment: true, expiryYear: '2099' }],
    });
  });

  test.each([
    ['a wrong digit', '4111111111111112', '09', '2099', { details: [{ message: 'Invalid card number format' }] }],
    ['a short year', '4111111111111111', '09', '31', { details: [{ message: 'Invalid expiry year format' }] }],
    ['a date in the past', '4111111111111111', '09', '2020', { reason: 'TOKENIZATION_ERROR' }],
    ['a month that does not exist', '4111111111111111', '13', '2099', { reason: 'TOKENIZATION_ERROR' }],
  ])('a new card with %s gets no token', async (_, number, month, year, responseStatus) => {
    expect((await tokenise(number, month, year)).answer).toMatchObject({ status: 400, body: { responseStatus } });
  });

  test.each([
    ['a new card in an order', 'POST', () => `/carts/${guid}/checkout/payment/cybersource/flex/place-order`],
    ['a new card in a bag', 'POST', () => `/carts/${guid}/paymentdetails`],
    ['a changed saved card', 'PATCH', () => '/paymentdetails/8900000000001'],
  ])('%s is refused if its month does not exist or has ended', async (_what, method, getPath) => {
    const { token } = (await tokenise('4111111111111111')).answer.body;
    const send = async (expiryMonth: string, expiryYear: string) => {
      const card = { subscriptionId: token, cardNumber: '411111XXXXXX1111', expiryMonth, expiryYear };
      const body = getPath().endsWith(`${guid}/paymentdetails`) ? { paymentInfo: card } : card;
      return (await phone.sendToShop(method, getPath(), { body })).status;
    };
    const nextYear = String(new Date().getUTCFullYear() + 1);
    expect(await send('2099', '2099')).toBe(400);
    await phone.control({ advance: 2 * 366 * 86_400_000 });
    await phone.signIn(signIns.regular);
    expect(await send('12', nextYear)).toBe(400);
    expect(await send('09', '2099')).toBe(200);
  });
});

test('a saved card needs its security code', async () => {
  const refused = await requestPayment('POST', 'cybersource/token/authorization', { query: { cvNumber: '12' } });
  expect(refused).toMatchObject({ status: 400, body: { status: 'PAYMENTFAILED' } });
  expect((await phone.sendToShop('GET', '/carts/current')).status).toBe(200);
});

test('PayPal: the order can only be placed after the shopper has agreed on PayPal’s page', async () => {
  const shop = 'http://shop.localhost/_ui/responsive/theme-vell/images/loading.gif';
  const { body: token } = await requestPayment<string>('POST', 'cybersource/paypal/start-flow', {
    query: { returnUrl: `${shop}?result=return`, cancelUrl: `${shop}?result=cancel` },
  });
  expect((await requestPayment('POST', 'cybersource/paypal/place-order', { query: { token } })).status).toBe(400);

  const page = await phone.sendRequest<string>('GET', '/checkoutnow', { site: 'paypal', query: { token } });
  const link = /id="agree" href="([^"]+)"/.exec(page.body)?.[1]?.replaceAll('&#38;', '&') ?? '';
  expect(link.startsWith(`${shop}?result=return`)).toBe(true);
  const PayerID = new URL(link).searchParams.get('PayerID') ?? '';
  const approval = await requestPayment('GET', 'cybersource/paypal/handle-response', { query: { token, PayerID } });
  expect(approval.body).toMatchObject({ paypalUserId: signIns.regular.uid });

  const order = await requestPayment<Order>('POST', 'cybersource/paypal/place-order', { query: { token } });
  expect(order.body).toMatchObject({ guid, paymentMethod: 'paypal' });
  expect(order.body.allocatedOrderNumber).toBeTruthy();
});

test('a guest who pays directly from the bag gets the address of the PayPal account', async () => {
  await phone.becomeGuest();
  guid = (await phone.sendToShop<Cart>('POST', '/carts')).body.guid;
  await phone.sendToShop('POST', `/carts/${guid}/entries`, {
    body: { product: { code: findInStock('tee') }, quantity: 1 },
  });
  const query = { returnUrl: 'http://shop.localhost/?r=1', cancelUrl: 'http://shop.localhost/?r=2' };
  const { body: token } = await requestPayment<string>('POST', 'cybersource/paypal/start-flow/express', { query });
  const pageReply = await phone.sendRequest<string>('GET', '/checkoutnow', { site: 'paypal', query: { token } });
  const PayerID = /PayerID=([\w-]+)/.exec(pageReply.body)?.[1] ?? '';
  await requestPayment('GET', 'cybersource/paypal/handle-response', { query: { token, PayerID } });
  await phone.sendToShop('PUT', `/carts/${guid}/deliverymode`, { query: { deliveryModeId: 'ground-net' } });
  const order = await requestPayment<Order>('POST', 'cybersource/paypal/place-order', { query: { token } });
  expect(order.body.deliveryAddress).toMatchObject({ lastName: 'Payer', region: { isocodeShort: 'CA' } });
});

test('an approval page only accepts return addresses on this machine', async () => {
  const query = { returnUrl: 'https://elsewhere.example/', cancelUrl: 'http://shop.localhost/' };
  expect((await requestPayment('POST', 'cybersource/paypal/start-flow', { query })).status).toBe(400);
});

test('Apple Pay: the payment sheet follows changes of address and delivery mode, and its lines add up to the total', async () => {
  const total = ({ lineItems }: ApplePaySheet) =>
    lineItems.reduce((sum, { amount }) => sum + Math.round(Number(amount) * 100), 0);
  const addressObject = JSON.stringify({
    administrativeArea: 'CA',
    countryCode: 'US',
    locality: 'Oakland',
    postalCode: '94607',
  });
  const { body: first } = await requestPayment<ApplePaySheet>('POST', 'applepay/calculate-tax', {
    form: { addressObject },
  });
  const { body: fast } = await requestPayment<ApplePaySheet>('POST', 'applepay/calculate-shipping-tax', {
    form: { shippingIdentifier: 'overnight-ups-gross' },
  });
  for (const sheet of [first, fast]) expect(total(sheet)).toBe(Math.round(Number(sheet.total.amount) * 100));
  expect(Number(fast.total.amount)).toBe(Number(first.total.amount) + 25);

  const contact = {
    addressLines: ['5 Bay Road'],
    locality: 'Oakland',
    administrativeArea: 'CA',
    postalCode: '94607',
    countryCode: 'US',
  };
  const paymentObject = JSON.stringify({ token: { transactionIdentifier: 't' }, shippingContact: contact });
  const { body } = await requestPayment<{ orderCode: string }>('POST', 'applepay/authorize-payment', {
    form: { paymentObject },
  });
  await requestPayment('POST', `applepay/place-order/${body.orderCode}`);
  const order = await phone.sendToShop<Order>('GET', `/orders/${body.orderCode}`);
  expect(order.body).toMatchObject({
    paymentMethod: 'apple',
    totalPriceWithTax: { value: Number(fast.total.amount) },
  });
});

test('Google Pay: an address without a street gets an error message with status 200', async () => {
  const base = `/mule/nextgen/payment/v1/vellUSSite/users/current/carts/${guid}/checkout/payment/googlepay`;
  const { transactionInfo } = (await phone.sendRequest<GooglePaySheet>('POST', `${base}/requestdata`)).body;
  const info = { cardNetwork: 'VISA', cardDetails: '1111' };
  const authorise = (address1: string) =>
    phone.sendRequest('POST', `${base}/authorizepayment`, {
      body: { paymentMethodData: { info }, shippingAddress: { address1 } },
    });
  expect(await authorise('')).toEqual({
    status: 200,
    body: { errorMessage: 'The shipping contact information is not valid.' },
  });
  expect((await authorise('5 Bay Road')).body).toMatchObject({
    orderData: { totalPriceWithTax: { value: Number(transactionInfo.totalPrice) } },
  });
});

test('a pickup order needs the person who collects it, and its details name this person', async () => {
  const body = { product: { code: findInStock('shirt') }, quantity: 1 };
  await phone.sendToShop('DELETE', `/carts/${guid}/entries/0`);
  const stores = ['1101', '1102', '1103', '1104', '1105'];
  for (const storeId of stores) {
    const answer = await phone.sendToShop('POST', `/carts/${guid}/entries`, {
      body: { ...body, deliveryPointOfService: { storeId } },
    });
    if (answer.status === 200) break;
  }
  expect((await requestPayment('POST', 'cybersource/token/authorization', { query: { cvNumber: '123' } })).status).toBe(
    400,
  );
  await phone.sendToShop('POST', `/carts/${guid}/pickup-info`, {
    body: { pickupPerson: { firstName: 'Bo', lastName: 'Lind', email: 'bo@example.com' }, curbside: true },
  });
  const { body: order } = await requestPayment<Order>('POST', 'cybersource/token/authorization', {
    query: { cvNumber: '123' },
  });
  expect(order.deliveryCost).toBeUndefined();
  expect(order.entries).toMatchObject([{ deliveryMode: { code: 'pickup-in-store' } }]);

  await phone.control({ advance: 2 * 3_600_000 });
  await phone.signIn(signIns.regular);
  const details = await phone.sendRequest<OrderDetails>('POST', '/vma/commerce/v1/orderDetails', {
    body: { orderNumber: order.code },
  });
  expect(details.body).toMatchObject({
    storeAddress: { typeOfPickup: 'Curbside' },
    pickupInfo: { name: 'Bo Lind' },
    readyForPickupGroup: { readyForPickupData: [{ orderLineDetails: [{ isBopis: true }] }] },
  });
});

test('a return refunds what was paid for the returned product, without the discounts of other products', async () => {
  const tees = { product: { code: findInStock('tee') }, quantity: 2 };
  for (const storeId of ['1101', '1102', '1103', '1104', '1105']) {
    const body = { ...tees, deliveryPointOfService: { storeId } };
    if ((await phone.sendToShop('POST', `/carts/${guid}/entries`, { body })).status === 200) break;
  }
  await phone.sendToShop('POST', `/carts/${guid}/pickup-info`, {
    body: { pickupPerson: { firstName: 'Bo', lastName: 'Lind', email: 'bo@example.com' } },
  });
  const { body: order } = await requestPayment<Order>('POST', 'cybersource/token/authorization', {
    query: { cvNumber: '123' },
  });
  expect(order.entries.map(({ productDiscount }) => !!productDiscount?.value)).toEqual([false, true]);

  await phone.control({ advance: 2 * 86_400_000 });
  await phone.signIn(signIns.regular);
  // Only the delivered shirt can be returned by post. The other products are picked up in a store.
  await phone.sendRequest('POST', `/returns/${order.code}`, {
    form: { orderID: order.code, email: signIns.regular.uid },
  });
  const details = await phone.sendRequest<OrderDetails>('POST', '/vma/commerce/v1/orderDetails', {
    body: { orderNumber: order.code },
  });
  const [shirt] = order.entries;
  const refund = Number(((shirt?.totalPrice.value ?? 0) * 1.082).toFixed(2));
  expect(details.body.returnGroup?.returnGroupData).toMatchObject([{ refundTotal: refund }]);
});
