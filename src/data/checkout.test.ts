import { standardDeliveryMode } from '@/commerce/deliveryModes';
import { env } from '@/env';
import type { Order } from '@/records/order';
import { vellsDataSource } from '.';
import { keepCartInMemory } from './cartTesting';
import { orderTimeout } from './operation';
import { getOpenPaymentRecord } from './paymentRecord';
import { home, member, shortenPauses, withBackEnd } from './testing';

const { client, next, log, reset } = withBackEnd();
const { emptyCart } = keepCartInMemory();
const { auth, cart, order, paypal, user, venmo } = vellsDataSource;

beforeEach(async () => {
  shortenPauses();
  await reset();
  emptyCart();
  await auth.login(member);
  await cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await cart.addAndSetShippingAddress(home);
  await cart.setDeliveryMode({ modeId: standardDeliveryMode });
});
afterEach(() => jest.restoreAllMocks());

const cardNumber = '4111111111111111';

async function payWithNewCard() {
  const expiry = { expiryMonth: '09', expiryYear: '2099' };
  const tokenInfo = await cart.addFlexPayment({ ccInfo: { cardNumber, cardType: '001', ...expiry } });
  return cart.placeFlexOrder({
    flexCCInfo: { tokenInfo, cardHolderName: 'Sam Rivera', ...expiry, saved: true, billingAddress: home },
  });
}

const payWithSavedCard = () => cart.placeExpressOrder({ cvNumber: '123' });

async function payWithGiftCard() {
  const card = { giftCardNumber: '600649000000000000500', pin: '1234' };
  expect(await cart.checkGiftCardBalance(card)).toMatchObject({ giftCardBalance: 500 });
  await cart.applyGiftCard(card);
  return cart.placeGiftCardOrder();
}

async function payWithPaypal() {
  const token = await paypal.startPaypalFlow({});
  const { data: page } = await client.network.get<string>(`${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`);
  const payerId = /PayerID=([\w-]+)/.exec(page)?.[1] ?? '';
  await cart.handlePayPalResponse({ token, payerId });
  return paypal.placePaypalOrder({ token });
}

async function payWithVenmo() {
  expect(await venmo.fetchVenmoClientToken()).toMatchObject({ data: { createClientToken: {} } });
  return cart.placeVenmoOrder({ nonce: 'n', deviceData: '' });
}

async function payWithApplePay() {
  await cart.applePayRequestData();
  const contact = { administrativeArea: 'CA', countryCode: 'US', locality: 'Oakland', postalCode: '94607' };
  const { shippingMethods } = await cart.applePayCalculateTax({ address: JSON.stringify(contact) });
  await cart.applePayCalculateShippingTax({ shippingIdentifier: shippingMethods[0]?.identifier ?? '' });
  await cart.applePayValidateMerchant();
  const paymentObject = JSON.stringify({
    token: { transactionIdentifier: 't&1' },
    shippingContact: { ...contact, addressLines: ['5 Bay Road'] },
  });
  const { orderCode = '' } = await cart.applePayAuthorizePayment({ paymentObject });
  return cart.applePayPlaceOrder({ orderCode, avsVerified: true });
}

async function payWithGooglePay() {
  await cart.googlePayRequestData();
  const paymentObject = { paymentMethodData: { info: { cardDetails: '1111', cardNetwork: 'VISA' } } };
  const { orderData } = await cart.googlePayAuthorizePayment({ paymentObject });
  return orderData;
}

async function payWithAfterpay() {
  const { token } = await user.afterPayCreateOrder();
  const { merchantReference = '' } = await cart.afterPayCapturePayment({ token });
  return order.fetchOrder({ code: merchantReference });
}

const paymentMethods: [string, () => Promise<Partial<Order> | undefined>, placement: string][] = [
  ['newCC', payWithNewCard, 'flex/place-order'],
  ['express', payWithSavedCard, 'token/authorization'],
  ['giftcard', payWithGiftCard, 'giftcard/place-order'],
  ['paypal', payWithPaypal, 'paypal/place-order'],
  ['venmo', payWithVenmo, 'braintree/place-order'],
  ['apple', payWithApplePay, 'applepay/place-order'],
  ['googlePay', payWithGooglePay, 'googlepay/authorizepayment'],
  ['afterPay', payWithAfterpay, 'afterpay/capture-payment'],
];

const countOrders = async () => (await order.fetchOrderHistory()).orders.length;

test.each(paymentMethods)(
  '%s places the order, with the long timeout for payments',
  async (paymentMethod, pay, placement) => {
    const before = await countOrders();
    const request = jest.spyOn(client.network, 'request');
    const placed = await pay();
    const [order] = request.mock.calls.find(([{ url }]) => url?.includes(placement)) ?? [];
    expect(order?.timeout).toBe(orderTimeout);
    expect(placed).toMatchObject({ paymentMethod, code: expect.any(String) });
    expect(await countOrders()).toBe(before + 1);
  },
);

