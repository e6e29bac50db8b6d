import { getAdyenReturnUrl } from '@/commerce/adyen';
import { setCurrentMember } from '@/core/person';
import { fillRuntime } from '@/core/runtime';
import { vkeDataSource } from '@/data';
import { findOpenPayment } from '@/data/openPayment';
import { shortenPauses } from '@/data/testing';
import type { AdyenCardInfo } from '@/data/vke/adyen';
import { VoucherAction } from '@/data/vke/loyalty';
import type { PaymentAction } from '@/platform/payments';
import { stage } from '@/platform/stage';
import { actionCreators } from '../actions';
import { requestResult } from '../selectors';
import { withStore } from '../testing';
import { queueBagChange } from './cart';
import { keepBankLink } from './lastOrder';
import { vkeFlows } from './vke';
import { walletEdition } from './walletEditions';

const { dispatch, getState, log, next, reset } = withStore('vke_local');
const { addresses, cart, cnc, countries, loyalty, memberDetails, orderHistory, paymentInfos } = vkeFlows;
const { pickupContactInfo, stores, user } = vkeFlows;

const member = { username: 'ella@example.com', password: 'Cotton-2026' };
const jeans = '10037000602830';
const shirt = '1010400030M';
const getBag = () => getState().cart.data;
const getRequestResult = (request: 'placeAdyenOrder' | 'placeApplePayOrder' | 'placeGooglePayOrder') =>
  requestResult(getState(), 'cart', request);

/** What the shopper does on the bank's page. */
type BankAction = 'Authorised' | 'Refused' | 'Cancelled' | 'close';
let bankActions: BankAction[] = [];
const createCancelError = () => new Error('Transaction Cancelled');

function visitBank(_environment: string, { type, url = '' }: PaymentAction) {
  const choice = bankActions.shift() ?? 'Authorised';
  if (choice === 'close') return createCancelError();
  if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
  if (type === 'threeDS2Challenge')
    return { 'threeds2.challengeResult': choice === 'Authorised' ? 'staged-challenge' : 'a guess' };
  const MD = new URL(url).searchParams.get('MD') ?? '';
  return { MD, PaRes: `${MD}.${choice}`, redirectResult: `${MD}.${choice}` };
}

/** The member's orders from before the test. */
let earlierOrders: string[] = [];

beforeEach(async () => {
  shortenPauses();
  await reset();
  earlierOrders = [];
  stage.reset();
  stage.scriptAnswer('cards', 'handleAction', visitBank);
  bankActions = [];
  actionCreators.cart.init(dispatch);
  await vkeDataSource.auth.login(member);
  await user.fetchUser(dispatch);
  await cart.fetchCart(dispatch);
  earlierOrders = await fetchNewOrders();
});

async function fillBag() {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  const { addresses: saved } = await addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: saved[0] });
  const [mode] = await cart.setDeliveryModes(dispatch);
  await cart.setDeliveryMode(dispatch, { modeId: mode?.code ?? '' });
  const { entries = [], allocatedOrderNumber } = getBag();
  await cart.availabilityCheck(dispatch, { entries, allocatedOrderNumber });
  await cart.reserveItems(dispatch, { entries, allocatedOrderNumber });
}

const toPence = ({ value } = { value: 0 }) => Math.round(value * 100);
const billingDetails: AdyenCardInfo = { billToFirstName: 'Ella', billToLastName: 'Hughes', billToCountry: 'GB' };

/** Fills in the provider's form, as the payment step does. */
async function enterCard(type: 'scheme' | 'bcmc', holder = 'Hughes') {
  const form = { type, encryptedCardNumber: 'n', encryptedExpiryMonth: 'm', encryptedExpiryYear: 'y' };
  stage.scriptNextAnswer('cards', 'handleComponent', {
    mPaymentComponentData: { paymentMethod: form, storePaymentMethod: true },
  });
  const available = await vkeDataSource.adyen.fetchAdyenPaymentMethods();
  const card = await cart.setAdyenCardInfo(dispatch, type, available);
  expect(card).toMatchObject(form);
  const [, method, amount] = stage.calls('cards', 'handleComponent').at(-1)?.args ?? [];
  expect(method).toMatchObject({ type, name: type === 'scheme' ? 'Credit Card' : 'Bancontact' });
  expect(amount).toEqual({ currencyCode: 'GBP', value: toPence(getBag().totalPriceWithTax), countryCode: 'GB' });
  return { ...card, ...billingDetails, billToLastName: holder };
}

