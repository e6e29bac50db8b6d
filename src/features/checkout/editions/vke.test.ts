import { vkeDataSource } from '@/data';
import { subscribeToBankVisits } from '@/data/openPayment';
import { trKeys } from '@/i18n';
import type { PaymentAction } from '@/platform/payments';
import { stage } from '@/platform/stage';
import type { Address } from '@/records/address';
import { actionCreators, vkeFlows } from '@/store';
import { withStore } from '@/store/testing';
import { openTestCheckout } from '../page/testing';
import { getPaymentHandler } from '../payments/types';
import { vkePayments } from '../payments/vke';
import { vke } from './vke';

// After a payment with unknown outcome, the next press on the order button asks whether to go back to that payment or
// to pay again. `true` means: go back.
jest.mock('@/ui/popups', () => ({ ...jest.requireActual('@/ui/popups'), showChoicePopup: async () => true }));

const { dispatch, getState, log, next, reset } = withStore('vke_local');
const getCartState = () => getState().cart;

/** What the shopper does on the bank's pages, one after another. */
let bankChoices: ('Authorised' | 'Refused' | 'close')[] = [];

function visitBank(_environment: string, { type, url = '' }: PaymentAction) {
  const choice = bankChoices.shift();
  if (choice === 'close') return new Error('Transaction Cancelled');
  if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
  if (type === 'threeDS2Challenge')
    return { 'threeds2.challengeResult': `staged-${choice === 'Refused' ? 'mistake' : 'challenge'}` };
  return { redirectResult: `${new URL(url).searchParams.get('MD')}.${choice}` };
}

beforeEach(async () => {
  await reset();
  stage.reset();
  stage.scriptAnswer('cards', 'handleAction', visitBank);
  const encrypted = { encryptedCardNumber: 'a card', encryptedExpiryMonth: 'a month', encryptedExpiryYear: 'a year' };
  stage.scriptAnswer('cards', 'handleComponent', { type: 'scheme', ...encrypted, storePaymentMethod: false });
  actionCreators.cart.init(dispatch);
  await vkeDataSource.auth.login({ username: 'ella@example.com', password: 'Cotton-2026' });
  await vkeFlows.user.fetchUser(dispatch);
  await vkeFlows.cart.fetchCart(dispatch);
  await vkeFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
});

type TestCheckout = Awaited<ReturnType<typeof openTestCheckout>>;

/** Selects a payment method, as the payment step does. */
async function choosePaymentMethod({ tools }: TestCheckout, mode: string) {
  const { onTap: open, onContinue, needsBilling } = getPaymentHandler(vkePayments, mode);
  expect(await open?.(tools, { mode }, false)).not.toBe(false);
  const { deliveryAddress = {} } = getCartState().data;
  if (needsBilling && !getCartState().adyenCardInfo?.billToStreet1)
    vkePayments.billing?.save(dispatch, deliveryAddress, true);
  await onContinue?.(tools, { mode });
  actionCreators.cart.selectPaymentMode(dispatch, mode);
}

const waitBriefly = () => new Promise((resolve) => setTimeout(resolve, 20));
const getOrderResults = ({ dismiss }: TestCheckout) => dismiss.mock.calls.map(([{ completed }]) => completed);

test('a member with a saved address and card only enters the security code, which is never stored', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  expect(getCartState().data).toMatchObject({
    deliveryAddress: { town: 'London' },
    paymentInfo: { cardNumber: /1111$/ },
  });
  await testCheckout.order();
  expect(testCheckout.view().place).toEqual({ step: 'securityCode' });

  await next({
    route: 'POST *adyen/place-order',
    status: 200,
    body: { errorCode: 'Refused', status: 'PAYMENTFAILED' },
  });
  await testCheckout.order({ cvNumber: '7391' });
  expect(testCheckout.view()).toMatchObject({ place: { step: 'securityCode' }, refusal: expect.any(String) });
  expect(getCartState().data.entries).toHaveLength(1);

  await Promise.all([testCheckout.order({ cvNumber: '7391' }), testCheckout.order({ cvNumber: '7391' })]);
  expect(getOrderResults(testCheckout)).toEqual([true]);
  const recordedData = [getState(), await log('adyen/place-order'), stage.calls()];
  expect(JSON.stringify(recordedData)).not.toMatch(/\b7391\b/);
});

test('the checkout does not keep asking for the security code of a card that the member has removed', async () => {
  const { tools } = await openTestCheckout(dispatch);
  for (const { id } of tools.getCheckout().savedCards)
    await vkeFlows.paymentInfos.removePaymentInfo(dispatch, { paymentDetailsId: id });
  const testCheckout = await openTestCheckout(dispatch);
  expect(getCartState().data.paymentInfo).toMatchObject({ cardNumber: /1111$/ });
  await testCheckout.order();
  expect(testCheckout.view().place).toEqual({ step: 'overview' });
  expect(vke.rows(testCheckout.tools.getCheckout())).toContainEqual({
    name: 'payment',
    missing: trKeys.Checkout.PROVIDE_PAYMENT,
  });
});

