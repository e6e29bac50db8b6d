import { BaseStore } from '@/core/baseStore';
import { setCurrentMember } from '@/core/person';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { home, member, shortenPauses } from '@/data/testing';
import type { PaymentDetails } from '@/platform/payments';
import { simulatedShopper } from '@/platform/payments/shopper';
import { stage } from '@/platform/stage';
import type { Store } from '@/records/store';
import { actionCreators } from '../actions';
import { chainActionCreators } from '../chains';
import { requestResult } from '../selectors';
import { withStore } from '../testing';

const { dispatch, getState, next, log, reset } = withStore();
const { addresses, cart, giftCard, orderHistory, paymentInfos } = chainActionCreators();

const getBag = () => getState().cart.data;

beforeEach(async () => {
  shortenPauses();
  await reset();
  stage.reset();
  actionCreators.cart.init(dispatch);
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await cart.addAndSetShippingAddress(dispatch, home);
});

async function payWithNewCard() {
  const expiry = { expiryMonth: '09', expiryYear: '2099' };
  const ccInfo = { cardNumber: '4111111111111111', cardType: '001', ...expiry };
  const tokenInfo = await vellsDataSource.cart.addFlexPayment({ ccInfo });
  const flexCCInfo = { tokenInfo, cardHolderName: 'Sam Rivera', ...expiry, billingAddress: home };
  return () => cart.placeFlexOrder(dispatch, { flexCCInfo });
}

async function payWithSavedCard() {
  const { payments } = await paymentInfos.fetchPaymentInfos(dispatch);
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: payments[0]?.id ?? '' });
  expect(getBag().paymentInfo).toEqual(payments[0]);
  return () => cart.placeExpressOrder(dispatch, { cvNumber: '123' });
}

async function payWithGiftCard() {
  await giftCard.applyGiftCard(dispatch, { giftCardNumber: '600649000000000000500', pin: '1234' });
  return async () => {
    const order = await giftCard.placeGiftCardOrder(dispatch);
    actionCreators.cart.init(dispatch);
    return order;
  };
}

async function payWithApplePay() {
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  return () => cart.placeApplePayOrder(dispatch);
}

/** Google's sheet cannot react to a changed address, so the bag must have the right tax before the sheet opens. */
async function payWithGooglePay() {
  const [{ city: town, postalCode, region }] = simulatedShopper.addresses('US');
  await cart.addAndSetShippingAddress(dispatch, { ...home, town, postalCode, region: { isocode: `US-${region}` } });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  return () => cart.placeGooglePayOrder(dispatch);
}

test.each([
  ['newCC', payWithNewCard, 'flex/place-order'],
  ['express', payWithSavedCard, 'token/authorization'],
  ['giftcard', payWithGiftCard, 'giftcard/place-order'],
  ['apple', payWithApplePay, 'applepay/place-order'],
  ['googlePay', payWithGooglePay, 'googlepay/authorizepayment'],
])('%s: a double tap orders once and empties the bag', async (paymentMethod, prepare, placement) => {
  const placeOrder = await prepare();
  const [order, again] = await Promise.all([placeOrder(), placeOrder()]);
  expect(order).toMatchObject({ paymentMethod, allocatedOrderNumber: expect.any(String) });
  expect(again).toEqual(order);
  expect(await log(placement)).toHaveLength(1);
  expect(getState().cart).toMatchObject({ data: {}, hasPendingRequest: false });
  expect(getBag()).toEqual({});

  const history = await orderHistory.fetchOrderHistory(dispatch, member.username);
  const { code } = order as { code: string };
  expect(history.orders.map(({ orderId }) => orderId)).toContain(code);
  expect(getState().orderHistory.data.orderDetails).toContainEqual(expect.objectContaining({ code }));
});

