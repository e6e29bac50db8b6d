import { waitFor } from '@testing-library/react-native';
import { PaymentMode } from '@/commerce/payment';
import { setCurrentMember } from '@/core/person';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { env } from '@/env';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { Address } from '@/records/address';
import type { Cart, DeliveryMode } from '@/records/cart';
import { ApiRequestStatus, actionCreators, chainActionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import type { CheckoutTools } from '../editions/types';
import { getSelectedDeliveryMode } from '../model/deliveryTexts';
import { exchangeCardForToken, savedCardPayment } from '../payments/vka/cards';
import { handlePaypalAnswer } from '../payments/vka/paypal';
import { venmo } from '../payments/vka/venmo';
import { canOrder } from './placeOrder';
import { openTestCheckout } from './testing';

const { client, dispatch, getState, log, next, reset } = withStore();
const { cart } = chainActionCreators();
const getCart = () => getState().cart.data;

beforeEach(async () => {
  await reset();
  for (const slice of [actionCreators.addresses, actionCreators.cart]) slice.init(dispatch);
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: 'ALWAYS', isSfsEligible: true } as object);
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
});

test('a member with a saved address and card only needs to enter the security code', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  expect(getCart()).toMatchObject({ deliveryAddress: { defaultAddress: true }, paymentInfo: { defaultPayment: true } });
  expect(getState().cart.reservationDetails).toMatchObject({ allocatedOrderNumber: getCart().allocatedOrderNumber });
  const { allocatedOrderNumber } = getCart();

  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({ place: { step: 'securityCode' }, isOrdering: false });
  await Promise.all([testCheckout.order({ cvNumber: '123' }), testCheckout.order({ cvNumber: '123' })]);
  expect(await log('token/authorization')).toHaveLength(1);
  expect(testCheckout.dismiss.mock.calls).toEqual([
    [
      {
        completed: true,
        value: expect.objectContaining({
          order: expect.objectContaining({ allocatedOrderNumber, estimatedDeliveryDate: expect.any(String) }),
          reservationDetails: expect.objectContaining({ allocatedOrderNumber }),
          emailID: expect.any(String),
        }),
      },
    ],
  ]);
  testCheckout.close();
  expect(testCheckout.onCheckoutPopupClose).not.toHaveBeenCalled();
});

test('after a failed wallet payment, the checkout selects the saved card', async () => {
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  await next({ route: 'POST *applepay/place-order/*', status: 400, body: {} });
  await expect(cart.placeApplePayOrder(dispatch)).rejects.toBeTruthy();
  await openTestCheckout(dispatch);
  expect(getCart().paymentInfo).toMatchObject({ defaultPayment: true });
});

test('the bag is only read when the checkout opens, after the card is set, and right before the order', async () => {
  const readings = async () =>
    (await log('/carts/')).filter(({ method, path }) => method === 'GET' && /carts\/[^/]+$/.test(path)).length;
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: addresses?.[0] });
  const before = await readings();
  const testCheckout = await openTestCheckout(dispatch);
  await testCheckout.order();
  expect(testCheckout.view().place.step).toBe('securityCode');
  expect(await readings()).toBe(before + 2);
  await testCheckout.order({ cvNumber: '123' });
  expect(await readings()).toBe(before + 3);
});

/** Only a store has the product. */
const storeOnlyStock = [{ itemName: '10037000602830', dcGroupQuantity: 0, atcQuantity: 3 }];

test('a shopper without an address sees no error about it, and the address service is not called', async () => {
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  actionCreators.cart.setMultiAvailability(dispatch, storeOnlyStock);
  await openTestCheckout(dispatch);
  expect(getCart().deliveryAddress).toBeUndefined();
  expect(getState().cart.requests.reserveItems.error).toBeUndefined();
  expect(await log('street-address')).toEqual([]);
});

