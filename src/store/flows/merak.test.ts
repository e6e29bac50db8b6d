import { encryptCardData } from '@/commerce/adyen';
import { getReservedItemsFromStorage } from '@/commerce/reservations';
import type { VellsException } from '@/core/errors';
import { setCurrentMember } from '@/core/person';
import { fillRuntime } from '@/core/runtime';
import { merakDataSource } from '@/data';
import { findOpenPayment } from '@/data/openPayment';
import { orderTimeout } from '@/data/operation';
import { member, shortenPauses } from '@/data/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { actionCreators } from '../actions';
import { requestResult } from '../selectors';
import { withStore } from '../testing';
import { merakFlows } from './merak';
import { openPayPage } from './merakPayPage';

const { client, dispatch, getState, next, log, reset } = withStore('merak_local');
const { addresses, cart, favorites, orderHistory, paymentInfos, pinCode, storeInfo, user } = merakFlows;

const jeans = '10037000602830';
const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  email: member.username,
  phone: '9876543210',
  line1: '12 Juniper Road',
  line2: '  Flat   4 ',
  town: 'Bengaluru',
  postalCode: '560001',
  country: { isocode: 'IN' },
  region: { isocode: 'Karnataka' },
};

type PageProps = { url?: string; html?: string; setComponentId(id: string): void; onNavStateChange(to: object): void };

/** The shopper's actions on the bank's pages, one for each page. */
let bankActions: ('authorised' | 'pending' | 'refused' | 'cancelled' | 'close')[] = [];

async function visitBank({ url, html, setComponentId, onNavStateChange }: PageProps) {
  setComponentId('page');
  const step = bankActions.shift();
  if (step === 'close') {
    await navigation.dismissModal('page').catch(() => {});
    return;
  }
  const [, action = url ?? ''] = /action="([^"]+)"/.exec(html ?? '') ?? [];
  const [, MD] = /name="MD" value="([^"]+)"/.exec(html ?? '') ?? [];
  const { data } = await client.network.request<string>({
    method: MD ? 'post' : 'get',
    url: action,
    data: MD && { MD },
  });
  const findLink = (page: string, id = '') =>
    new RegExp(`id="${id}" href="([^"]+)"`).exec(page)?.[1]?.replaceAll('&#38;', '&') ?? '';
  const answer = findLink(data, step);
  onNavStateChange({ url: action });
  onNavStateChange({
    url: findLink((await client.network.request<string>({ method: 'get', url: answer })).data, 'back'),
  });
}

let notifyDismissed: ((modal: { componentId: string }) => void) | undefined;

beforeAll(() => {
  const on = navigation.on.bind(navigation);
  jest.spyOn(navigation, 'on').mockImplementation((event, listener) => {
    if (event === 'modalDismissed') notifyDismissed = listener as typeof notifyDismissed;
    return on(event, listener);
  });
  jest.spyOn(navigation, 'dismissModal').mockImplementation(async (componentId) => {
    notifyDismissed?.({ componentId });
    return componentId;
  });
  jest.spyOn(navigation, 'showModal').mockImplementation(async (layout) => {
    const { stack } = layout as { stack: { children: { component: { passProps: PageProps } }[] } };
    await visitBank(stack.children[0]?.component.passProps as PageProps);
    return 'page';
  });
});

beforeEach(async () => {
  shortenPauses();
  await reset();
  stage.reset();
  stage.emit('device', 'change', { os: 'android' });
  bankActions = [];
  for (const slice of [actionCreators.cart, actionCreators.favorites]) slice.init(dispatch);
  await merakDataSource.auth.login(member);
  await user.fetchUser(dispatch);
});

async function fillBag(paymentMode: string) {
  await cart.fetchCart(dispatch);
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  await merakDataSource.cart.setEmailCart({ email: member.username });
  await cart.setBillingAddress(dispatch, home);
  const [mode] = await cart.setDeliveryModes(dispatch);
  await cart.setDeliveryMode(dispatch, { modeId: mode?.code ?? '' });
  const { entries = [], allocatedOrderNumber } = getState().cart.data;
  await cart.reserveItems(dispatch, { entries, allocatedOrderNumber });
  await paymentInfos.fetchPaymentInfos(dispatch);
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: paymentMode });
  actionCreators.cart.selectPaymentMode(dispatch, paymentMode);
}