test('if the selected delivery mode does not reach a new address, standard delivery is selected', async () => {
  await cart.setDeliveryMode(dispatch, { modeId: 'overnight-ups-gross' });
  await cart.addAndSetShippingAddress(dispatch, { ...home, line1: 'PO Box 12' });
  expect(getBag().deliveryMode?.code).toBe('ground-net');
  expect(getState().cart.deliveryModes).toHaveLength(1);
});

test('if the shop has no standard delivery mode, the cheapest one is selected', async () => {
  const { deliveryModes } = await vellsDataSource.cart.fetchDeliveryModes();
  await vellsDataSource.cart.removeDeliveryAddress();
  await next({ route: 'GET *deliverymodes', body: { deliveryModes: deliveryModes.slice(1).reverse() } });
  await cart.addAndSetShippingAddress(dispatch, home);
  expect(getBag().deliveryMode?.code).toBe('secondday-ups-gross');
});

test('a Venmo account that was removed on another phone is no longer offered', async () => {
  actionCreators.cart.setVenmoInfo(dispatch, { user: '@sam', paymentId: 'removed' });
  await paymentInfos.fetchPaymentInfos(dispatch);
  expect(getState().cart.venmoInfo).toBeUndefined();
});

test('a refused payment keeps the bag for another attempt', async () => {
  const { code } = getBag();
  await expect(cart.placeExpressOrder(dispatch, { cvNumber: '1' })).rejects.toMatchObject({
    errorType: 'PaymentFailed',
  });
  expect(getBag().code).toBe(code);
  expect(requestResult(getState(), 'cart', 'placeExpressOrder')).toMatchObject({ status: 0 });
});

test('an Apple Pay order is placed even if it cannot be read afterwards', async () => {
  actionCreators.baseStore.forceUpdate(dispatch, { makeReservation: 'ALWAYS' } as object);
  const placeOrder = await payWithApplePay();
  const { allocatedOrderNumber } = getBag();
  await next({ route: 'GET */orders/*', status: 500, times: 3 });
  expect(await placeOrder()).toMatchObject({
    code: expect.any(String),
    allocatedOrderNumber,
    reservationDetails: { allocatedOrderNumber, skipRequest: false, reservationItems: [{ isAllocated: true }] },
  });
  expect(await log('applepay/place-order')).toHaveLength(1);
  expect(stage.calls('payments', 'complete').map(({ args }) => args)).toEqual([['success']]);
  expect(getBag()).toEqual({});
});

test.each([
  ['placeApplePayOrder', cart.placeApplePayOrder],
  ['placeGooglePayOrder', cart.placeGooglePayOrder],
] as const)('%s: a closed sheet is not a failure, but a refused payment is', async (request, placeOrder) => {
  stage.scriptNextAnswer('payments', 'show', new Error('AbortError'));
  expect(await placeOrder(dispatch)).toBe(false);
  expect(requestResult(getState(), 'cart', request)).toMatchObject({ status: 1 });
  expect(getBag().entries).toHaveLength(1);

  stage.scriptNextAnswer('payments', 'show', 'authorise');
  await next({ route: 'POST *authorize*', status: 500 });
  await expect(placeOrder(dispatch)).rejects.toBeTruthy();
  expect(stage.calls('payments', 'complete').map(({ args }) => args)).toEqual([['fail']]);
  expect(requestResult(getState(), 'cart', request)).toMatchObject({ status: 0 });
  expect(getBag().entries).toHaveLength(1);
});

const wallets = [
  ['placeApplePayOrder', cart.placeApplePayOrder],
  ['placeGooglePayOrder', cart.placeGooglePayOrder],
] as const;