const payWithCard = async () => {
  const card = await enterCard('scheme');
  return () => cart.placeAdyenOrder(dispatch, card);
};
const payWithBancontact = async () => {
  const card = await enterCard('bcmc');
  return () => cart.placeAdyenOrder(dispatch, card);
};
async function payWithSavedCard() {
  const { payments } = await paymentInfos.fetchPaymentInfos(dispatch);
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: payments[0]?.id ?? '' });
  return () => cart.placeAdyenOrder(dispatch, { expressCvv: 'enciphered' }, getBag().paymentInfo);
}
const payOnPage = (method: string) => async () => () =>
  cart.placeAdyenHostedPaymentPageOrder(dispatch, billingDetails, method);

async function payWithApple() {
  stage.scriptAnswer('payments', 'show', 'authorise');
  return () => cart.placeApplePayOrder(dispatch);
}
async function payWithGoogle() {
  stage.scriptAnswer('payments', 'show', 'authorise');
  return () => cart.placeGooglePayOrder(dispatch);
}

async function fetchNewOrders() {
  const { orders } = await orderHistory.fetchOrderHistory(dispatch, member.username);
  return orders.map(({ orderId }) => orderId).filter((orderId) => !earlierOrders.includes(orderId));
}

test.each([
  ['card', payWithCard, '3ds2-adyen-response'],
  ['card', payWithBancontact, 'authorise-3d-adyen-response'],
  ['card', payWithSavedCard, 'adyen/place-order'],
  ['klarna', payOnPage('klarna'), 'hpp-payment-details'],
  ['paypal', payOnPage('paypal'), 'hpp-payment-details'],
  ['apple', payWithApple, 'applepay/authorize-payment'],
  ['googlePay', payWithGoogle, 'googlepay/authorizepayment'],
] as const)(
  '%s: an expired token, a double tap and a lost answer still lead to one paid order',
  async (paymentMethod, prepare, last) => {
    await fillBag();
    const placeOrder = await prepare();
    const { allocatedOrderNumber, totalPriceWithTax } = getBag();
    await next({ route: 'POST */checkout/payment/*', expiredToken: true });
    // The first 3DS2 answer only leads to the next check, so the second one must get lost.
    if (last === '3ds2-adyen-response') await next({ route: `POST *${last}`, delay: 1 });
    await next({ route: `POST *${last}`, loseAnswer: true });
    const [order, again] = await Promise.all([placeOrder(), placeOrder()]);
    expect(order).toMatchObject({ allocatedOrderNumber, paymentMethod, totalPriceWithTax });
    expect(again).toEqual(order);
    expect(await fetchNewOrders()).toEqual([(order as { code: string }).code]);
    expect(getBag()).toEqual({});
    expect((await cart.fetchCart(dispatch)).entries).toEqual([]);
  },
);

test('a coin voucher is applied once despite a lost answer, and a refused one is not applied', async () => {
  await fillBag();
  const [first, second] = (await loyalty.fetchAvailableCoupons(dispatch)).loyaltyCoupons;
  const apply = (coupon = first) =>
    loyalty.updateLoyaltyVoucherForCart(dispatch, {
      cartId: getBag().guid ?? '',
      voucherCode: coupon?.couponId ?? '',
      action: VoucherAction.APPLY,
    });
  await next({ route: 'POST *voucher/apply', loseAnswer: true });
  await apply();
  const inBag = [{ voucherType: 'LOYALTY', code: first?.couponId }];
  expect(getBag().appliedVouchers).toMatchObject(inBag);
  await expect(apply(second)).rejects.toMatchObject({ isVellsError: true });
  expect(getBag().appliedVouchers).toMatchObject(inBag);
});