const encryptCard = async (cardHolder: string) => ({
  ...(await encryptCardData({
    number: '4111111111111111',
    expiryMonth: '03',
    expiryYear: '2099',
    securityCode: '737',
  })),
  cardHolder,
});

const fetchOrderCodes = async () => {
  await orderHistory.fetchPurchaseHistory(dispatch, member.username, '', { currentPage: 0 });
  const { purchaseHistory = [], purchaseDetails = [] } = getState().orderHistory.data;
  const placed = purchaseHistory.filter(({ Status }) => Status !== 'error');
  expect(purchaseDetails.map(({ code }) => code).sort()).toEqual(placed.map(({ code }) => code).sort());
  return placed.map(({ code }) => code);
};

test.each([
  ['COD', undefined],
  ['UPI', undefined],
  ['NETBANKING', undefined],
  ['WALLET', undefined],
  ['CREDIT_DEBIT_CARD', 'Sam Rivera'],
  ['CREDIT_DEBIT_CARD', 'Trusted Sam'],
])('%s, %s: lost answers and expired tokens still lead to exactly one paid order', async (paymentMode, holder) => {
  await fillBag(paymentMode);
  const card = holder ? await encryptCard(holder) : undefined;
  const totalPriceWithTax = getState().cart.data.totalPriceWithTax;
  bankActions = ['authorised'];
  await next([
    { route: 'PATCH */update_reservation', expiredToken: true },
    { route: 'POST */orders', loseAnswer: true },
    { route: 'POST */adyen/payments', expiredToken: true },
    { route: 'POST */payments/details', loseAnswer: true },
    { route: 'POST */placeOrder', loseAnswer: true },
  ]);
  const request = jest.spyOn(client.network, 'request');
  const [first, second] = await Promise.all([cart.placeOrder(dispatch, { card }), cart.placeOrder(dispatch, { card })]);
  const paying = request.mock.calls.filter(([{ url = '' }]) => /\/(orders|payments|details|placeOrder)$/.test(url));
  request.mockRestore();
  expect(new Set(paying.map(([{ timeout }]) => timeout))).toEqual(new Set([orderTimeout]));
  expect(second).toBe(first);
  expect(first).toMatchObject({ order: { allocatedOrderNumber: expect.any(String), totalPriceWithTax } });
  expect(getState().cart.data).toEqual({});
  expect(await getReservedItemsFromStorage()).toBeUndefined();
  expect(await fetchOrderCodes()).toHaveLength(1);
  // The next purchase uses a new bag.
  expect((await cart.fetchCart(dispatch)).entries).toEqual([]);
});

test.each([
  ['a refused payment', 'refused', { refusal: expect.stringContaining('payment') }],
  ['a payment cancelled at the bank', 'cancelled', { refusal: expect.stringContaining('payment') }],
] as const)('after %s the bag is unchanged, and the next attempt creates a new order', async (_what, step, outcome) => {
  await fillBag('UPI');
  bankActions = [step, 'pending'];
  expect(await cart.placeOrder(dispatch)).toEqual(outcome);
  expect(getState().cart.data.entries).toHaveLength(1);
  expect(await fetchOrderCodes()).toEqual([]);
  expect(await cart.placeOrder(dispatch)).toMatchObject({ order: { paymentResponse: 'Pending' } });
  expect(await fetchOrderCodes()).toHaveLength(1);
  const reported = (await log('placeOrder')).map(({ body }) => (body as { paymentStatus: string }).paymentStatus);
  expect(reported).toEqual(['Failed', 'Pending']);
  const visits = stage.calls('analytics').filter(({ args: [event] }) => event === 'Payment Redirect Completed');
  expect(visits).toHaveLength(2);
});

test('an order that is found after a lost answer shows that its payment is still pending', async () => {
  await fillBag('UPI');
  bankActions = ['pending'];
  await next({ route: 'POST */placeOrder', loseAnswer: true, times: 2 });
  expect(await cart.placeOrder(dispatch)).toMatchObject({ order: { paymentResponse: 'Pending' } });
  expect(await fetchOrderCodes()).toHaveLength(1);
});

test('a payment is reported to the shop again after a lost connection', async () => {
  await fillBag('CREDIT_DEBIT_CARD');
  const card = await encryptCard('Trusted Sam');
  await next({ route: 'POST */placeOrder', drop: true, times: 2 });
  expect(await cart.placeOrder(dispatch, { card })).toMatchObject({ order: { paymentResponse: 'Authorised' } });
  expect(await log('placeOrder')).toMatchObject([
    {
      body: {
        paymentStatus: 'Success',
        paymentsCustomAttributes: { c_Adyen_pspReference: expect.stringMatching(/./) },
      },
    },
  ]);
});