test('a store does not ship to an unverified address; after the shopper has chosen another address, the order works', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  actionCreators.cart.setMultiAvailability(dispatch, storeOnlyStock);
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const [firstAddress, otherAddress] = addresses ?? [];
  await cart.addAndSetShippingAddress(dispatch, { ...home, line1: 'Nowhere' });
  await expect(testCheckout.reserve()).rejects.toMatchObject({ errorType: 'UnverifiedAddress' });
  expect(getState().cart.reservationDetails).toBeUndefined();
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view().refusal).toMatch(/address/i);
  expect(await log('token/authorization')).toEqual([]);

  // Two addresses are saved one right after the other, and the bag must be reserved for the second one.
  for (const address of [otherAddress, firstAddress]) await testCheckout.saveAddress(address ?? { id: '' });
  await testCheckout.reserve();
  expect(getCart().deliveryAddress?.line1).toBe(firstAddress?.line1);
  expect(getState().cart.reservationDetails).toMatchObject({ skipRequest: false });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the address check fails for lack of a connection, the error says so, and the next press orders', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  actionCreators.cart.setMultiAvailability(dispatch, storeOnlyStock);
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  await next({ route: 'POST *street-address*', drop: true });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view().refusal).toMatch(/connection/);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test.each([
  ['the delivery modes cannot be read', 'GET *deliverymodes'],
  ['standard delivery cannot be selected', 'PUT *deliverymode'],
])('if %s for the first address, a press on the order button must first repeat it', async (_failure, route) => {
  const testCheckout = await openTestCheckout(dispatch);
  const { deliveryAddress } = getCart();
  await vellsDataSource.cart.removeDeliveryAddress();
  await cart.setDeliveryModes(dispatch);
  await next({ route, status: 500, times: 2 });
  await testCheckout.saveAddress(deliveryAddress as Address);
  for (const isRepeated of [false, true]) {
    expect(canOrder(testCheckout.tools.getCheckout())).toBe(false);
    expect(testCheckout.tools.getCheckout().deliveryModeFailure).toBeDefined();
    await testCheckout.retryOrShowMissing();
    expect(getCart().deliveryMode !== undefined).toBe(isRepeated);
  }
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the shop refuses standard delivery, the shopper can choose another delivery mode', async () => {
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  await vellsDataSource.cart.setShippingAddress({ addressId: addresses?.[0]?.id ?? '' });
  await next({ route: 'PUT *deliverymode', status: 400, body: {} });
  const testCheckout = await openTestCheckout(dispatch);
  expect(testCheckout.view()).toMatchObject({ isOpening: false, hasFailed: false });
  const [, twoDay] = testCheckout.tools.getCheckout().deliveryModes;
  await testCheckout.saveDeliveryMode(twoDay as DeliveryMode);
  await testCheckout.order({ cvNumber: '123' });
  const { order } = testCheckout.dismiss.mock.calls[0]?.[0].value ?? {};
  expect(order).toMatchObject({ deliveryMode: { code: twoDay?.code } });
});

test('a refused payment keeps the bag, and the next press can order it', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const { code } = getCart();
  await testCheckout.order({ cvNumber: '1' });
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'securityCode' },
    refusal: expect.any(String),
    isOrdering: false,
  });
  expect(getCart().code).toBe(code);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledTimes(1);
  expect(testCheckout.view().refusal).toBeUndefined();
});

test('if another device changes the bag or its address, the shopper sees that before paying', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const oldTotal = getCart().totalPriceWithTax?.value;
  await vellsDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'overview' },
    refusal: expect.stringMatching(/has changed/),
  });
  expect(getCart().totalPriceWithTax?.value).toBeGreaterThan(oldTotal ?? 0);

  await vellsDataSource.cart.addAndSetShippingAddress({ ...home, line1: '1 Elsewhere Road' });
  await testCheckout.order({ cvNumber: '123' });
  const { deliveryAddress, totalPriceWithTax } = getCart();
  expect(deliveryAddress?.line1).toBe('1 Elsewhere Road');
  expect(await log('token/authorization')).toEqual([]);

  await testCheckout.order({ cvNumber: '123' });
  const { order } = testCheckout.dismiss.mock.calls[0]?.[0].value ?? {};
  expect(order).toMatchObject({ totalPriceWithTax, deliveryAddress: { line1: '1 Elsewhere Road' } });
});