test('if another device changes the bag, the shopper sees that before a payment page opens', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'paypal');
  await vkeDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  bankChoices = ['Authorised'];
  await testCheckout.order();
  expect(testCheckout.view().refusal).toMatch(/has changed/);
  expect(await log('hpp-place-order')).toEqual([]);
  expect(getCartState()).toMatchObject({ paymentMode: 'paypal', data: { entries: [{ quantity: 2 }] } });
  await testCheckout.order();
  expect(getOrderResults(testCheckout)).toEqual([true]);
});

test('after a refused card, the payment step opens; the billing address is kept, but not the card number', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'newCC');
  bankChoices = ['Authorised', 'Refused'];
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, refusal: expect.any(String) });
  expect(getCartState().adyenCardInfo).toMatchObject({ billToStreet1: '18 Larch Road' });
  expect(getCartState().adyenCardInfo).not.toHaveProperty('encryptedCardNumber');

  // The shopper enters another card, and then selects another payment method.
  await choosePaymentMethod(testCheckout, 'newCC');
  await choosePaymentMethod(testCheckout, 'paypal');
  bankChoices = ['close', 'Authorised'];
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, refusal: undefined, isOrdering: false });
  expect(getCartState().paymentMode).toBe('paypal');
  // The page that the shopper has closed opens again, instead of a new one.
  await testCheckout.order();
  expect(getOrderResults(testCheckout)).toEqual([true]);
  const [{ body } = { body: {} }, ...others] = await log('hpp-place-order');
  expect(others).toEqual([]);
  expect(body).toMatchObject({ paymentMethod: 'paypal', billToStreet1: '18 Larch Road' });
  expect(body).not.toHaveProperty('encryptedCardNumber');
});

test('if another phone changes the bag during the bank’s security check, the shopper reads about the change, and not about a refused card', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'newCC');
  stage.scriptNextAnswer('cards', 'handleAction', async (environment: string, action: PaymentAction) => {
    await vkeDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
    return visitBank(environment, action);
  });
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'overview' },
    refusal: expect.stringMatching(/has changed/),
  });
  expect(getCartState().data.entries).toMatchObject([{ quantity: 2 }]);
});

test.each([
  [
    'changes with it',
    (home: Address) => vkeFlows.cart.addAndSetShippingAddress(dispatch, { ...home, line1: '7 Quay Lane' }),
    { billToStreet1: '7 Quay Lane', useDeliveryAddress: true },
  ],
  [
    'stays the same if the order goes to a pickup point',
    (home: Address) =>
      vkeFlows.pickupContactInfo.pickupContactInfo(dispatch, { ...home, cnC: true, storeId: '1', line1: '1 Station' }),
    { billToStreet1: '18 Larch Road', useDeliveryAddress: false },
  ],
])('a billing address that is the same as the delivery address %s', async (_where, send, bill) => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'paypal');
  await send(getCartState().data.deliveryAddress ?? { id: '' });
  await testCheckout.reserve();
  bankChoices = ['Authorised'];
  await testCheckout.order();
  expect(getOrderResults(testCheckout)).toEqual([true]);
  const [{ body } = { body: {} }] = await log('hpp-place-order');
  expect(body).toMatchObject(bill);
});

/** Starts a payment at a bank that never answers, because the shopper has left its page. */
async function startPaymentAndLeaveBank() {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'paypal');
  const isAtBank = new Promise<void>((resolve) => {
    stage.scriptNextAnswer('cards', 'handleAction', () => {
      resolve();
      return new Promise(() => {});
    });
  });
  const order = testCheckout.order();
  await isAtBank;
  return { testCheckout, order };
}

test('a shopper who has left the bank can choose another payment method', async () => {
  const { testCheckout, order } = await startPaymentAndLeaveBank();
  testCheckout.goFrom(testCheckout.view().place, { step: 'payment' });
  await order;
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, refusal: undefined, isOrdering: false });
});

test('a shopper who has left the bank can close the checkout and use the bag again', async () => {
  const { testCheckout, order } = await startPaymentAndLeaveBank();
  testCheckout.close();
  await order;
  expect(testCheckout.onCheckoutPopupClose).toHaveBeenCalledTimes(1);
});

test.each([
  ['checks the phone', 'newCC'],
  ['opens its page', 'paypal'],
])('a second press on the order button while the bank %s does not end the payment', async (_what, mode) => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, mode);
  bankChoices = ['Authorised', 'Authorised'];
  stage.scriptNextAnswer('cards', 'handleAction', async (environment: string, action: PaymentAction) => {
    await waitBriefly();
    void testCheckout.order();
    await waitBriefly();
    return visitBank(environment, action);
  });
  await testCheckout.order();
  expect(getOrderResults(testCheckout)).toEqual([true]);
});

test('if the bank’s check of the phone never ends, the shopper can choose another payment method', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await choosePaymentMethod(testCheckout, 'newCC');
  const later = setTimeout;
  const timer = jest.spyOn(globalThis, 'setTimeout');
  timer.mockImplementation((run, time, ...values) => later(run, time === 10_000 ? 20 : time, ...values));
  stage.scriptNextAnswer('cards', 'handleAction', () => new Promise(() => {}));
  const isFree = new Promise<void>((resolve) => void subscribeToBankVisits(resolve));
  const order = testCheckout.order();
  await isFree;
  timer.mockRestore();
  testCheckout.goFrom(testCheckout.view().place, { step: 'payment' });
  await order;
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, isOrdering: false });
});