test.each([
  ['does not receive the report', [{ route: 'POST */placeOrder', drop: true }]],
  ['refuses the report', [{ route: 'POST */placeOrder', status: 400, body: {} }]],
])('if the shop %s, nothing is ordered, and the next attempt orders the bag', async (_what, faults) => {
  await fillBag('COD');
  await next(faults);
  await expect(cart.placeOrder(dispatch)).rejects.toHaveProperty('errorType');
  expect(getState().cart.data.entries).toHaveLength(1);
  expect(await cart.placeOrder(dispatch)).toMatchObject({ order: { paymentMethod: 'COD' } });
  expect(await fetchOrderCodes()).toHaveLength(1);
});

test('a cash order whose answer is lost is found later', async () => {
  await fillBag('COD');
  await next([
    { route: 'POST */placeOrder', loseAnswer: true, times: 2 },
    { route: 'GET */orders/*', drop: true },
  ]);
  await expect(cart.placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  expect(await cart.settlePayment(dispatch)).toMatchObject({ paymentMethod: 'COD' });
  expect(await fetchOrderCodes()).toHaveLength(1);
});

test('the next bag does not cancel the reservation of a paid order that was found late', async () => {
  await fillBag('COD');
  await next([
    { route: 'POST */placeOrder', loseAnswer: true, times: 2 },
    { route: 'GET */orders/*', drop: true },
  ]);
  await expect(cart.placeOrder(dispatch)).rejects.toMatchObject({ errorType: 'OutcomeUnknown' });
  await cart.fetchCart(dispatch);
  expect(await cart.settlePayment(dispatch)).toMatchObject({ paymentMethod: 'COD' });
  await fillBag('COD');
  expect((await log('cancelReserve')).at(-1)?.body).toMatchObject({
    ModifyReservations: { CancelReservations: { CancelReservation: [] } },
  });
});

test('an order in progress stops if another member signs in', async () => {
  fillRuntime({ hardRestart: async () => {} });
  await fillBag('COD');
  await next({ route: 'POST */placeOrder', delay: 200 });
  const placing = cart.placeOrder(dispatch).catch((error: VellsException) => error.errorType);
  while (!(await log('/orders')).length) await new Promise((resolve) => setTimeout(resolve, 10));
  await merakDataSource.auth.login({ ...member, username: 'asha@example.com' });
  expect(await placing).toBe('UserCancelledLogin');
  expect(await log('placeOrder')).toHaveLength(1);
});

test.each([
  ['/adyen/payments', 'UPI', undefined],
  ['/carts/current', 'CREDIT_DEBIT_CARD', 'Trusted Sam'],
])(
  'if another member signs in before the answer to %s arrives, the payment is not reported in their session',
  async (route, paymentMode, holder) => {
    fillRuntime({ hardRestart: async () => {} });
    await fillBag(paymentMode);
    const card = holder ? await encryptCard(holder) : undefined;
    const send = client.network.request.bind(client.network);
    const request = jest.spyOn(client.network, 'request').mockImplementation(async (options) => {
      const answer = await send(options);
      if (options.url?.endsWith(route)) {
        request.mockRestore();
        await merakDataSource.auth.login({ ...member, username: 'asha@example.com' });
      }
      return answer as never;
    });
    const setPaymentStatus = jest.spyOn(merakDataSource.cart, 'setPaymentStatus');
    await cart.placeOrder(dispatch, { card });
    const reportCount = setPaymentStatus.mock.calls.length;
    setPaymentStatus.mockRestore();
    expect([client.getUid(), reportCount]).toEqual(['asha@example.com', 0]);
  },
);

test('India’s edition keeps the country and the loyalty status in the member record, and requests no benefits', async () => {
  const record = await merakDataSource.user.fetchUser();
  await next({ route: 'GET */users/*', body: { ...record, loyaltyCustomer: true, country: { isocode: 'US' } } });
  expect(await user.fetchUser(dispatch)).toMatchObject({ loyaltyCustomer: true, country: { isocode: 'US' } });
  expect(requestResult(getState(), 'user', 'fetchBenefits')?.status).not.toBe(0);
});

test('a payment that the provider accepted is never reported as failed, even if the shop rejects it', async () => {
  await fillBag('CREDIT_DEBIT_CARD');
  const card = await encryptCard('Trusted Sam');
  await next({ route: 'POST */placeOrder', status: 400, body: {}, times: 4 });
  expect(await cart.placeOrder(dispatch, { card })).toHaveProperty('refusal');
  expect(await findOpenPayment()).toBeDefined();
  const setPaymentStatus = jest.spyOn(merakDataSource.cart, 'setPaymentStatus');
  await cart.forgetPayment(dispatch);
  expect(setPaymentStatus).not.toHaveBeenCalled();
  setPaymentStatus.mockRestore();
  expect(await findOpenPayment()).toBeUndefined();
});

test.each([
  ['UPI', undefined],
  ['CREDIT_DEBIT_CARD', 'Trusted Sam'],
])(
  '%s without an answer from the provider: the payment stays open only if the shopper may have paid',
  async (paymentMode, holder) => {
    await fillBag(paymentMode);
    await next({ route: 'POST */adyen/payments', drop: true });
    const card = holder ? await encryptCard(holder) : undefined;
    const setPaymentStatus = jest.spyOn(merakDataSource.cart, 'setPaymentStatus');
    expect(await cart.placeOrder(dispatch, { card })).toHaveProperty('refusal');
    expect(Boolean(await findOpenPayment())).toBe(card !== undefined);
    // An order that can no longer be paid is reported as failed, so that the shop releases its stock.
    expect(setPaymentStatus.mock.calls.map(([{ paymentStatus }]) => paymentStatus)).toEqual(card ? [] : ['Failed']);
    setPaymentStatus.mockRestore();
  },
);

test('paying with a declined card returns a refusal', async () => {
  await fillBag('CREDIT_DEBIT_CARD');
  const refused = { refusal: expect.stringContaining('payment') };
  expect(await cart.placeOrder(dispatch, { card: await encryptCard('Declined Sam') })).toEqual(refused);
});

test('a bank’s page can open the app in which the shopper pays', async () => {
  const upi = 'pay?pa=vells&am=1';
  jest.mocked(navigation.showModal).mockImplementationOnce(async (layout) => {
    const { stack } = layout as { stack: { children: { component: { passProps: PageProps } }[] } };
    const urls = ['about:blank', 'https://bank.example/', `upi://${upi}`, `intent://${upi}#Intent;scheme=upi;end`];
    for (const url of [...urls, 'vell://?redirectResult=paid'])
      stack.children[0]?.component.passProps.onNavStateChange({ url });
    return 'page';
  });
  expect(await openPayPage({ url: 'https://bank.example/' }, 'vell://')).toBe('paid');
  const opened = stage.calls('links', 'open').map(({ args: [url] }) => url);
  expect(opened).toEqual([`upi://${upi}`, `upi://${upi}`]);
});

test('a payment app can return its answer through a link', async () => {
  const answer = openPayPage({ url: 'https://bank.example/' }, 'vell://');
  for (const url of ['vell://app/cart', 'vell://?redirectResult=paid&type=upi']) stage.emit('links', 'url', { url });
  expect(await answer).toBe('paid');
});

test('a repeated answer to an earlier payment does not pay for a new order', async () => {
  await fillBag('UPI');
  bankActions = ['authorised'];
  await cart.placeOrder(dispatch);
  const [, answer] = /"redirectResult":"([^"]+)"/.exec(JSON.stringify(await log('payments/details'))) ?? [];
  await fillBag('UPI');
  jest.mocked(navigation.showModal).mockImplementationOnce(async () => {
    stage.emit('links', 'url', { url: `vell://?redirectResult=${answer}&type=complete` });
    return 'page';
  });
  expect(await cart.placeOrder(dispatch)).toHaveProperty('refusal');
  expect(await fetchOrderCodes()).toHaveLength(1);
});