test('if another phone makes the bag too small for free delivery, the checkout shows the new cost', async () => {
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  for (const variantCode of ['10037000602830', '110020002012'])
    await cart.addCartItem(dispatch, { variantCode, quantity: 1 });
  await cart.addAndSetShippingAddress(dispatch, home);
  const { tools } = await openTestCheckout(dispatch);
  const getDeliveryCost = () => getSelectedDeliveryMode(tools.getCheckout())?.deliveryCost?.value;
  expect(getDeliveryCost()).toBe(0);
  await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  await cart.fetchCart(dispatch);
  expect(getDeliveryCost()).toBeGreaterThan(0);
  expect(getDeliveryCost()).toBe(getCart().deliveryCost?.value);
});

test('if another device removes the gift message, the shopper sees that before paying', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const greeting = { fromName: 'Sam', toName: 'Bo', message: 'Enjoy' };
  await vkaFlows.cart.addGiftCardAndMessage(dispatch, { ...greeting, hasGiftWrap: false });
  await cart.fetchCart(dispatch);
  await vellsDataSource.cart.updateRemoveGiftWrapAndMessage({ hasGiftWrap: false });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'overview' },
    refusal: expect.stringMatching(/has changed/),
  });
  expect(await log('token/authorization')).toEqual([]);
});

test('if other phones add pickups in several stores, the shopper can only pay after all pickups have moved to one store', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const { firstName, lastName, email, phone: phoneNumber } = home;
  for (const storeId of ['1101', '1102'])
    await vellsDataSource.cart.addCartItem({ variantCode: '110020002012', quantity: 1, storeId });
  const storesOf = ({ entries = [] }: Partial<Cart> = {}) =>
    entries.flatMap(({ deliveryPointOfService: store }) => store?.name ?? []);
  await next({ route: 'PATCH *preferedStore*', status: 503 });
  for (const stores of [
    ['1101', '1102'],
    ['1101', '1101'],
  ]) {
    await testCheckout.order({ cvNumber: '123' });
    expect(testCheckout.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.any(String) });
    expect(storesOf(await vellsDataSource.cart.fetchCart())).toEqual(stores);
    expect(storesOf(getCart())).toEqual(stores);
    // The shopper accepts the bag that is shown now, and enters the missing pickup person.
    await cart.pickupInfo(dispatch, { pickupPerson: { firstName, lastName, email, phoneNumber } });
    await cart.fetchCart(dispatch);
  }
  expect(await log('token/authorization')).toEqual([]);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the bag changes while the shopper looks for the security code, the shopper sees that before paying', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await testCheckout.order();
  await vellsDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await cart.fetchCart(dispatch);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view()).toMatchObject({
    place: { step: 'overview' },
    refusal: expect.stringMatching(/has changed/),
  });
  expect(await log('token/authorization')).toEqual([]);
});

test('the contact details for an e-gift card do not count as a delivery address', async () => {
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  await openTestCheckout(dispatch);
  expect(getCart().deliveryAddress).toMatchObject({ defaultAddress: true, line1: expect.any(String) });
});

test('nothing is reserved for shipping if the bag only has the contact details for an e-gift card', async () => {
  const { addresses } = chainActionCreators();
  for (const address of (await addresses.fetchSavedAddresses(dispatch)).addresses ?? [])
    await addresses.removeSavedAddress(dispatch, address);
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  await openTestCheckout(dispatch);
  expect(getCart().deliveryAddress).toMatchObject({ phone: contact.phone });
  expect(getState().cart.reservationDetails).toBeUndefined();
});