describe.each(wallets)('wallet payment with %s', (requestName, placeOrder) => {
  test.each([
    ['an address that was used once', async () => getBag().deliveryAddress],
    [
      'a saved address that is not the default one',
      async () => {
        const { addresses: saved = [] } = await addresses.fetchSavedAddresses(dispatch);
        const address = saved.find(({ defaultAddress }) => !defaultAddress);
        await cart.setShippingAddress(dispatch, { address });
        return address;
      },
    ],
    ['no address', async () => void (await vellsDataSource.cart.removeDeliveryAddress())],
  ])('after a wallet’s sheet was closed or has failed, the bag is as before: %s', async (_what, choose) => {
    const address = await choose();
    if (address) await cart.setDeliveryMode(dispatch, { modeId: 'secondday-ups-gross' });
    else await cart.fetchCart(dispatch);
    const readChoices = () => {
      const { deliveryAddress, deliveryMode, totalPriceWithTax } = getBag();
      return [deliveryAddress?.line1, deliveryMode?.code, totalPriceWithTax];
    };
    const before = readChoices();
    expect(before[0]).toBe(address?.line1);
    const saved = await addresses.fetchSavedAddresses(dispatch);
    const scriptSheetChanges = () => {
      stage.scriptNextAnswer('payments', 'show', { shippingOption: 'overnight-ups-gross' });
      stage.scriptNextAnswer('payments', 'show', { shippingAddress: simulatedShopper.addresses('US')[1] });
    };
    scriptSheetChanges();
    stage.scriptNextAnswer('payments', 'show', new Error('AbortError'));
    expect(await placeOrder(dispatch)).toBe(false);
    expect(readChoices()).toEqual(before);

    scriptSheetChanges();
    stage.scriptNextAnswer('payments', 'show', 'authorise');
    await next({ route: 'POST */addresses/delivery', status: 400, body: {} });
    await expect(placeOrder(dispatch)).rejects.toBeTruthy();
    expect(readChoices()).toEqual(before);
    expect(await addresses.fetchSavedAddresses(dispatch)).toEqual(saved);
  });

  test('a retry ships to the address from the sheet even if the bag could not be read at first', async () => {
    const [{ addressLine, city: town, postalCode, region }] = simulatedShopper.addresses('US');
    await cart.addAndSetShippingAddress(dispatch, { ...home, town, postalCode, region: { isocode: `US-${region}` } });
    stage.scriptNextAnswer('payments', 'show', async () => {
      // Two attempts to read the bag, and one to read its delivery modes.
      await next({ route: 'GET */carts/*', status: 502, times: 3 });
      return 'authorise';
    });
    await expect(placeOrder(dispatch)).rejects.toBeTruthy();
    expect(getBag().deliveryAddress?.line1).toBe(home.line1);
    stage.scriptNextAnswer('payments', 'show', 'authorise');
    expect(await placeOrder(dispatch)).toMatchObject({ deliveryAddress: { line1: addressLine[0] } });
    expect((await log('addresses/delivery')).at(-1)?.body).toMatchObject({ line1: addressLine[0] });
  });

  test('if the sheet cannot open, the delivery mode that was changed for shipping from a store is restored', async () => {
    await cart.setDeliveryMode(dispatch, { modeId: 'secondday-ups-gross' });
    actionCreators.cart.setMultiAvailability(dispatch, [{ dcGroupQuantity: 0, atcQuantity: 3 }]);
    await next({ route: 'POST *requestdata', status: 502, times: 3 });
    await expect(placeOrder(dispatch)).rejects.toBeTruthy();
    expect((await log('deliverymode')).length).toBeGreaterThan(1);
    expect(getBag().deliveryMode?.code).toBe('secondday-ups-gross');
  });

  test('leaving the bag while the sheet is prepared counts as cancelling', async () => {
    let isInView = true;
    const placing = placeOrder(dispatch, () => isInView);
    isInView = false;
    expect(await placing).toBe(false);
    expect(stage.calls('payments', 'show')).toEqual([]);
    expect(requestResult(getState(), 'cart', requestName)).toMatchObject({ status: 1 });
  });

  test('if another member signs in while the sheet is open, the sheet does not change that member’s bag', async () => {
    fillRuntime({ hardRestart: async () => {} });
    setCurrentMember(member.username);
    stage.scriptNextAnswer('payments', 'show', () => {
      setCurrentMember('nina@example.com');
      return 'authorise';
    });
    const before = await log('address');
    await expect(placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
    expect(await log('address')).toEqual(before);
    expect(stage.calls('payments', 'complete').map(({ args }) => args)).toEqual([['fail']]);
  });

  test('if another member signs in, the changes that a sheet has made are not undone in that member’s bag', async () => {
    fillRuntime({ hardRestart: async () => {} });
    setCurrentMember(member.username);
    await cart.setDeliveryMode(dispatch, { modeId: 'secondday-ups-gross' });
    stage.scriptNextAnswer('payments', 'show', 'authorise');
    await next({ route: 'POST */addresses/delivery', status: 400, body: {} });
    jest.spyOn(vellsDataSource.cart, 'setShippingAddress').mockImplementationOnce(async () => {
      setCurrentMember('nina@example.com');
      throw new Error('It is in no address book');
    });
    const changes = async () => [(await log('addresses/delivery')).length, (await log('deliverymode')).length];
    const [addressChanges = 0, modeChanges = 0] = await changes();
    await expect(placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
    // One address was sent for the payment, and nothing was sent to restore the old bag.
    expect(await changes()).toEqual([addressChanges + 1, modeChanges]);
    expect(requestResult(getState(), 'cart', requestName)).toMatchObject({ status: 1 });
  });

  test.each([
    ['sent', undefined],
    ['picked up', '1103'],
  ])(
    'if the size is swapped on another phone while the sheet is open, it is not ordered, even at the same price: %s',
    async (_how, storeId) => {
      const [{ city: town, postalCode, region }] = simulatedShopper.addresses('US');
      await cart.addAndSetShippingAddress(dispatch, { ...home, town, postalCode, region: { isocode: `US-${region}` } });
      const choose = async (variantCode: string) => {
        await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
        await vellsDataSource.cart.addCartItem({ variantCode, quantity: 1, storeId });
      };
      await choose('10037000602830');
      await cart.fetchCart(dispatch);
      stage.scriptNextAnswer('payments', 'show', async () => {
        await choose('10037000602834');
        return 'authorise';
      });
      await expect(placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'BagChanged' });
      expect(getBag().entries).toMatchObject([{ product: { code: '10037000602834' } }]);
    },
  );

  test('the charged amount equals the total in the sheet', async () => {
    const getSheetTotal = () => {
      const { args } = stage.calls('payments', 'show').at(-1) ?? { args: [] };
      return Number((args[1] as PaymentDetails).total.amount.value);
    };
    stage.scriptAnswer('payments', 'show', 'authorise');
    await vellsDataSource.cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
    await expect(placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'BagChanged' });
    expect(stage.calls('payments', 'show')).toEqual([]);

    let placed = await placeOrder(dispatch).catch(() => undefined);
    if (!placed) {
      // The wallet's address has a different tax, which the sheet could not know.
      expect(requestResult(getState(), 'cart', requestName)?.error).toMatchObject({ errorType: 'BagChanged' });
      expect(getBag().totalPriceWithTax?.value).not.toBe(getSheetTotal());
      placed = await placeOrder(dispatch);
    }
    expect(placed).toMatchObject({ totalPriceWithTax: { value: getSheetTotal() } });
  });
});