test('on iOS the payment provider’s SDK opens the bank’s page', async () => {
  stage.emit('device', 'change', { os: 'ios' });
  await fillBag('WALLET');
  stage.scriptNextAnswer('cards', 'handleAction', { redirectResult: 'staged-redirect' });
  expect(await cart.placeOrder(dispatch)).toMatchObject({ order: { paymentResponse: 'Authorised' } });
});

test('the next attempt releases the old reservation, and the bag shows how many units are left', async () => {
  await fillBag('COD');
  const [before] = getState().cart.reservationDetails?.reservationItems ?? [];
  const entries = getState().cart.data.entries ?? [];
  const tooMany = entries.map((entry) => ({ ...entry, quantity: 10_000 }));
  await expect(cart.reserveItems(dispatch, { entries: tooMany })).rejects.toMatchObject({ errorType: 'OutOfStock' });
  expect(getState().cart.reservationDetails).toMatchObject({
    reservationItems: [{ id: jeans, isAllocated: false, orderedQuantity: '10000', availableQty: expect.any(String) }],
  });
  const [, second] = await log('cancelReserve');
  expect(second?.body).toMatchObject({
    ModifyReservations: {
      c_reservationType: 1,
      CancelReservations: {
        CancelReservation: [{ ItemID: jeans, ReservationID: before?.allocationDetails[0]?.reservationID }],
      },
      Promise: {
        PromiseLines: {
          PromiseLine: [{ LineId: 1, RequiredQty: '10000', ShippingAddress: { AddressLine2: 'Flat 4', State: 'KA' } }],
        },
        ReservationDuration: '15',
      },
    },
  });
  expect(requestResult(getState(), 'cart', 'reserveItems')).toMatchObject({ status: 0 });
});