test('if another device changes the recipient of an e-gift card, the shopper sees that before paying', async () => {
  const range = await vellsDataSource.cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
  const egiftCardExtraInfo = { fromName: 'Sam', toName: 'Ann', message: '', recipientEmail: 'ann@example.com' };
  await cart.removeCartItem(dispatch, { cartIndex: 0 });
  const variantCode = range.variantOptions?.[0]?.code ?? '';
  await cart.addCartItem(dispatch, { variantCode, quantity: 1, eGiftCardExtraInfo: egiftCardExtraInfo });
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  const testCheckout = await openTestCheckout(dispatch);
  const mistyped = { ...egiftCardExtraInfo, recipientEmail: 'anm@example.com' };
  await vellsDataSource.cart.updateGCDetailsInCart({ entries: [{ entryNumber: 0, egiftCardExtraInfo: mistyped }] });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view().refusal).toMatch(/has changed/);
  expect(getCart().entries).toMatchObject([{ egiftCardExtraInfo: mistyped }]);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if another device selects another saved card, the shopper sees that before paying', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const [card, other] = testCheckout.tools.getCheckout().savedCards;
  expect(getCart().paymentInfo?.id).toBe(card?.id);
  await vellsDataSource.cart.setSavedPaymentInfo({ paymentInfoId: other?.id ?? '' });
  await testCheckout.order({ cvNumber: '123' });
  expect(await log('token/authorization')).toEqual([]);
  expect(testCheckout.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.any(String) });
  expect(getCart().paymentInfo?.id).toBe(other?.id);
});

test('if another phone has started a different payment, the second attempt pays with the card that is shown', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const { paymentInfo } = getCart();
  await vellsDataSource.cart.setNewPaymentInfo({ paymentInfo: {} });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view()).toMatchObject({ place: { step: 'securityCode' }, refusal: expect.any(String) });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss.mock.calls[0]?.[0].value.order.paymentInfo).toEqual(paymentInfo);
});

test('a gift card that covers the whole amount needs no other card and no security code', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await chainActionCreators().giftCard.applyGiftCard(dispatch, {
    giftCardNumber: '600649000000000000500',
    pin: '1234',
  });
  await cart.fetchCart(dispatch);
  await testCheckout.order();
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if another phone selects a faster delivery, the shopper sees the new total before a gift card pays for it', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const card = { giftCardNumber: '600649000000000000500', pin: '1234' };
  await chainActionCreators().giftCard.applyGiftCard(dispatch, card);
  await vellsDataSource.cart.setDeliveryMode({ modeId: 'overnight-ups-gross' });
  await testCheckout.order();
  expect(testCheckout.view().refusal).toMatch(/has changed/);
  expect(await log('giftcard/place-order')).toEqual([]);
});

test('Afterpay is deselected when the total changes, because the loan was approved for the old total', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const total = getCart().totalPriceWithTax?.value;
  actionCreators.cart.selectPaymentMode(dispatch, 'afterPay');
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const elsewhere = addresses?.find(({ id }) => id !== getCart().deliveryAddress?.id);
  await testCheckout.saveAddress(elsewhere ?? { id: '' });
  expect(getCart().totalPriceWithTax?.value).not.toBe(total);
  expect(getState().cart.paymentMode).toBe('express');
});

test('an applied gift card stays until the total changes; then it is removed, and the saved card is selected', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const { addresses = [] } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const [home, elsewhere] = addresses;
  const card = { giftCardNumber: '600649000000000000500', pin: '1234' };
  await chainActionCreators().giftCard.applyGiftCard(dispatch, card);
  actionCreators.cart.selectPaymentMode(dispatch, 'giftcard');
  await cart.fetchCart(dispatch);
  await testCheckout.saveAddress(home ?? { id: '' });
  expect(getCart().totalPriceWithTaxMinusGiftCard?.value).toBe(0);
  await testCheckout.saveAddress(elsewhere ?? { id: '' });
  expect(getCart().totalPriceWithTaxMinusGiftCard).toBeUndefined();
  expect(getState().cart).toMatchObject({ paymentMode: 'express', data: { paymentInfo: { defaultPayment: true } } });
});