test.each([
  ['a refused card', () => enterCard('scheme', 'Declined'), []],
  ['a failed security check', () => enterCard('scheme'), ['Authorised', 'Refused']],
  ['a refusal on the bank’s page', () => enterCard('bcmc'), ['Refused']],
] as const)('%s: nothing is ordered, and the shopper keeps the coins', async (_what, enter, choices) => {
  await fillBag();
  const [, coupon] = (await loyalty.fetchAvailableCoupons(dispatch)).loyaltyCoupons;
  const voucher = { cartId: getBag().guid ?? '', voucherCode: coupon?.couponId ?? '' };
  await loyalty.updateLoyaltyVoucherForCart(dispatch, { ...voucher, action: VoucherAction.APPLY });
  expect(getBag().appliedVouchers).toMatchObject([{ voucherType: 'LOYALTY', code: coupon?.couponId }]);
  const before = getBag();

  bankActions = [...choices];
  expect(await cart.placeAdyenOrder(dispatch, await enter())).toBe(false);
  expect(getRequestResult('placeAdyenOrder')).toMatchObject({ status: 0 });
  expect(getState().cart).toMatchObject({ paymentMode: 'express', adyenCardInfo: undefined });
  expect(await fetchNewOrders()).toEqual([]);
  expect((await loyalty.fetchAvailableCoupons(dispatch)).totalPoints).toBe(710);
  expect(await cart.fetchCart(dispatch)).toEqual(before);

  // The next attempt spends the coins.
  await expect(cart.placeAdyenOrder(dispatch, await enterCard('scheme'))).resolves.toMatchObject({
    totalPriceWithTax: before.totalPriceWithTax,
  });
  const earned = Math.floor(before.totalPriceWithTax?.value ?? 0) * 10;
  const { totalPoints } = await loyalty.fetchAvailableCoupons(dispatch);
  expect(totalPoints).toBe(710 - (coupon?.pointsRequired ?? 0) + earned);
});

test('only card fields are taken from the form, and a closed page is recognised whatever its error message says', async () => {
  await fillBag();
  const form = { type: 'scheme', encryptedCardNumber: 'n', holder: 'Ella' };
  const componentData = { paymentMethod: form, storePaymentMethod: true, amount: { value: 1 } };
  stage.scriptNextAnswer('cards', 'handleComponent', { mPaymentComponentData: componentData, mIsInputValid: true });
  const card = await cart.setAdyenCardInfo(dispatch, 'scheme');
  expect(card).toEqual({ type: 'scheme', encryptedCardNumber: 'n', storePaymentMethod: true });

  stage.scriptNextAnswer('cards', 'handleAction', Object.assign(new Error('Closed by user'), { code: 'cancel' }));
  expect(await (await payOnPage('klarna')())()).toBe(false);
  expect(getRequestResult('placeAdyenOrder')).toMatchObject({ status: 3 });
});

test.each(['close', 'Cancelled'] as const)('cancelling at the bank (%s) shows no error', async (choice) => {
  await fillBag();
  bankActions = [choice, choice];
  const card = await enterCard('bcmc');
  for (const prepare of [payOnPage('klarna'), async () => () => cart.placeAdyenOrder(dispatch, card)]) {
    expect(await (await prepare())()).toBe(false);
    expect(getRequestResult('placeAdyenOrder')).toMatchObject({ status: 3 });
  }
  expect(await fetchNewOrders()).toEqual([]);
});

test.each([
  ['the first check of the bank', 'scheme', ['close']],
  ['the second check', 'scheme', ['Authorised', 'close']],
  ['the page of the bank', 'bcmc', ['Cancelled']],
] as const)(
  'cancelling at %s keeps the entered card, and the shopper can pay with it',
  async (_what, type, choices) => {
    await fillBag();
    const card = await enterCard(type);
    actionCreators.cart.selectPaymentMode(dispatch, 'newCC');
    bankActions = [...choices];
    expect(await cart.placeAdyenOrder(dispatch, card)).toBe(false);
    expect(getState().cart).toMatchObject({ paymentMode: 'newCC', adyenCardInfo: { type, encryptedCardNumber: 'n' } });
    expect(await cart.settlePayment(dispatch)).toBeUndefined();
    expect(await cart.placeAdyenOrder(dispatch, card)).toMatchObject({ code: expect.any(String) });
  },
);

const createReply = (body: object) => ({ status: 200, body });
const outOfStock = { status: 400, body: { errors: [{ type: 'InsufficientStockError' }] } };
test.each([
  ['returns no order', createReply({ status: 'REFUSED' }), { errorType: 'PaymentFailed' }],
  ['reports a cancellation', createReply({ status: 'PAYMENTFAILED', errorCode: 'Cancelled' }), undefined],
  ['has no stock left', outOfStock, { errorType: 'OutOfStock' }],
])('if the shop %s after the bank’s answer, the shopper can pay another way at once', async (_what, answer, error) => {
  await fillBag();
  await next({ route: 'POST *hpp-payment-details', ...answer, times: 3 });
  const placeOrder = await payOnPage('klarna')();
  expect(await placeOrder()).toBe(false);
  expect(getRequestResult('placeAdyenOrder')?.error).toEqual(error && expect.objectContaining(error));
  expect(await cart.settlePayment(dispatch)).toBeUndefined();

  // The result is the same if the shopper closes the bank's page, and returns to it later.
  bankActions = ['close'];
  await next({ route: 'POST *hpp-payment-details', ...answer, times: 3 });
  await placeOrder();
  await expect(cart.returnToBank(dispatch)).rejects.toHaveProperty('errorType');
  expect(await cart.settlePayment(dispatch)).toBeUndefined();
});