describe.each([
  ['placeApplePayOrder', payWithApplePay],
  ['placeGooglePayOrder', payWithGooglePay],
] as const)('error messages of %s', (request, prepare) => {
  test.each([
    ['the card is refused', 'PaymentAuthorizationError', /problem with your payment.*another payment method/],
    ['the last piece is sold', 'InsufficientStockError', /out of stock/],
  ])('a failed payment shows the reason: %s', async (_what, type, reason) => {
    const placeOrder = await prepare();
    await next({ route: 'POST *authorize*', status: 400, body: { errors: [{ type }] } });
    await expect(placeOrder()).rejects.toBeTruthy();
    const failure = requestResult(getState(), 'cart', request);
    expect(failure).toMatchObject({ error: { uiMessage: expect.stringMatching(reason) } });
  });
});

test('the Apple Pay sheet reports success only after the order is placed', async () => {
  const placeOrder = await payWithApplePay();
  await next({ route: 'POST *applepay/place-order/*', status: 400, body: {} });
  await expect(placeOrder()).rejects.toBeTruthy();
  expect(stage.calls('payments', 'complete').map(({ args }) => args)).toEqual([['fail']]);
  expect(getBag().entries).toHaveLength(1);
});

test('a pickup order names the pickup person and the store, even if only that store has stock', async () => {
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const region = { isocode: 'US-texas', isocodeShort: 'TX', name: 'Texas', countryIso: 'US' };
  const address = { phone: '', line1: '1 Market Street', line2: '', town: 'Austin', postalCode: '78701', region };
  const deliveryPointOfService = { address } as Store;
  const entries = getBag().entries?.map((entry) => ({ ...entry, deliveryPointOfService }));
  const pickupPerson = { firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com', phoneNumber: '1' };
  await vellsDataSource.cart.pickupInfo({ pickupPerson });
  await cart.fetchCart(dispatch);
  actionCreators.cart.forceUpdate(dispatch, { ...getBag(), entries }, { fullUpdate: true });
  actionCreators.cart.setMultiAvailability(dispatch, [{ dcGroupQuantity: 0, atcQuantity: 3 }]);
  await cart.placeApplePayOrder(dispatch);
  const [{ body } = { body: {} }] = await log('authorize-payment');
  expect(JSON.parse((body as { paymentObject: string }).paymentObject).shippingContact).toEqual({
    addressLines: ['1 Market Street'],
    administrativeArea: 'TX',
    country: 'United States of America',
    countryCode: 'US',
    postalCode: '78701',
    locality: 'Austin',
    givenName: 'Ann Lee ',
    familyName: 'Lee',
    emailAddress: 'ann@example.com',
    phoneNumber: '1',
  });
});

test('a Canadian order keeps the tax of the sheet, the province and all address lines', async () => {
  BaseStore.setBaseStore(await chainActionCreators().baseStore.fetchBaseStore(dispatch, 'CA'));
  actionCreators.cart.init(dispatch);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const [address] = simulatedShopper.addresses('CA');
  const addressLine = [...address.addressLine, 'Tower B', 'Flat 7'];
  stage.scriptNextAnswer('payments', 'show', { shippingAddress: { ...address, addressLine } });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  expect(await cart.placeApplePayOrder(dispatch)).toMatchObject({
    deliveryAddress: { line2: 'Tower B, Flat 7', region: { isocode: 'CA-ON' } },
  });
});

test.each([
  ['California', 'US', 'US-CA'],
  ['ca', 'us', 'US-CA'],
  ['Québec', 'CA', 'CA-QC'],
])('Apple Pay with the address "%s, %s" charges the tax of %s', async (region, written, isocode) => {
  const country = isocode.slice(0, 2);
  BaseStore.setBaseStore(await chainActionCreators().baseStore.fetchBaseStore(dispatch, country));
  actionCreators.cart.init(dispatch);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  // The sheet opens with the first of the simulated shopper's addresses, so this test must choose another one.
  const address = simulatedShopper.addresses(country).at(-1);
  stage.scriptNextAnswer('payments', 'show', { shippingAddress: { ...address, region, country: written } });
  stage.scriptNextAnswer('payments', 'show', 'authorise');
  const { deliveryAddress, totalTax } = (await cart.placeApplePayOrder(dispatch)) || {};
  expect(deliveryAddress).toMatchObject({ region: { isocode } });
  expect(totalTax?.value).toBeGreaterThan(0);
});
