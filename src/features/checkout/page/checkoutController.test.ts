import { waitFor } from '@testing-library/react-native';
import { PaymentMode } from '@/commerce/payment';
import { setCurrentMember } from '@/core/person';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { env } from '@/env';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { Cart } from '@/records/cart';
import { ApiRequestStatus, actionCreators, chainActionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import type { Tools } from '../editions/types';
import { chosenMode } from '../model/deliveryTexts';
import { enterCard, savedCard } from '../payments/vka/cards';
import { takePaypalAnswer } from '../payments/vka/paypal';
import { venmo } from '../payments/vka/venmo';
import { openDesk } from './testing';

const { client, dispatch, getState, log, next, reset } = withStore();
const { cart } = chainActionCreators();
const bag = () => getState().cart.data;

beforeEach(async () => {
  await reset();
  for (const slice of [actionCreators.addresses, actionCreators.cart]) slice.init(dispatch);
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: 'ALWAYS', isSfsEligible: true } as object);
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
});

test('a member with a saved address and card needs nothing but his security code', async () => {
  const desk = await openDesk(dispatch);
  expect(bag()).toMatchObject({ deliveryAddress: { defaultAddress: true }, paymentInfo: { defaultPayment: true } });
  expect(getState().cart.reservationDetails).toMatchObject({ allocatedOrderNumber: bag().allocatedOrderNumber });
  const { allocatedOrderNumber } = bag();

  await desk.order();
  expect(desk.view()).toMatchObject({ place: { step: 'securityCode' }, isOrdering: false });
  await Promise.all([desk.order({ cvNumber: '123' }), desk.order({ cvNumber: '123' })]);
  expect(await log('token/authorization')).toHaveLength(1);
  expect(desk.dismiss.mock.calls).toEqual([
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
  desk.close();
  expect(desk.onCheckoutPopupClose).not.toHaveBeenCalled();
});

test('who has tried a wallet in vain finds his saved card in the checkout', async () => {
  stage.once('payments', 'show', 'authorise');
  await next({ route: 'POST *applepay/place-order/*', status: 400, body: {} });
  await expect(cart.placeApplePayOrder(dispatch)).rejects.toBeTruthy();
  await openDesk(dispatch);
  expect(bag().paymentInfo).toMatchObject({ defaultPayment: true });
});

test('the bag is read for the checkout and once it has his card, and again only right before it is ordered', async () => {
  const readings = async () =>
    (await log('/carts/')).filter(({ method, path }) => method === 'GET' && /carts\/[^/]+$/.test(path)).length;
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: addresses?.[0] });
  const before = await readings();
  const desk = await openDesk(dispatch);
  await desk.order();
  expect(desk.view().place.step).toBe('securityCode');
  expect(await readings()).toBe(before + 2);
  await desk.order({ cvNumber: '123' });
  expect(await readings()).toBe(before + 3);
});

/** Only a store has it. */
const inStore = [{ itemName: '10037000602830', dcGroupQuantity: 0, atcQuantity: 3 }];

test('who has no address yet reads nothing of a wrong one, and nobody is asked for it', async () => {
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  actionCreators.cart.setMultiAvailability(dispatch, inStore);
  await openDesk(dispatch);
  expect(bag().deliveryAddress).toBeUndefined();
  expect(getState().cart.requests.reserveItems.error).toBeUndefined();
  expect(await log('street-address')).toEqual([]);
});