test.each([
  ['is down', { status: 503, body: '<html>' }],
  ['has no stock left', outOfStock],
])('if the shop %s, the entered card is kept for the next attempt', async (_what, answer) => {
  await fillBag();
  const card = await enterCard('scheme');
  actionCreators.cart.selectPaymentMode(dispatch, 'newCC');
  await next({ route: 'POST *adyen/place-order', ...answer });
  expect(await cart.placeAdyenOrder(dispatch, card)).toBe(false);
  expect(getState().cart).toMatchObject({ paymentMode: 'newCC', adyenCardInfo: { encryptedCardNumber: 'n' } });
  expect(await cart.placeAdyenOrder(dispatch, card)).toMatchObject({ code: expect.any(String) });
});

test.each([
  ['refuses the bag', { status: 200, body: { status: 'INVALID_CART' } }],
  ['breaks down', { status: 503, body: '<html>' }],
  ['is never reached', { drop: true }],
])('if the shop %s before the bank’s page opens, no open payment remains', async (_what, trouble) => {
  await fillBag();
  await next({ route: 'POST *hpp-place-order', ...trouble });
  const placeOrder = await payOnPage('klarna')();
  expect(await placeOrder()).toBe(false);
  expect(getRequestResult('placeAdyenOrder')).toMatchObject({ status: 0 });
  expect(await findOpenPayment()).toBeUndefined();
  expect(await placeOrder()).toMatchObject({ paymentMethod: 'klarna' });
});

test('paying for a bag that is already an order shows that order', async () => {
  await fillBag();
  const shownBag = getBag();
  const placeOrder = await payOnPage('klarna')();
  const order = await placeOrder();
  actionCreators.cart.forceUpdate(dispatch, shownBag);
  expect(await placeOrder()).toEqual(order);
  expect(await fetchNewOrders()).toHaveLength(1);
});

test('the bank’s answer in a link reaches the shop unchanged', async () => {
  await fillBag();
  bankActions = ['close'];
  await (await payOnPage('klarna')())();
  keepBankLink(`${getAdyenReturnUrl()}?redirectResult=a+b/c%3D&source=mail`);
  expect(await cart.settlePayment(dispatch)).toBeUndefined();
  expect(await log('hpp-payment-details')).toMatchObject([{ body: { redirectResult: 'a+b/c=' } }]);
});

test('a reply with an order code means that the order was placed, even if the reply has an error field', async () => {
  await fillBag();
  const { allocatedOrderNumber: orderCode } = getBag();
  const body = { orderCode, status: 'SUCCESS', errorCode: null };
  await next({ route: 'POST *hpp-payment-details', status: 200, body });
  expect(await (await payOnPage('klarna')())()).toMatchObject({ code: orderCode });
});

test.each([
  ['placeApplePayOrder', cart.placeApplePayOrder],
  ['placeGooglePayOrder', cart.placeGooglePayOrder],
] as const)('%s: a closed sheet is not a failure, but a refused payment is', async (request, placeOrder) => {
  await fillBag();
  const { line1 } = getBag().deliveryAddress ?? {};
  expect(line1).toBeDefined();
  stage.scriptNextAnswer('payments', 'show', new Error('AbortError'));
  expect(await placeOrder(dispatch)).toBe(false);
  expect(getRequestResult(request)).toMatchObject({ status: 1 });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  await next({ route: 'POST *authorize*', status: 400, body: {} });
  await expect(placeOrder(dispatch)).rejects.toBeTruthy();
  expect(getRequestResult(request)).toMatchObject({ status: 0 });
  expect(await fetchNewOrders()).toEqual([]);
  expect(getBag().entries).toHaveLength(1);
  expect(getBag().deliveryAddress?.line1).toBe(line1);
});

test.each([
  ['Apple Pay', payWithApple],
  ['Google Pay', payWithGoogle],
])('%s: if another member signs in before the order is shown, that member does not see it', async (_name, prepare) => {
  fillRuntime({ hardRestart: async () => {} });
  setCurrentMember(member.username);
  await fillBag();
  const placeOrder = await prepare();
  stage.scriptNextAnswer('payments', 'complete', () => setCurrentMember('nina@example.com'));
  await expect(placeOrder()).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
});

