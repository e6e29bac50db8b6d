import { act, renderHook, waitFor } from '@testing-library/react-native';
import { merakDataSource } from '@/data';
import { stage } from '@/platform/stage';
import type { Address } from '@/records/address';
import { actionCreators, merakFlows } from '@/store';
import { withStore } from '@/store/testing';
import { isComplete } from '../model/indianRules';
import { openDesk } from '../page/testing';
import type { CheckoutPage } from '../page/types';
import { merakPayments } from '../payments/merak';
import { paymentWayFor } from '../payments/types';
import { usePaymentChoice } from '../payments/usePaymentChoice';

// He knows that he has agreed to nothing else.
jest.mock('@/ui/popups', () => ({ ...jest.requireActual('@/ui/popups'), showChoicePopup: async () => false }));

const { dispatch, getState, log, next, reset } = withStore('merak_local');
const bag = () => getState().cart;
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

type Desk = Awaited<ReturnType<typeof openDesk>>;

/** The popup shows the address before all is set aside for it. */
async function openReserved() {
  const desk = await openDesk(dispatch);
  await desk.reserve();
  return desk;
}

/** As the payment step does. */
async function choose({ tools }: Desk, mode: string) {
  const line = merakPayments.lines(tools.read()).find((found) => found.mode === mode);
  expect(line).toMatchObject({ name: expect.any(String), disabled: false });
  await paymentWayFor(merakPayments, mode).take?.(tools, line ?? { mode });
  actionCreators.cart.selectPaymentMode(dispatch, mode);
}

const enter = ({ tools }: Desk, holder: string) => {
  const card = { number: '4111111111111111', month: '09', year: '2031', cvNumber: '7391', holder };
  return merakPayments.enterCard?.(tools, { ...card, isSaved: false, isDefault: false, billingAddress: {} });
};

test('a refused card can be entered anew, and cash pays in the end', async () => {
  const desk = await openReserved();
  expect(bag()).toMatchObject({
    data: { deliveryAddress: { full_name: 'Asha Rao', region: { isocodeShort: 'KA' } } },
    reservationDetails: { requestDetails: { isAllAllocated: true } },
  });
  expect((await user.fetchUser(dispatch)).addresses).toHaveLength(1);
  await choose(desk, 'CREDIT_DEBIT_CARD');
  await desk.order();
  const cardForm = { step: 'newCard', isForOrder: true };
  expect(desk.view().place).toEqual(cardForm);
  await desk.order(await enter(desk, 'Asha Declined'));
  expect(desk.view()).toMatchObject({ place: cardForm, refusal: expect.any(String) });
  expect(bag().data.entries).toHaveLength(1);

  await choose(desk, 'COD');
  await Promise.all([desk.order(), desk.order()]);
  expect(desk.dismiss.mock.calls).toEqual([
    [{ completed: true, value: expect.objectContaining({ order: expect.objectContaining({ paymentMethod: 'COD' }) }) }],
  ]);
  const told = stage.calls('analytics').findLast(({ args: [event] }) => event === 'Order Completed');
  expect(told?.args[1]).toMatchObject({
    payment_method: 'Cash on Delivery',
    revenue: expect.any(Number),
    tax: expect.any(Number),
  });
  expect(JSON.stringify([getState(), await log('payments'), stage.calls()])).not.toMatch(/4111111111111111|\b7391\b/);
});