test('a store sends to no address that nobody knows, and the next one mends it', async () => {
  const desk = await openDesk(dispatch);
  actionCreators.cart.setMultiAvailability(dispatch, inStore);
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const [known, other] = addresses ?? [];
  await cart.addAndSetShippingAddress(dispatch, { ...home, line1: 'Nowhere' });
  await expect(desk.reserve()).rejects.toMatchObject({ errorType: 'UnverifiedAddress' });
  expect(getState().cart.reservationDetails).toBeUndefined();
  await desk.order({ cvNumber: '123' });
  expect(desk.view().refusal).toMatch(/address/i);
  expect(await log('token/authorization')).toEqual([]);

  // Two addresses one after the other: the bag is set aside for the second.
  for (const address of [other, known]) await desk.saveAddress(address ?? { id: '' });
  await desk.reserve();
  expect(bag().deliveryAddress?.line1).toBe(known?.line1);
  expect(getState().cart.reservationDetails).toMatchObject({ skipRequest: false });
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('whose address could not be checked for lack of a connection reads nothing of a wrong one, and presses again', async () => {
  const desk = await openDesk(dispatch);
  actionCreators.cart.setMultiAvailability(dispatch, inStore);
  actionCreators.cart.setReservationDetails(dispatch, undefined);
  await next({ route: 'POST *street-address*', drop: true });
  await desk.order({ cvNumber: '123' });
  expect(desk.view().refusal).toMatch(/connection/);
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('a refused payment leaves the bag as it was, and the next press orders it', async () => {
  const desk = await openDesk(dispatch);
  const { code } = bag();
  await desk.order({ cvNumber: '1' });
  expect(desk.view()).toMatchObject({
    place: { step: 'securityCode' },
    refusal: expect.any(String),
    isOrdering: false,
  });
  expect(bag().code).toBe(code);
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledTimes(1);
  expect(desk.view().refusal).toBeUndefined();
});

test('what another device has put into the bag, or where it sends it, is shown before anybody pays', async () => {
  const desk = await openDesk(dispatch);
  const shown = bag().totalPriceWithTax?.value;
  await vellsDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await desk.order({ cvNumber: '123' });
  expect(desk.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.stringMatching(/has changed/) });
  expect(bag().totalPriceWithTax?.value).toBeGreaterThan(shown ?? 0);

  await vellsDataSource.cart.addAndSetShippingAddress({ ...home, line1: '1 Elsewhere Road' });
  await desk.order({ cvNumber: '123' });
  const { deliveryAddress, totalPriceWithTax } = bag();
  expect(deliveryAddress?.line1).toBe('1 Elsewhere Road');
  expect(await log('token/authorization')).toEqual([]);

  await desk.order({ cvNumber: '123' });
  const { order } = desk.dismiss.mock.calls[0]?.[0].value ?? {};
  expect(order).toMatchObject({ totalPriceWithTax, deliveryAddress: { line1: '1 Elsewhere Road' } });
});

test('what delivery costs is told anew when another phone has made the bag too small for a free one', async () => {
  await vellsDataSource.auth.login({ ...member, username: 'nina@example.com' });
  for (const variantCode of ['10037000602830', '110020002012'])
    await cart.addCartItem(dispatch, { variantCode, quantity: 1 });
  await cart.addAndSetShippingAddress(dispatch, home);
  const { tools } = await openDesk(dispatch);
  const told = () => chosenMode(tools.read())?.deliveryCost?.value;
  expect(told()).toBe(0);
  await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  await cart.fetchCart(dispatch);
  expect(told()).toBeGreaterThan(0);
  expect(told()).toBe(bag().deliveryCost?.value);
});

test('nobody orders without the greeting that is on show', async () => {
  const desk = await openDesk(dispatch);
  const greeting = { fromName: 'Sam', toName: 'Bo', message: 'Enjoy' };
  await vkaFlows.cart.addGiftCardAndMessage(dispatch, { ...greeting, hasGiftWrap: false });
  await cart.fetchCart(dispatch);
  await vellsDataSource.cart.updateRemoveGiftWrapAndMessage({ hasGiftWrap: false });
  await desk.order({ cvNumber: '123' });
  expect(desk.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.stringMatching(/has changed/) });
  expect(await log('token/authorization')).toEqual([]);
});

test('what other phones want to pick up elsewhere waits in the store that is on show, or nobody pays', async () => {
  const desk = await openDesk(dispatch);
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
    await desk.order({ cvNumber: '123' });
    expect(desk.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.any(String) });
    expect(storesOf(await vellsDataSource.cart.fetchCart())).toEqual(stores);
    expect(storesOf(bag())).toEqual(stores);
    // The next press is for what is on show now.
    await cart.pickupInfo(dispatch, { pickupPerson: { firstName, lastName, email, phoneNumber } });
    await cart.fetchCart(dispatch);
  }
  expect(await log('token/authorization')).toEqual([]);
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('what has come into the bag while he looked for his security code is shown before anybody pays', async () => {
  const desk = await openDesk(dispatch);
  await desk.order();
  await vellsDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  await cart.fetchCart(dispatch);
  await desk.order({ cvNumber: '123' });
  expect(desk.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.stringMatching(/has changed/) });
  expect(await log('token/authorization')).toEqual([]);
});

test('what was told for an e-gift card is no address for a parcel', async () => {
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  await openDesk(dispatch);
  expect(bag().deliveryAddress).toMatchObject({ defaultAddress: true, line1: expect.any(String) });
});

test('nothing is set aside for a parcel as long as only the contact of an e-gift card is known', async () => {
  const { addresses } = chainActionCreators();
  for (const address of (await addresses.fetchSavedAddresses(dispatch)).addresses ?? [])
    await addresses.removeSavedAddress(dispatch, address);
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  await openDesk(dispatch);
  expect(bag().deliveryAddress).toMatchObject({ phone: contact.phone });
  expect(getState().cart.reservationDetails).toBeUndefined();
});

test('an e-gift card goes to nobody but the person on show', async () => {
  const range = await vellsDataSource.cart.giftCardDetails({ giftCardType: 'ELECTRONIC_GIFTCARD' });
  const egiftCardExtraInfo = { fromName: 'Sam', toName: 'Ann', message: '', recipientEmail: 'ann@example.com' };
  await cart.removeCartItem(dispatch, { cartIndex: 0 });
  const variantCode = range.variantOptions?.[0]?.code ?? '';
  await cart.addCartItem(dispatch, { variantCode, quantity: 1, eGiftCardExtraInfo: egiftCardExtraInfo });
  const contact = { email: 'sam@example.com', phone: '4155550100', country: { isocode: 'US' } };
  await vellsDataSource.cart.addPersonalInformation(contact);
  const desk = await openDesk(dispatch);
  const mistyped = { ...egiftCardExtraInfo, recipientEmail: 'anm@example.com' };
  await vellsDataSource.cart.updateGCDetailsInCart({ entries: [{ entryNumber: 0, egiftCardExtraInfo: mistyped }] });
  await desk.order({ cvNumber: '123' });
  expect(desk.view().refusal).toMatch(/has changed/);
  expect(bag().entries).toMatchObject([{ egiftCardExtraInfo: mistyped }]);
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('the saved card that is on show pays, or none', async () => {
  const desk = await openDesk(dispatch);
  const [card, other] = desk.tools.read().savedCards;
  expect(bag().paymentInfo?.id).toBe(card?.id);
  await vellsDataSource.cart.setSavedPaymentInfo({ paymentInfoId: other?.id ?? '' });
  await desk.order({ cvNumber: '123' });
  expect(await log('token/authorization')).toEqual([]);
  expect(desk.view()).toMatchObject({ place: { step: 'overview' }, refusal: expect.any(String) });
  expect(bag().paymentInfo?.id).toBe(other?.id);
});

test('who has begun to pay otherwise on another phone pays with the card on show when he tries again', async () => {
  const desk = await openDesk(dispatch);
  const { paymentInfo } = bag();
  await vellsDataSource.cart.setNewPaymentInfo({ paymentInfo: {} });
  await desk.order({ cvNumber: '123' });
  expect(desk.view()).toMatchObject({ place: { step: 'securityCode' }, refusal: expect.any(String) });
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss.mock.calls[0]?.[0].value.order.paymentInfo).toEqual(paymentInfo);
});

test('a gift card that pays for everything needs no other card, nor its code', async () => {
  const desk = await openDesk(dispatch);
  await chainActionCreators().giftCard.applyGiftCard(dispatch, {
    giftCardNumber: '600649000000000000500',
    pin: '1234',
  });
  await cart.fetchCart(dispatch);
  await desk.order();
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('a gift card that pays for everything pays for no faster delivery that another phone has chosen', async () => {
  const desk = await openDesk(dispatch);
  const card = { giftCardNumber: '600649000000000000500', pin: '1234' };
  await chainActionCreators().giftCard.applyGiftCard(dispatch, card);
  await vellsDataSource.cart.setDeliveryMode({ modeId: 'overnight-ups-gross' });
  await desk.order();
  expect(desk.view().refusal).toMatch(/has changed/);
  expect(await log('giftcard/place-order')).toEqual([]);
});

test('a loan that was agreed for one total does not pay another', async () => {
  const desk = await openDesk(dispatch);
  const total = bag().totalPriceWithTax?.value;
  actionCreators.cart.selectPaymentMode(dispatch, 'afterPay');
  const { addresses } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const elsewhere = addresses?.find(({ id }) => id !== bag().deliveryAddress?.id);
  await desk.saveAddress(elsewhere ?? { id: '' });
  expect(bag().totalPriceWithTax?.value).not.toBe(total);
  expect(getState().cart.paymentMode).toBe('express');
});

test('a gift card stays as long as the total does, and leaves the payment to the saved card', async () => {
  const desk = await openDesk(dispatch);
  const { addresses = [] } = await chainActionCreators().addresses.fetchSavedAddresses(dispatch);
  const [home, elsewhere] = addresses;
  const card = { giftCardNumber: '600649000000000000500', pin: '1234' };
  await chainActionCreators().giftCard.applyGiftCard(dispatch, card);
  actionCreators.cart.selectPaymentMode(dispatch, 'giftcard');
  await cart.fetchCart(dispatch);
  await desk.saveAddress(home ?? { id: '' });
  expect(bag().totalPriceWithTaxMinusGiftCard?.value).toBe(0);
  await desk.saveAddress(elsewhere ?? { id: '' });
  expect(bag().totalPriceWithTaxMinusGiftCard).toBeUndefined();
  expect(getState().cart).toMatchObject({ paymentMode: 'express', data: { paymentInfo: { defaultPayment: true } } });
});

/** On PayPal's page. */
async function readPayer(token: string) {
  const { data: page } = await client.network.get<string>(`${env.app.paypal.checkoutUrl}/checkoutnow?token=${token}`);
  return { token, payerId: /PayerID=([\w-]+)/.exec(page)?.[1] ?? '' };
}

test('whoever had agreed with PayPal finds his saved card when he comes back to the checkout', async () => {
  const token = await vellsDataSource.paypal.startPaypalFlow({});
  await vellsDataSource.cart.handlePayPalResponse(await readPayer(token));
  await openDesk(dispatch);
  expect(bag().paymentInfo).toMatchObject({ defaultPayment: true });
});

test('after PayPal has declined a payment, its page opens again instead of the same payment being sent', async () => {
  const desk = await openDesk(dispatch);
  const token = await vkaFlows.cart.startPaypalFlow(dispatch, {});
  actionCreators.cart.selectPaymentMode(dispatch, await takePaypalAnswer(dispatch, await readPayer(token)));
  const body = { errors: [{ type: 'PaymentAuthorizationError' }] };
  await next({ route: 'POST *paypal/place-order', status: 400, body });
  await desk.order();
  expect(desk.view()).toMatchObject({ place: { step: 'payment' }, refusal: expect.any(String) });
  expect(getState().cart.paymentMode).toBe(PaymentMode.expressAndDefault);
});

test('who pays with PayPal straight from the bag pays for no faster delivery, which he would not get', async () => {
  await openDesk(dispatch);
  await cart.setDeliveryMode(dispatch, { modeId: 'overnight-ups-gross' });
  const token = await vkaFlows.cart.startPaypalFlow(dispatch, { isExpress: true });
  // The shop need not say whose account it is.
  await next({ route: 'GET *handle-response', loseAnswer: true, status: 200, body: '' });
  await takePaypalAnswer(dispatch, await readPayer(token), true);
  expect(bag().deliveryMode?.code).toBe('ground-net');
});

test('a card that its owner has removed makes room for another one', async () => {
  const { payments } = await vkaFlows.paymentInfos.fetchPaymentInfos(dispatch);
  const [card, other] = payments;
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card?.id ?? '' });
  await vkaFlows.paymentInfos.updatePaymentInfo(dispatch, {
    paymentInfoId: other?.id ?? '',
    paymentDetails: { defaultPayment: true },
  });
  await vkaFlows.paymentInfos.removePaymentInfo(dispatch, { paymentDetailsId: card?.id ?? '' });
  await openDesk(dispatch);
  expect(bag().paymentInfo?.id).toBe(other?.id);
});

const newCard = {
  number: '4111111111111111',
  month: '09',
  year: '2031',
  cvNumber: '123',
  holder: 'Sam Rivera',
  isSaved: false,
  isDefault: false,
};

test.each([
  ['corrected, the bill is too', 'corrected', '2150 Larkspur Street'],
  ['another one, the bill still goes home', 'other', '2140 Larkspur Street'],
])('a new card whose bills go where the parcel goes: if that address is %s', async (_what, change, line1) => {
  const desk = await openDesk(dispatch);
  const [first = { id: '' }, other = first] = getState().addresses.data.addresses ?? [];
  await enterCard(desk.tools, { ...newCard, billingAddress: bag().deliveryAddress ?? {} });
  const corrected = { ...first, line1: '2150 Larkspur Street' };
  if (change === 'corrected') await chainActionCreators().addresses.updateSavedAddress(dispatch, corrected);
  await desk.saveAddress(change === 'corrected' ? corrected : other);
  await desk.order();
  expect(await log('flex/place-order')).toMatchObject([{ body: { billingAddress: { line1 } } }]);
});

test('a card that is still being checked when its owner signs out pays for nobody else', async () => {
  setCurrentMember('sam@example.com');
  jest.spyOn(vellsDataSource.cart, 'addFlexPayment').mockImplementationOnce(async () => {
    setCurrentMember();
    return { keyId: 'k', token: 't', maskedPan: '4111', cardType: '001', timestamp: 0 };
  });
  const entering = enterCard({ dispatch } as Tools, { ...newCard, billingAddress: home });
  await expect(entering).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(getState().cart.newCCInfo).toBeUndefined();
});

test('a card that is chosen pays, whatever the bag was to be paid with since it was read', async () => {
  const desk = await openDesk(dispatch);
  const [card, other] = desk.tools.read().savedCards;
  await vellsDataSource.cart.setSavedPaymentInfo({ paymentInfoId: other?.id ?? '' });
  await savedCard.take?.(desk.tools, { mode: 'express', card });
  await desk.order({ cvNumber: '123' });
  const { order } = desk.dismiss.mock.calls[0]?.[0].value ?? {};
  expect(order.paymentInfo.id).toBe(card?.id);
});

test('a way to pay that has to be agreed anew makes room for the saved card', async () => {
  actionCreators.cart.selectPaymentMode(dispatch, 'venmo');
  await openDesk(dispatch);
  expect(getState().cart).toMatchObject({ paymentMode: 'express', data: { paymentInfo: { defaultPayment: true } } });
});

test.each([
  ['what was set aside too long ago is set aside anew before it is ordered', 'ALWAYS', 1],
  ['what nobody had to set aside can be ordered as long as the shopper likes', 'NEVER', 0],
])('%s', async (_what, makeReservation, more) => {
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation } as object);
  const desk = await openDesk(dispatch);
  const reservations = async () => (await log('oms/reservation')).length;
  const before = await reservations();
  const later = Date.now() + 26 * 60_000;
  const clock = jest.spyOn(Date, 'now').mockReturnValue(later);
  await desk.order({ cvNumber: '123' });
  clock.mockRestore();
  expect(await reservations()).toBe(before + more);
  expect(desk.dismiss).toHaveBeenCalledWith(expect.objectContaining({ completed: true }));
});