test('an unchecked address from Apple Pay does not count as verified', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  actionCreators.baseStore.forceUpdate(dispatch, { avsFlag: false, isSfsEligible: true });
  await (await payWithApple())();
  const [{ query } = { query: '' }] = await log('authorize-payment');
  expect(query).toContain('shippingAddressAvsVerified=false');
});

test('for a bag without an address, a store ships with standard delivery', () => {
  const defaultDeliveryMode = { code: 'ground-net', omsShipCode: 'GRND' };
  actionCreators.baseStore.forceUpdate(dispatch, { isSfsEligible: true, defaultDeliveryMode });
  const isPossible = walletEdition().createDeliveryModeCheck({
    availabilities: [{ dcGroupQuantity: 0, atcQuantity: 2 }],
  } as never);
  expect(['ground-net', 'overnight-ups-gross'].map(isPossible)).toEqual([true, false]);
});

test('Google Pay sends card and address in the format of Europe’s shop', async () => {
  await fillBag();
  await (await payWithGoogle())();
  const [{ body } = { body: {} }] = await log('authorizepayment');
  expect(body).toMatchObject({
    paymentMethodData: { info: { cardNetwork: 'Visa', cardDetails: '1234' } },
    shippingAddress: { administrativeArea: '' },
  });
});

test('the stage panel offers the choices that the simulated bank’s page contains', async () => {
  await fillBag();
  const placeOrder = await payOnPage('klarna')();
  const ask = jest.spyOn(stage, 'ask').mockImplementation(async ({ choices }) => choices[0]?.answer as never);
  expect(await placeOrder()).toMatchObject({ paymentMethod: 'klarna' });
  const [{ choices } = { choices: [] }] = ask.mock.calls[0] ?? [];
  expect(choices.map(({ label }) => label)).toEqual(expect.arrayContaining(['Pay', 'Pay from an empty account']));
  ask.mockRestore();
});

test('an order can be delivered to a parcel shop', async () => {
  await fillBag();
  await next({ route: 'GET *pickuplocation', status: 200, body: {} });
  expect(await cnc.fetchPickUpLocation(dispatch, { searchCriteria: 'Nowhere' })).toEqual([]);
  const [shop] = await cnc.fetchPickUpLocation(dispatch, { searchCriteria: 'London' });
  const place = { storeId: shop?.storeId, line1: shop?.addLine1, town: shop?.city, postalCode: shop?.postcode };
  await pickupContactInfo.pickupContactInfo(dispatch, { ...place, firstName: 'Ella', lastName: 'Hughes' });
  expect(getBag().deliveryAddress).toMatchObject({ cnC: true, storeId: shop?.storeId });
  const order = await payWithSavedCard();
  expect(await order()).toMatchObject({ deliveryAddress: { cnC: true, storeId: shop?.storeId } });
});

test('quantities are lowered to the stock, including the stock reserved for this order', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 3 });
  const { entries = [], allocatedOrderNumber } = getBag();
  const check = jest.spyOn(vkeDataSource.cart, 'availabilityCheck');
  const line = { itemName: jeans, atcQuantity: 1, dcGroupQuantity: 4 } as never;
  check.mockResolvedValue({ availabilityDetails: { availabilityDetail: line } });
  const item = { id: jeans, isAllocated: true, shipVia: '', totalAllocatedQuantity: '1', allocationDetails: [] };
  const reservation = { allocatedOrderNumber, reservationItems: [item], skipRequest: false };
  actionCreators.cart.setReservationDetails(dispatch, { ...reservation, expiredAt: Date.now() + 60_000 });
  expect(await cart.availabilityCheck(dispatch, { entries, allocatedOrderNumber })).toEqual([
    { sku: jeans, requestedQuantity: 3, inStockPlusAllocatedQuantity: 2, atcQuantity: 1, dcGroupQuantity: 4 },
  ]);
  expect(getBag().entries).toMatchObject([{ quantity: 2 }]);

  actionCreators.cart.setReservationDetails(dispatch, { ...reservation, expiredAt: Date.now() - 1 });
  check.mockRejectedValueOnce(new Error('away'));
  expect(await cart.availabilityCheck(dispatch, { entries })).toMatchObject([{ skipRequest: true }]);
  expect(getBag().entries).toMatchObject([{ quantity: 2 }]);
  check.mockRestore();
});