/** Returns the token and the ID of the payer, as if the shopper had approved the payment on PayPal's page. */
async function fetchPaypalApproval(token: string) {
  const { data: page } = await client.network.get<string>(`${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`);
  return { token, payerId: /PayerID=([\w-]+)/.exec(page)?.[1] ?? '' };
}

test('if the shopper leaves the checkout after approving PayPal, the next checkout selects the saved card', async () => {
  const token = await vellsDataSource.paypal.startPaypalFlow({});
  await vellsDataSource.cart.handlePayPalResponse(await fetchPaypalApproval(token));
  await openTestCheckout(dispatch);
  expect(getCart().paymentInfo).toMatchObject({ defaultPayment: true });
});

test('after PayPal has declined a payment, PayPal is deselected, so that the next attempt opens its page again', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const token = await vkaFlows.cart.startPaypalFlow(dispatch, {});
  actionCreators.cart.selectPaymentMode(dispatch, await handlePaypalAnswer(dispatch, await fetchPaypalApproval(token)));
  const body = { errors: [{ type: 'PaymentAuthorizationError' }] };
  await next({ route: 'POST *paypal/place-order', status: 400, body });
  await testCheckout.order();
  expect(testCheckout.view()).toMatchObject({ place: { step: 'payment' }, refusal: expect.any(String) });
  expect(getState().cart.paymentMode).toBe(PaymentMode.expressAndDefault);
});

test('PayPal express uses standard delivery, so the shopper does not pay for a faster one', async () => {
  await openTestCheckout(dispatch);
  await cart.setDeliveryMode(dispatch, { modeId: 'overnight-ups-gross' });
  const token = await vkaFlows.cart.startPaypalFlow(dispatch, { isExpress: true });
  // The shop may answer without the name of the PayPal account.
  await next({ route: 'GET *handle-response', loseAnswer: true, status: 200, body: '' });
  await handlePaypalAnswer(dispatch, await fetchPaypalApproval(token), true);
  expect(getCart().deliveryMode?.code).toBe('ground-net');
});

test('if the member has removed the card of the bag, the checkout selects another one', async () => {
  const { payments } = await vkaFlows.paymentInfos.fetchPaymentInfos(dispatch);
  const [card, other] = payments;
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card?.id ?? '' });
  await vkaFlows.paymentInfos.updatePaymentInfo(dispatch, {
    paymentInfoId: other?.id ?? '',
    paymentDetails: { defaultPayment: true },
  });
  await vkaFlows.paymentInfos.removePaymentInfo(dispatch, { paymentDetailsId: card?.id ?? '' });
  await openTestCheckout(dispatch);
  expect(getCart().paymentInfo?.id).toBe(other?.id);
});

const newCard = {
  number: '4111111111111111',
  month: '09',
  year: '2099',
  cvNumber: '123',
  holder: 'Sam Rivera',
  isSaved: false,
  isDefault: false,
};

test.each([
  ['a correction of it also changes the billing address', 'corrected', '2150 Larkspur Street'],
  ['another delivery address leaves the billing address as it was', 'other', '2140 Larkspur Street'],
])('if the billing address of a new card is the delivery address: %s', async (_what, change, line1) => {
  const testCheckout = await openTestCheckout(dispatch);
  const [first = { id: '' }, other = first] = getState().addresses.data.addresses ?? [];
  await exchangeCardForToken(testCheckout.tools, { ...newCard, billingAddress: getCart().deliveryAddress ?? {} });
  const corrected = { ...first, line1: '2150 Larkspur Street' };
  if (change === 'corrected') await chainActionCreators().addresses.updateSavedAddress(dispatch, corrected);
  await testCheckout.saveAddress(change === 'corrected' ? corrected : other);
  await testCheckout.order();
  expect(await log('flex/place-order')).toMatchObject([{ body: { billingAddress: { line1 } } }]);
});