test('a popup that is taken away during an order leaves the bag alone until that has failed', async () => {
  const desk = await openDesk(dispatch);
  await next({ route: 'POST *token/authorization', delay: 300, status: 400, body: {} });
  const order = desk.order({ cvNumber: '123' });
  desk.close();
  expect(desk.onCheckoutPopupClose).not.toHaveBeenCalled();
  await order;
  expect(desk.onCheckoutPopupClose).toHaveBeenCalledTimes(1);
});

test('after a wallet that failed with the connection, nobody is shown an address that the bag may have lost', async () => {
  const desk = await openDesk(dispatch);
  expect(bag().deliveryAddress).toBeDefined();
  stage.emit('device', 'change', { os: 'ios' });
  actionCreators.cart.selectPaymentMode(dispatch, 'apple');
  stage.once('payments', 'show', async () => {
    await next([
      { route: 'POST *applepay/authorize-payment', status: 400, body: {} },
      { route: 'GET */carts/*', drop: true, times: 99 },
    ]);
    return 'authorise';
  });
  await desk.order();
  expect(desk.view().refusal).toBeDefined();
  expect(bag()).toMatchObject({ entries: [{ quantity: 1 }], deliveryAddress: undefined });
});

test('an order that nobody could tell of is confirmed by the next press, which orders nothing', async () => {
  const desk = await openDesk(dispatch);
  await next([
    { route: 'POST *token/authorization', loseAnswer: true },
    { route: 'GET */orders/*', status: 502 },
  ]);
  await desk.order({ cvNumber: '123' });
  expect(desk.view().refusal).toMatch(/your payment went through/);
  const { allocatedOrderNumber } = bag();
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss.mock.calls).toEqual([
    [{ completed: true, value: expect.objectContaining({ order: expect.objectContaining({ allocatedOrderNumber }) }) }],
  ]);
  expect(await log('token/authorization')).toHaveLength(1);
});