test('the reserved last piece is still available after a restart during the checkout', async () => {
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: 'ALWAYS' });
  await fillBag();
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: undefined });
  actionCreators.cart.init(dispatch);
  const { entries = [], allocatedOrderNumber } = await cart.fetchCart(dispatch);
  const check = jest.spyOn(vkeDataSource.cart, 'availabilityCheck');
  check.mockResolvedValue({ availabilityDetails: { availabilityDetail: [] } } as never);
  expect(await cart.availabilityCheck(dispatch, { entries, allocatedOrderNumber })).toMatchObject([
    { sku: jeans, atcQuantity: 0, inStockPlusAllocatedQuantity: 1 },
  ]);
  check.mockRestore();
});

test('a stock check lowers no other entry if the bag has changed in the meantime', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 3 });
  await cart.addCartItem(dispatch, { variantCode: shirt, quantity: 3 });
  const line = { itemName: jeans, atcQuantity: 2, dcGroupQuantity: 2 };
  const plenty = { itemName: shirt, atcQuantity: 9, dcGroupQuantity: 9 };
  const check = jest.spyOn(vkeDataSource.cart, 'availabilityCheck').mockImplementation(async () => {
    await cart.removeCartItem(dispatch, { cartIndex: 0 });
    return { availabilityDetails: { availabilityDetail: [line, plenty] } } as never;
  });
  await cart.availabilityCheck(dispatch, { entries: getBag().entries ?? [] });
  expect(getBag().entries).toMatchObject([{ product: { code: shirt }, quantity: 3 }]);
  check.mockRestore();
});

test('a stock check waits for a running removal, and then lowers the right entries', async () => {
  const other = '10037000602832';
  for (const [variantCode, quantity] of [[shirt, 1] as const, [jeans, 3] as const, [other, 1] as const])
    await cart.addCartItem(dispatch, { variantCode, quantity });
  const [removal, answer] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  const { removeCartItem } = vkeDataSource.cart;
  jest.spyOn(vkeDataSource.cart, 'removeCartItem').mockImplementationOnce(async (entry) => {
    await removeCartItem(entry);
    removal.resolve();
    await answer.promise;
  });
  const lines = [shirt, jeans, other].map((itemName) => ({ itemName, atcQuantity: 2, dcGroupQuantity: 2 }));
  const check = jest.spyOn(vkeDataSource.cart, 'availabilityCheck');
  check.mockResolvedValue({ availabilityDetails: { availabilityDetail: lines } } as never);
  const removing = queueBagChange(() => cart.removeCartItem(dispatch, { cartIndex: 0 }));
  await removal.promise;
  const stockCheck = cart.availabilityCheck(dispatch, { entries: getBag().entries ?? [] });
  answer.resolve();
  await Promise.all([removing, stockCheck]);
  expect(getBag().entries?.map(({ quantity }) => quantity)).toEqual([2, 1]);
  check.mockRestore();
});

test('a quantity that the shopper lowers during the stock check is kept', async () => {
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 5 });
  const line = { itemName: jeans, atcQuantity: 3, dcGroupQuantity: 3 };
  const check = jest.spyOn(vkeDataSource.cart, 'availabilityCheck');
  check.mockResolvedValue({ availabilityDetails: { availabilityDetail: line } } as never);
  const fewer = queueBagChange(() => cart.changeCartItemQty(dispatch, { cartIndex: 0, newQty: 2 }));
  await cart.availabilityCheck(dispatch, { entries: getBag().entries ?? [] });
  await fewer;
  expect((await cart.fetchCart(dispatch)).entries).toMatchObject([{ quantity: 2 }]);
  check.mockRestore();
});

test('reads coins, store hours, and countries with their languages', async () => {
  const visit = { storeCode: '2101' };
  await loyalty.checkIn(dispatch, visit);
  await expect(loyalty.pushPoints(dispatch, visit)).rejects.toBeTruthy();
  expect(await memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' })).toMatchObject({ totalPoints: 810 });
  expect(await loyalty.fetchGoldLoopTransactions(dispatch)).toHaveLength(3);

  const nearbyStores = await stores.fetchStores(dispatch, { latitude: 51.5, longitude: -0.14, distance: 10 });
  expect(nearbyStores).toMatchObject([{ City: 'London', StoreOpeningHoursOfMonday: '10:00-19:00' }]);
  await countries.fetchCountriesRegions(dispatch);
  expect(getState().countries?.data).toMatchObject({ ATde: { Lang: 'de' }, ATen: { Lang: 'en' } });
});