test('if the member logs out while a new card is being checked, the card is not kept for the next person', async () => {
  setCurrentMember('sam@example.com');
  jest.spyOn(vellsDataSource.cart, 'addFlexPayment').mockImplementationOnce(async () => {
    setCurrentMember();
    return { keyId: 'k', token: 't', maskedPan: '4111', cardType: '001', timestamp: 0 };
  });
  const entering = exchangeCardForToken({ dispatch } as CheckoutTools, { ...newCard, billingAddress: home });
  await expect(entering).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(getState().cart.newCCInfo).toBeUndefined();
});

test('the order is paid with the card that the shopper selects, even if another device has selected a different one', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  const [card, other] = testCheckout.tools.getCheckout().savedCards;
  await vellsDataSource.cart.setSavedPaymentInfo({ paymentInfoId: other?.id ?? '' });
  await savedCardPayment.onContinue?.(testCheckout.tools, { mode: 'express', card });
  await testCheckout.order({ cvNumber: '123' });
  const { order } = testCheckout.dismiss.mock.calls[0]?.[0].value ?? {};
  expect(order.paymentInfo.id).toBe(card?.id);
});

test('when the checkout opens, a payment method that needs a new approval is replaced by the saved card', async () => {
  actionCreators.cart.selectPaymentMode(dispatch, 'venmo');
  await openTestCheckout(dispatch);
  expect(getState().cart).toMatchObject({ paymentMode: 'express', data: { paymentInfo: { defaultPayment: true } } });
});

test.each([
  ['an expired reservation is renewed before the order', 'ALWAYS', 1],
  ['if the shop needs no reservation, the order has no time limit', 'NEVER', 0],
])('the time limit of a reservation: %s', async (_what, makeReservation, more) => {
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation } as object);
  const testCheckout = await openTestCheckout(dispatch);
  const reservations = async () => (await log('oms/reservation')).length;
  const before = await reservations();
  const later = Date.now() + 26 * 60_000;
  const clock = jest.spyOn(Date, 'now').mockReturnValue(later);
  await testCheckout.order({ cvNumber: '123' });
  clock.mockRestore();
  expect(await reservations()).toBe(before + more);
  expect(testCheckout.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('if the popup closes during an order, the bag is only cleaned up after the order has failed', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await next({ route: 'POST *token/authorization', delay: 300, status: 400, body: {} });
  const order = testCheckout.order({ cvNumber: '123' });
  testCheckout.close();
  expect(testCheckout.onCheckoutPopupClose).not.toHaveBeenCalled();
  await order;
  expect(testCheckout.onCheckoutPopupClose).toHaveBeenCalledTimes(1);
});

test('if a wallet payment fails and the connection breaks, the checkout does not show an address that the shop may have removed from the bag', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  expect(getCart().deliveryAddress).toBeDefined();
  stage.emit('device', 'change', { os: 'ios' });
  actionCreators.cart.selectPaymentMode(dispatch, 'apple');
  stage.scriptNextAnswer('payments', 'show', async () => {
    await next([
      { route: 'POST *applepay/authorize-payment', status: 400, body: {} },
      { route: 'GET */carts/*', drop: true, times: 99 },
    ]);
    return 'authorise';
  });
  await testCheckout.order();
  expect(testCheckout.view().refusal).toBeDefined();
  expect(getCart()).toMatchObject({ entries: [{ quantity: 1 }], deliveryAddress: undefined });
});

