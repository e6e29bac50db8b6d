import { act, renderHook, waitFor } from '@testing-library/react-native';
import { merakDataSource } from '@/data';
import { stage } from '@/platform/stage';
import type { Address } from '@/records/address';
import { actionCreators, merakFlows } from '@/store';
import { withStore } from '@/store/testing';
import { isComplete } from '../model/indianRules';
import { openTestCheckout } from '../page/testing';
import type { CheckoutPage } from '../page/types';
import { merakPayments } from '../payments/merak';
import { getPaymentHandler } from '../payments/types';
import { usePaymentChoice } from '../payments/usePaymentChoice';
import { merak } from './merak';

// After a payment with unknown outcome, the next press on the order button asks whether to go back to that payment or
// to pay again. `false` means: pay again.
jest.mock('@/ui/popups', () => ({ ...jest.requireActual('@/ui/popups'), showChoicePopup: async () => false }));

const { dispatch, getState, log, next, reset } = withStore('merak_local');
const getCartState = () => getState().cart;
const { cart, paymentInfos, user } = merakFlows;

beforeEach(async () => {
  await reset();
  stage.reset();
  actionCreators.cart.init(dispatch);
  await merakDataSource.auth.login({ username: 'asha@example.com', password: 'Cotton-2026' });
  await user.fetchUser(dispatch);
  await cart.fetchCart(dispatch);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await merakDataSource.cart.setEmailCart({ email: 'asha@example.com' });
  await cart.setDeliveryModes(dispatch);
  await paymentInfos.fetchPaymentInfos(dispatch);
});

type TestCheckout = Awaited<ReturnType<typeof openTestCheckout>>;

/** Opens the checkout and waits for the reservation, which otherwise runs in the background. */
async function openReservedCheckout() {
  const testCheckout = await openTestCheckout(dispatch);
  await testCheckout.reserve();
  return testCheckout;
}

/** Selects a payment method, as the payment step does. */
async function choosePaymentMethod({ tools }: TestCheckout, mode: string) {
  const line = merakPayments.lines(tools.getCheckout()).find((paymentLine) => paymentLine.mode === mode);
  expect(line).toMatchObject({ name: expect.any(String), disabled: false });
  await getPaymentHandler(merakPayments, mode).onContinue?.(tools, line ?? { mode });
  actionCreators.cart.selectPaymentMode(dispatch, mode);
}

const enterTestCard = ({ tools }: TestCheckout, holder: string) => {
  const card = { number: '4111111111111111', month: '09', year: '2099', cvNumber: '7391', holder };
  return merakPayments.enterCard?.(tools, { ...card, isSaved: false, isDefault: false, billingAddress: {} });
};

test('after a refused card, the shopper can enter a card again, and can pay in cash in the end', async () => {
  const testCheckout = await openReservedCheckout();
  expect(getCartState()).toMatchObject({
    data: { deliveryAddress: { full_name: 'Asha Rao', region: { isocodeShort: 'KA' } } },
    reservationDetails: { requestDetails: { isAllAllocated: true } },
  });
  expect((await user.fetchUser(dispatch)).addresses).toHaveLength(1);
  await choosePaymentMethod(testCheckout, 'CREDIT_DEBIT_CARD');
  await testCheckout.order();
  const cardForm = { step: 'newCard' };
  expect(testCheckout.view().place).toEqual(cardForm);
  await testCheckout.order(await enterTestCard(testCheckout, 'Asha Declined'));
  expect(testCheckout.view()).toMatchObject({ place: cardForm, refusal: expect.any(String) });
  expect(getCartState().data.entries).toHaveLength(1);

  await choosePaymentMethod(testCheckout, 'COD');
  await Promise.all([testCheckout.order(), testCheckout.order()]);
  expect(testCheckout.dismiss.mock.calls).toEqual([
    [{ completed: true, value: expect.objectContaining({ order: expect.objectContaining({ paymentMethod: 'COD' }) }) }],
  ]);
  const orderEvent = stage.calls('analytics').findLast(({ args: [event] }) => event === 'Order Completed');
  expect(orderEvent?.args[1]).toMatchObject({
    payment_method: 'Cash on Delivery',
    revenue: expect.any(Number),
    tax: expect.any(Number),
  });
  expect(JSON.stringify([getState(), await log('payments'), stage.calls()])).not.toMatch(/4111111111111111|\b7391\b/);
});