test.each([
  ['stays until somebody can tell how its payment has ended', { drop: true }, { user: '@sam', nonce: 'n' }],
  ['that was refused has to be given anew', { status: 400, body: {} }, undefined],
])('an approval of Venmo %s', async (_what, answer, left) => {
  const desk = await openDesk(dispatch);
  actionCreators.cart.setVenmoInfo(dispatch, { user: '@sam', nonce: 'n' });
  await next({ route: 'POST *braintree/place-order', ...answer });
  await expect(venmo.place(dispatch, desk.tools.read())).rejects.toBeTruthy();
  expect(getState().cart.venmoInfo).toEqual(left);
});

test('a bag that is gone closes the popup', async () => {
  const desk = await openDesk(dispatch);
  await next({
    route: 'POST *token/authorization',
    status: 400,
    body: { description: { errors: [{ type: 'CartError', reason: 'notFound' }] } },
  });
  await desk.order({ cvNumber: '123' });
  expect(desk.dismiss).toHaveBeenCalledWith({
    completed: false,
    error: expect.objectContaining({ errorType: 'CartNotFound' }),
  });
});

test.each(['as it opens', 'while he chooses', 'before anybody pays', 'over the sheet of a wallet'])(
  'a bag that another phone has emptied closes the popup %s',
  async (when) => {
    const empty = () => vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
    if (when === 'as it opens') await empty();
    const desk = await openDesk(dispatch);
    if (when === 'over the sheet of a wallet') {
      stage.emit('device', 'change', { os: 'ios' });
      stage.once('payments', 'show', () => empty().then(() => 'authorise'));
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.apple);
      await desk.order();
    } else if (when !== 'as it opens') {
      await empty();
      if (when === 'while he chooses') await cart.fetchCart(dispatch);
      await desk.order({ cvNumber: '123' });
    }
    expect(desk.dismiss.mock.calls).toMatchObject([[{ completed: false, error: { uiMessage: 'YOUR BAG IS EMPTY' } }]]);
  },
);

test('the sheet of a wallet does not open over a page that a link has led to meanwhile', async () => {
  stage.emit('device', 'change', { os: 'ios' });
  const desk = await openDesk(dispatch);
  actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.apple);
  await next({ route: 'POST *requestdata', delay: 300 });
  const sheets = stage.calls('payments', 'show');
  const ordering = desk.order();
  await waitFor(() => expect(getState().cart.requests.placeApplePayOrder.status).toBe(ApiRequestStatus.Pending));
  navigation.register('WebViewScreen', () => ({ component: () => null }));
  void navigation.showModal({ component: { name: 'WebViewScreen' } });
  await ordering;
  expect(stage.calls('payments', 'show')).toEqual(sheets);
  expect(desk.view()).toMatchObject({ isOrdering: false, refusal: undefined });
});

test('a bag that could not be read is read anew on a press', async () => {
  await next({ route: 'GET */carts/*', status: 500, times: 2 });
  const again = await openDesk(dispatch);
  expect(again.view()).toMatchObject({ hasFailed: true, isOpening: false, refusal: expect.any(String) });
  await again.explain();
  expect(again.view()).toMatchObject({ hasFailed: false, isOpening: false, refusal: undefined });
});