test('if the outcome of an order is unknown, the next press finds the order and confirms it instead of ordering again', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await next([
    { route: 'POST *token/authorization', loseAnswer: true },
    { route: 'GET */orders/*', status: 502 },
  ]);
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.view().refusal).toMatch(/your payment went through/);
  const { allocatedOrderNumber } = getCart();
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss.mock.calls).toEqual([
    [{ completed: true, value: expect.objectContaining({ order: expect.objectContaining({ allocatedOrderNumber }) }) }],
  ]);
  expect(await log('token/authorization')).toHaveLength(1);
});

test.each([
  ['is kept while the outcome of the payment is unknown', { drop: true }, { user: '@sam', nonce: 'n' }],
  ['must be given again after a refused payment', { status: 400, body: {} }, undefined],
])('a Venmo approval %s', async (_what, answer, left) => {
  const testCheckout = await openTestCheckout(dispatch);
  actionCreators.cart.setVenmoInfo(dispatch, { user: '@sam', nonce: 'n' });
  await next({ route: 'POST *braintree/place-order', ...answer });
  await expect(venmo.placeOrder(dispatch, testCheckout.tools.getCheckout())).rejects.toBeTruthy();
  expect(getState().cart.venmoInfo).toEqual(left);
});

test('the popup closes if the cart no longer exists', async () => {
  const testCheckout = await openTestCheckout(dispatch);
  await next({
    route: 'POST *token/authorization',
    status: 400,
    body: { description: { errors: [{ type: 'CartError', reason: 'notFound' }] } },
  });
  await testCheckout.order({ cvNumber: '123' });
  expect(testCheckout.dismiss).toHaveBeenCalledWith({
    completed: false,
    error: expect.objectContaining({ errorType: 'CartNotFound' }),
  });
});

test.each([
  'before the checkout opens',
  'while the shopper makes choices',
  'right before the payment',
  'while a wallet’s sheet is open',
])('if another phone empties the bag %s, the popup closes', async (when) => {
  const empty = () => vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  if (when === 'before the checkout opens') await empty();
  const testCheckout = await openTestCheckout(dispatch);
  if (when === 'while a wallet’s sheet is open') {
    stage.emit('device', 'change', { os: 'ios' });
    stage.scriptNextAnswer('payments', 'show', () => empty().then(() => 'authorise'));
    actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.apple);
    await testCheckout.order();
  } else if (when !== 'before the checkout opens') {
    await empty();
    if (when === 'while the shopper makes choices') await cart.fetchCart(dispatch);
    await testCheckout.order({ cvNumber: '123' });
  }
  expect(testCheckout.dismiss.mock.calls).toMatchObject([
    [{ completed: false, error: { uiMessage: 'YOUR BAG IS EMPTY' } }],
  ]);
});

test('a wallet’s payment window does not open over a page that a link has opened in the meantime', async () => {
  stage.emit('device', 'change', { os: 'ios' });
  const testCheckout = await openTestCheckout(dispatch);
  actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.apple);
  await next({ route: 'POST *requestdata', delay: 300 });
  const sheets = stage.calls('payments', 'show');
  const ordering = testCheckout.order();
  await waitFor(() => expect(getState().cart.requests.placeApplePayOrder.status).toBe(ApiRequestStatus.Pending));
  navigation.register('WebViewScreen', () => ({ component: () => null }));
  void navigation.showModal({ component: { name: 'WebViewScreen' } });
  await ordering;
  expect(stage.calls('payments', 'show')).toEqual(sheets);
  expect(testCheckout.view()).toMatchObject({ isOrdering: false, refusal: undefined });
});

test('if the bag could not be read, a press on the order button reads it again', async () => {
  await next({ route: 'GET */carts/*', status: 500, times: 2 });
  const again = await openTestCheckout(dispatch);
  expect(again.view()).toMatchObject({ hasFailed: true, isOpening: false, refusal: expect.any(String) });
  await again.retryOrShowMissing();
  expect(again.view()).toMatchObject({ hasFailed: false, isOpening: false, refusal: undefined });
});