test('a member can order even if the base store could not be read at the start', async () => {
  actionCreators.baseStore.init(dispatch);
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'COD');
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the delivery raises the total, the order first registers the payment method for the new total', async () => {
  const registeredAmounts = async () => (await log('payment_instruments')).map(({ body }) => Object(body).amount);
  await cart.removeCartItem(dispatch, { cartIndex: 0 });
  await cart.addCartItem(dispatch, { variantCode: '1015300020XS', quantity: 1 });
  const totalWithoutDelivery = getCartState().data.totalPriceWithTax?.value;
  actionCreators.cart.selectPaymentMode(dispatch, 'COD');
  const testCheckout = await openReservedCheckout();
  const total = getCartState().data.totalPriceWithTax?.value;
  expect(await registeredAmounts()).toEqual([totalWithoutDelivery]);

  await next({ route: 'POST */payment_instruments', status: 500, body: {} });
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, refusal: expect.any(String) });
  expect(await log('/orders')).toEqual([]);

  await testCheckout.order();
  expect(await registeredAmounts()).toEqual([totalWithoutDelivery, total, total]);
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the member has chosen another payment method on another phone, the order uses the method of this phone', async () => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'COD');
  const amount = getCartState().data.totalPriceWithTax?.value ?? 0;
  await merakDataSource.cart.setSavedPaymentInfo({ paymentInfoId: 'UPI', amount });
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if a payment method fails, a message suggests another one, and the shopper can order with that one', async () => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'UPI');
  await next({ route: 'POST */adyen/payments', status: 500, body: {} });
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'payment' },
    refusal: expect.stringMatching(/another payment method/),
  });
  await choosePaymentMethod(testCheckout, 'COD');
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('characters that the shop rejects are removed from the default address, so that the order can go there', async () => {
  const { defaultAddress } = getState().user.data;
  if (!defaultAddress) throw new Error('The member has an address');
  await merakDataSource.user.updateSavedAddress({ ...defaultAddress, line1: '#3, St. Mark’s Road' });
  // The first answer contains no delivery modes, as for a bag without an address.
  await next({ route: 'GET *deliverymodes', body: { deliveryModes: [] } });
  const testCheckout = await openReservedCheckout();
  await waitFor(() => expect(getCartState().deliveryModes).not.toEqual([]));
  expect(getCartState().data.deliveryAddress).toMatchObject({ line1: '3, St. Marks Road' });
  expect(isComplete(testCheckout.tools.getCheckout())).toBe(true);
});

test('characters that the shop rejects are also removed from an address that the bag already has', async () => {
  const { defaultAddress } = getState().user.data;
  await merakDataSource.cart.setBillingAddress({ ...defaultAddress, line1: '#3, Lotus Lane' } as Address);
  const testCheckout = await openReservedCheckout();
  expect(getCartState().data.deliveryAddress).toMatchObject({ line1: '3, Lotus Lane', c_addressName: 'Home' });
  expect(isComplete(testCheckout.tools.getCheckout())).toBe(true);
});

test('the default address is not used if it is in another country', async () => {
  const { defaultAddress } = getState().user.data;
  await merakDataSource.user.updateSavedAddress({ ...defaultAddress, country: { isocode: 'US' } } as Address);
  await openTestCheckout(dispatch);
  expect(getState().user.data.defaultAddress?.country?.isocode).toBe('US');
  expect(getCartState().data.deliveryAddress?.line1).toBeUndefined();
});