test('a reservation that is still queued when another member signs in is not sent', async () => {
  await fillBag('COD');
  const { entries = [] } = getState().cart.data;
  const { length } = await log('cancelReserve');
  fillRuntime({ hardRestart: async () => {} });
  const reservation = cart.reserveItems(dispatch, { entries });
  setCurrentMember('nina@example.com');
  await expect(reservation).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(await log('cancelReserve')).toHaveLength(length);
});

test('favourites are stored by product, the newest first', async () => {
  const getFavouriteCodes = () => getState().favorites.data.data?.[0]?.entries?.map(({ productId }) => productId);
  await favorites.fetchFavorites(dispatch);
  const before = getFavouriteCodes() ?? [];
  await favorites.addFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).toEqual([jeans, ...before]);
  expect(getState().favorites.data.productCodes).toHaveProperty([jeans], jeans);
  await next({ route: 'DELETE *items/*', loseAnswer: true });
  await favorites.removeFavorite(dispatch, jeans);
  expect(getFavouriteCodes()).toEqual(before);
});

test('a favourite can be removed even if the list could not be read since it was added', async () => {
  await favorites.fetchFavorites(dispatch);
  const countFavourites = async () => (await merakDataSource.favorites.fetchWishlist()).data[0]?.entries?.length;
  const before = await countFavourites();
  await next({ route: 'GET *product-data', body: '<html>' });
  await favorites.addFavorite(dispatch, jeans);
  expect(await countFavourites()).toBe((before ?? 0) + 1);
  await favorites.removeFavorite(dispatch, jeans);
  expect(await countFavourites()).toBe(before);
});

test('India’s stores are found around a place', async () => {
  const { storeStockData } = await storeInfo.fetchNearByStores(dispatch, { query: 'Bengaluru', radius: 25 });
  expect(storeStockData).toMatchObject([{ city: 'Bengaluru' }]);
});

test('a PIN code check shows whether parcels can be delivered', async () => {
  expect(await pinCode.verifyPinCodeEligibility(dispatch, '560001')).toMatchObject({
    checkedPinCode: '560001',
    delivery_codes: [{ postal_code: { state_code: 'KA' } }],
  });
  await pinCode.verifyPinCodeEligibility(dispatch, '990001');
  expect(getState().pinCode?.data).toEqual({ checkedPinCode: '990001', delivery_codes: [] });
  // The next person must not see where the member lives.
  await merakDataSource.auth.logout(false);
  expect(getState().pinCode?.data).toEqual({});
});

test('the address book is part of the member record', async () => {
  await addresses.addSavedAddress(dispatch, { ...home, addressName: 'Office' });
  const office = getState().user.data.addresses?.find(({ addressName }) => addressName === 'Office');
  expect(office).toMatchObject({ full_name: 'Sam Rivera', region: { isocodeShort: 'KA' } });
  expect(await addresses.removeSavedAddress(dispatch, { id: office?.id ?? '' }, true)).toBe(false);
  const { addresses: savedAddresses = [] } = await user.fetchUser(dispatch);
  for (const { id } of savedAddresses) await addresses.removeSavedAddress(dispatch, { id });
  expect(getState().user.data.addresses).toEqual([]);
});