test('a member can order after the base store could not be read at the start', async () => {
  actionCreators.baseStore.init(dispatch);
  const desk = await openReserved();
  await choose(desk, 'COD');
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('who pays in a way that has broken down reads that another one may work, and it does', async () => {
  const desk = await openReserved();
  await choose(desk, 'UPI');
  await next({ route: 'POST */adyen/payments', status: 500, body: {} });
  await desk.order();
  expect(desk.view()).toMatchObject({
    place: { step: 'payment' },
    refusal: expect.stringMatching(/another payment method/),
  });
  await choose(desk, 'COD');
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('a parcel goes where the member lives, though another place has saved that with signs that the shop refuses', async () => {
  const { defaultAddress } = getState().user.data;
  if (!defaultAddress) throw new Error('The member has an address');
  await merakDataSource.user.updateSavedAddress({ ...defaultAddress, line1: '#3, St. Mark’s Road' });
  // A bag that goes nowhere yet is sent in no way.
  await next({ route: 'GET *deliverymodes', body: { deliveryModes: [] } });
  const desk = await openReserved();
  await waitFor(() => expect(bag().deliveryModes).not.toEqual([]));
  expect(bag().data.deliveryAddress).toMatchObject({ line1: '3, St. Marks Road' });
  expect(isComplete(desk.tools.read())).toBe(true);
});

test('who has sent his bag to a place with such signs before can order, too', async () => {
  const { defaultAddress } = getState().user.data;
  await merakDataSource.cart.setBillingAddress({ ...defaultAddress, line1: '#3, Lotus Lane' } as Address);
  const desk = await openReserved();
  expect(bag().data.deliveryAddress).toMatchObject({ line1: '3, Lotus Lane', c_addressName: 'Home' });
  expect(isComplete(desk.tools.read())).toBe(true);
});

test('no parcel goes home to a member who lives in another country', async () => {
  const { defaultAddress } = getState().user.data;
  await merakDataSource.user.updateSavedAddress({ ...defaultAddress, country: { isocode: 'US' } } as Address);
  await openDesk(dispatch);
  expect(getState().user.data.defaultAddress?.country?.isocode).toBe('US');
  expect(bag().data.deliveryAddress?.line1).toBeUndefined();
});

test('who could not have his bag set aside, and tries again as he is told to, can order', async () => {
  await next({ route: 'POST *cancelReserve', status: 500 });
  const desk = await openDesk(dispatch);
  await waitFor(() => expect(desk.tools.read().reservationFailure).toBeDefined());
  await choose(desk, 'COD');
  await desk.order();
  expect(desk.dismiss).not.toHaveBeenCalled();
  await desk.explain();
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('what another device has put into the bag is shown first, and the payment follows it', async () => {
  const desk = await openReserved();
  await choose(desk, 'COD');
  await merakDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await desk.order();
  expect(desk.view().refusal).toMatch(/has changed/);
  expect(bag().data.entries).toMatchObject([{ quantity: 2 }]);
  expect(await log('/orders')).toEqual([]);
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('who chooses how to pay after another device has changed his bag reads that, and can choose then', async () => {
  const desk = await openReserved();
  const goTo = jest.fn();
  const page = () => ({ checkout: desk.tools.read(), goTo, tools: desk.tools }) as unknown as CheckoutPage;
  const { result, rerender } = await renderHook(() => usePaymentChoice(page()));
  await merakDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await act(() => result.current.goOn({ mode: 'COD' }));
  expect(result.current.message).toMatch(/has changed/);
  await rerender({});
  await act(() => result.current.goOn({ mode: 'COD' }));
  expect(goTo).toHaveBeenCalledWith({ step: 'overview' });
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test.each([
  ['Authorised', 'OrderConfirmation '],
  ['Pending', 'OrderPending'],
])('a card that is "%s" is reported as "%s"', async (resultCode, event) => {
  const desk = await openReserved();
  await choose(desk, 'CREDIT_DEBIT_CARD');
  await next([
    { route: 'POST */adyen/payments', status: 200, body: { resultCode } },
    { route: 'POST */placeOrder', status: 200, body: {} },
  ]);
  await desk.order(await enter(desk, 'Asha Rao'));
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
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

  test('more than a courier takes is not paid in cash', async () => {
    change({ ...usual, c_codEnableAmount: 100 });
    actionCreators.cart.selectPaymentMode(dispatch, 'COD');
    const desk = await openReserved();
    expect(bag().paymentMode).toBe('');
    const cash = expect.objectContaining({ mode: 'COD', disabled: true });
    expect(merakPayments.lines(desk.tools.read())).toContainEqual(cash);
  });

  test.each([
    ['nothing is set aside', {}],
    ['nobody says for how long', { c_reservationType: 2 }],
  ])('where %s, time does not run out', async (_why, reservation) => {
    change({ c_codEnableAmount: 10_000, ...reservation });
    const desk = await openReserved();
    await choose(desk, 'COD');
    await new Promise((resolve) => setTimeout(resolve, 5));
    await desk.order();
    expect(await log('/orders')).not.toEqual([]);
  });
});

test('who changes how he pays, and hears nothing of it, can go back to what he had chosen before', async () => {
  const desk = await openReserved();
  await choose(desk, 'COD');
  await next({ route: 'POST */payment_instruments', loseAnswer: true });
  await expect(choose(desk, 'UPI')).rejects.toBeTruthy();
  await choose(desk, 'COD');
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('what went wrong for the shop closes the checkout, with the bag as it was', async () => {
  const desk = await openReserved();
  await choose(desk, 'COD');
  await next({ route: 'POST */orders', status: 500, times: 3 });
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith({ completed: false, error: expect.any(Object) });
  expect((await cart.fetchCart(dispatch)).entries).toHaveLength(1);
});