test('after a failed reservation, the shopper can try again and then order', async () => {
  await next({ route: 'POST *cancelReserve', status: 500 });
  const testCheckout = await openTestCheckout(dispatch);
  await waitFor(() => expect(testCheckout.tools.getCheckout().reservationFailure).toBeDefined());
  await choosePaymentMethod(testCheckout, 'COD');
  await testCheckout.order();
  expect(testCheckout.dismiss).not.toHaveBeenCalled();
  await testCheckout.retryOrShowMissing();
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if another device changes the bag, the first press on the order button shows the change, and the next press orders', async () => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'COD');
  await merakDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await testCheckout.order();
  expect(testCheckout.view().refusal).toMatch(/has changed/);
  expect(getCartState().data.entries).toMatchObject([{ quantity: 2 }]);
  expect(await log('/orders')).toEqual([]);
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if another device changes the bag, the payment step says so, and the next choice of a payment method works', async () => {
  const testCheckout = await openReservedCheckout();
  const goTo = jest.fn();
  const page = () =>
    ({ checkout: testCheckout.tools.getCheckout(), goTo, tools: testCheckout.tools }) as unknown as CheckoutPage;
  const { result, rerender } = await renderHook(() => usePaymentChoice(page()));
  await merakDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await act(() => result.current.goOn({ mode: 'COD' }));
  expect(result.current.message).toMatch(/has changed/);
  await rerender({});
  await act(() => result.current.goOn({ mode: 'COD' }));
  expect(goTo).toHaveBeenCalledWith({ step: 'overview' });
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test.each([
  ['Authorised', 'OrderConfirmation '],
  ['Pending', 'OrderPending'],
])('a card payment with the result "%s" sends the analytics event "%s"', async (resultCode, event) => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'CREDIT_DEBIT_CARD');
  await next([
    { route: 'POST */adyen/payments', status: 200, body: { resultCode } },
    { route: 'POST */placeOrder', status: 200, body: {} },
  ]);
  await testCheckout.order(await enterTestCard(testCheckout, 'Asha Rao'));
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
  expect(stage.calls('analytics').map(({ args: [name] }) => name)).toContain(event);
});

describe('a shop with other settings', () => {
  const { forceUpdate } = actionCreators.baseStore;
  const settings = () => getState().baseStore.data.sitePreferencesforAMAmarket;
  const change = (sitePreferencesforAMAmarket: object) =>
    forceUpdate(dispatch, { sitePreferencesforAMAmarket } as object);
  let usual: ReturnType<typeof settings>;
  beforeEach(() => {
    usual = settings();
  });
  afterEach(() => change(usual ?? {}));

  test('cash on delivery is not available above its limit', async () => {
    change({ ...usual, c_codEnableAmount: 100 });
    actionCreators.cart.selectPaymentMode(dispatch, 'COD');
    const testCheckout = await openReservedCheckout();
    expect(getCartState().paymentMode).toBe('');
    const cash = expect.objectContaining({ mode: 'COD', disabled: true });
    expect(merakPayments.lines(testCheckout.tools.getCheckout())).toContainEqual(cash);
    // The delivery to a new address can raise the total of a cash order above the limit.
    actionCreators.cart.selectPaymentMode(dispatch, 'COD');
    const paymentRow = merak.rows(testCheckout.tools.getCheckout()).find(({ name }) => name === 'payment');
    expect(paymentRow?.missing).toBeDefined();
  });

  test.each([
    ['the shop needs no reservation', {}],
    ['the shop has not set one for reservations', { c_reservationType: 2 }],
  ])('there is no time limit for the order if %s', async (_why, reservation) => {
    change({ c_codEnableAmount: 10_000, ...reservation });
    const testCheckout = await openReservedCheckout();
    await choosePaymentMethod(testCheckout, 'COD');
    await new Promise((resolve) => setTimeout(resolve, 5));
    await testCheckout.order();
    expect(await log('/orders')).not.toEqual([]);
  });
});

test('if the answer to a change of the payment method is lost, the shopper can select the old method again', async () => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'COD');
  await next({ route: 'POST */payment_instruments', loseAnswer: true });
  await expect(choosePaymentMethod(testCheckout, 'UPI')).rejects.toBeTruthy();
  await choosePaymentMethod(testCheckout, 'COD');
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('an error of the shop during the order closes the checkout and keeps the bag', async () => {
  const testCheckout = await openReservedCheckout();
  await choosePaymentMethod(testCheckout, 'COD');
  await next({ route: 'POST */orders', status: 500, times: 3 });
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith({ completed: false, error: expect.any(Object) });
  expect((await cart.fetchCart(dispatch)).entries).toHaveLength(1);
});