/** The back end handles the request whose URL contains `text`, but the connection drops before the answer arrives. */
function loseAnswerOf(text: string) {
  const { request } = client.network;
  const spy = jest.spyOn(client.network, 'request').mockImplementation(async (settings) => {
    if (!settings.url?.includes(text)) return request(settings);
    spy.mockRestore();
    await request(settings);
    await next({ route: '*', drop: true });
    return request(settings);
  });
}

test.each(paymentMethods)('%s does not order twice after a lost answer', async (paymentMethod, pay, placement) => {
  loseAnswerOf(placement);
  expect(await pay()).toMatchObject({ paymentMethod });
  expect(await log(placement)).toHaveLength(1);
});

test.each(paymentMethods)(
  '%s orders once if the token expires during the payment',
  async (paymentMethod, pay, placement) => {
    await next({ route: `* *${placement}*`, expiredToken: true });
    expect(await pay()).toMatchObject({ paymentMethod });
    expect((await log(placement)).map(({ status }) => status)).toEqual([401, 200]);
  },
);

test('a gift card balance that comes as text becomes a number, and any other text is an error', async () => {
  const balanceOf = async (giftCardBalance: unknown) => {
    await next({ route: 'POST *check-balance', status: 200, body: { giftCardBalance } });
    return cart.checkGiftCardBalance({ giftCardNumber: '600649000000000000500', pin: '1234' });
  };
  expect(await balanceOf('25.50')).toEqual({ giftCardBalance: 25.5 });
  await expect(balanceOf('unknown')).rejects.toBeInstanceOf(Error);
});

test('Apple Pay’s merchant validation names the shop’s domain', async () => {
  await cart.applePayValidateMerchant();
  const { host } = new URL(env.app.webPages.mainSite);
  expect(await log('validate-merchant')).toMatchObject([{ body: { domainName: host } }]);
});

test('a payment succeeds even if the new order cannot be read', async () => {
  await next({ route: 'GET */orders/*', status: 500, times: 3 });
  expect(await payWithApplePay()).toMatchObject({ code: expect.any(String) });
  expect(await log('applepay/place-order')).toHaveLength(1);
});

test('capturing the same Afterpay payment twice returns the same order', async () => {
  const { token } = await user.afterPayCreateOrder();
  const first = await cart.afterPayCapturePayment({ token });
  expect(await cart.afterPayCapturePayment({ token })).toEqual(first);
});

test('a payment fails if the answer contains no order number', async () => {
  await cart.applyGiftCard({ giftCardNumber: '600649000000000000500', pin: '1234' });
  await next({ route: 'POST *giftcard/place-order', status: 200, body: {} });
  await expect(cart.placeGiftCardOrder()).rejects.toBeTruthy();

  const { token } = await user.afterPayCreateOrder();
  await next({ route: 'GET *capture-payment', status: 200, body: {} });
  await expect(cart.afterPayCapturePayment({ token })).rejects.toBeTruthy();
});

test('a guest gets a new cart after an order', async () => {
  await auth.logout(false);
  await auth.guestLogin();
  emptyCart();
  const add = () => cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await add();
  await cart.addAndSetShippingAddress(home);
  await cart.setDeliveryMode({ modeId: standardDeliveryMode });
  const { guid = '' } = (await cart.fetchCart()) ?? {};
  await payWithNewCard();
  await add();
  expect(await cart.fetchCart()).toMatchObject({ entries: [{ quantity: 1 }], guid: expect.not.stringMatching(guid) });
});

test('the app sends card numbers only in encrypted form', async () => {
  const request = jest.spyOn(client.network, 'request');
  await payWithNewCard();
  const requests = request.mock.calls.map(([settings]) => settings);
  expect(JSON.stringify(requests)).not.toContain(cardNumber);
  const toCardService = requests.find(({ url }) => url === client.apiConfig.cybersourceFlexUrl);
  expect(toCardService?.headers).toEqual({});
});

test('a refused payment is not kept as an open payment', async () => {
  await expect(cart.placeExpressOrder({ cvNumber: '1' })).rejects.toMatchObject({ errorType: 'PaymentFailed' });
  expect(await (await getOpenPaymentRecord(client)).read()).toBeUndefined();
});

test.each([
  [
    'ReservationFailed',
    'applepay/authorize-payment',
    'Item is Out Of Stock',
    () => cart.applePayAuthorizePayment({ paymentObject: '{}' }),
  ],
  [
    'GooglePayInvalidShipping',
    'googlepay/authorizepayment',
    'Sorry: the shipping contact information is not valid.',
    () => cart.googlePayAuthorizePayment({ paymentObject: {} }),
  ],
])('the failure %s is detected, although the reply has status 200', async (errorType, route, errorMessage, pay) => {
  await next({ route: `POST *${route}`, body: { errorMessage } });
  await expect(pay()).rejects.toMatchObject({ errorType });
});
