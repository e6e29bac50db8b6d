import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { createAndLogVellsError } from '@/core/errors';
import { merakDataSource, vellsDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { PurchaseList } from '@/records/india';
import type { OrderDetails, OrderList, OrderListEntry } from '@/records/order';
import { automation } from '@/ui/automation';
import { getOrderAmounts, getOrderTotal } from './model/amounts';
import { getOrderStatus } from './model/history';
import { getRefundAmount, getRefundTotal, isReturnAvailable, showOrderCancel } from './model/money';
import { getPaymentMode } from './model/payment';
import { type Details, OrderStatus } from './model/records';
import { formatShippingAddress } from './model/texts';
import { toSecureUrl } from './navigation';
import { withoutEmptyItems } from './parts/conditionalList';

beforeEach(() => enterEnvironment('vka_local'));

const shirt = { skuCode: '100000001', styleName: 'Linen Shirt', priceFormattedValue: '$45.00', quantity: 1 };
const tee = { skuCode: '100000002', styleName: 'Ringer Tee', priceFormattedValue: '$20.00', quantity: 2 };
const shippedGroup = { shippingGroupData: [{ orderLineDetails: [shirt], groupDate: '3/05/24 02:07 PDT' }] };
const unshippedGroup = { processingGroupData: [{ orderLineDetails: [tee] }] };

test.each<[string, string, Details, OrderStatus]>([
  [
    'vka_local',
    'some products are not shipped yet',
    { processingGroup: unshippedGroup, shippingGroup: shippedGroup },
    OrderStatus.PROCESSING,
  ],
  ['vka_local', 'everything is shipped', { shippingGroup: shippedGroup }, OrderStatus.SHIPPING],
  [
    'vka_local',
    'the order was cancelled',
    { orderStatus: 'Canceled', processingGroup: unshippedGroup },
    OrderStatus.CANCELLED,
  ],
  ['vke_local', 'every line was cancelled', { cancelledGroup: { x: [{}] } }, OrderStatus.CANCELLED],
  [
    'vke_local',
    'one line was cancelled',
    { cancelledGroup: { x: [{}] }, shippingGroup: shippedGroup },
    OrderStatus.SHIPPING,
  ],
  ['merak_local', 'the order was cancelled', { orderStatus: 'Cancelled' }, OrderStatus.CANCELLED],
  ['merak_local', 'it was delivered', { orderStatus: 'Delivered', shippingGroup: shippedGroup }, OrderStatus.DELIVERED],
  ['merak_local', 'everything was returned', { returnGroup: { returnGroupData: [{}] } }, OrderStatus.RETURNED],
  ['merak_local', 'nothing is known about it', {}, OrderStatus.SHIPPING],
])('the status of an order is right in %s if %s', (edition, _what, details, status) => {
  enterEnvironment(edition);
  expect(getOrderStatus(details)).toBe(status);
});

const hour = 3_600_000;
const placedAt = '2027-03-05T10:00:00+00:00';
test.each<[string, number, Details, boolean]>([
  ['one hour after it was placed', hour, { enableCancellation: true }, true],
  ['more than one hour after it was placed', hour + 1000, { enableCancellation: true }, false],
  ['if the shop does not allow it', 0, { enableCancellation: false }, false],
  ['if it is an e-gift card', 0, { enableCancellation: true, eGiftCardOrder: true }, false],
  ['if a part of it was cancelled already', 0, { enableCancellation: true, cancelledGroup: {} }, false],
])('the app knows whether the shopper can cancel an order %s', (_when, age, orderDetails, expected) => {
  const order = { orderHistory: { purchaseDate: placedAt }, orderDetails };
  expect(showOrderCancel(order, true, Date.parse(placedAt) + age)).toBe(expected);
  expect(showOrderCancel(order, false, Date.parse(placedAt))).toBe(false);
});

test.each([placedAt, '2027-03-05T10:00:00', '2027-03-05'])('returns are possible for one month after %s', (date) => {
  const at = (now: string) => isReturnAvailable(date, Date.parse(now));
  expect([at('2027-04-04'), at('2027-04-06'), isReturnAvailable(undefined)]).toEqual([true, false, false]);
});

const createRefund = (transactionAmountValue: number) => ({ transactionType: 'Refund', transactionAmountValue });
const createCharge = (transactionAmountValue: number) => ({ transactionType: 'Charge', transactionAmountValue });
const giftCard = { paymentOption: 'GIFT_CARD', cardAccountNumber: '1234' };
const createPaidOrder = (price: number, transactions: object[], more: Details = {}): Details => ({
  currencyIso: 'USD',
  orderGrandTotalPriceValue: price,
  transactionGroup: { transactionDetailData: transactions },
  ...more,
});

const exchangeDetails: Details = { returnGroup: { returnGroupData: [{ orderReturnType: 'Exchange' }, {}] } };

test.each<[string, Details, string[]]>([
  ['nothing was refunded', createPaidOrder(80, [createCharge(80)]), ['TOTAL $80.00']],
  [
    'a part was refunded',
    createPaidOrder(80, [createCharge(80), createRefund(30)]),
    ['REFUND -$30.00', 'TOTAL $50.00'],
  ],
  ['everything was refunded', createPaidOrder(50, [createRefund(50)]), ['REFUND TOTAL $50.00']],
  [
    'everything was refunded, and amounts are sent as text',
    createPaidOrder('50.00' as never, [createRefund(50)]),
    ['REFUND TOTAL $50.00'],
  ],
  [
    'the first return was an exchange',
    createPaidOrder(50, [createRefund(20), createRefund(10)], exchangeDetails),
    ['REFUND -$10.00', 'TOTAL $40.00'],
  ],
  [
    'a gift card paid a part',
    createPaidOrder(100, [createCharge(30)], { billingInfo: [giftCard] }),
    ['GIFT CARD - $30.00', 'TOTAL $70.00'],
  ],
  [
    'a gift card paid everything',
    createPaidOrder(100, [createCharge(120)], { billingInfo: [giftCard] }),
    ['GIFT CARD - $120.00', 'TOTAL $0.00'],
  ],
  [
    'a gift card paid a part, and a part was refunded',
    createPaidOrder(100, [createRefund(20), createCharge(30)], { billingInfo: [giftCard] }),
    ['GIFT CARD - $30.00', 'REFUND -$20.00', 'TOTAL $50.00'],
  ],
  [
    'a gift card paid a part, and everything except the delivery was refunded',
    createPaidOrder(110, [createCharge(25), createCharge(85), createRefund(100)], { billingInfo: [giftCard] }),
    ['GIFT CARD - $10.00', 'REFUND -$100.00', 'TOTAL $0.00'],
  ],
  ['there are no details', {}, ['TOTAL 0']],
])('the order page shows the right amounts if %s', (_when, details, expected) => {
  const always = ['SUBTOTAL', 'SHIPPING', 'ESTIMATED TAX'];
  const lines = withoutEmptyItems(getOrderAmounts(tr, details)).filter(({ label }) => !always.includes(label));
  expect(lines.map(({ label, value }) => `${label} ${value}`)).toEqual(expected);
});

test('refunds are added without rounding errors, and a negative total is not shown', () => {
  expect(getRefundAmount(createPaidOrder(1, [createRefund(0.1), createRefund(0.2)]))).toBe(0.3);
  expect(getOrderTotal(createPaidOrder(-1, []))).toBeUndefined();
});

test('in India the refund is the sum of the refunds of all returns', () => {
  const returns = [{ refundTotal: '500' }, { refundTotal: 250 }, {}];
  expect(getRefundTotal({ returnGroup: { returnGroupData: returns } })).toBe(750);
});

test.each([
  [{ paymentOption: 'credit_card', cardCardType: 'VISA' }, 'express'],
  [{ paymentOption: 'CREDIT_CARD', cardCardType: 'APPLEPAY' }, 'apple'],
  [{ paymentOption: 'OTHERS', cardCardType: 'KLPN' }, 'klarna_paynow'],
  [{ paymentOption: 'OTHERS', cardCardType: 'VISA' }, undefined],
  [{}, undefined],
])('the payment %j has the payment method %s', (payment, mode) => expect(getPaymentMode(payment)).toBe(mode));

test('the delivery address is shown in one line', () => {
  const details = { shippingAddress: { addressLine1: '1 Main', postalCode: '1' } };
  expect(formatShippingAddress(tr, details, false)).toBe('Ship: 1 Main, 1');
});

test.each([
  ['http://track.example.com/1', 'https://track.example.com/1'],
  ['HTTP://localhost:4010/1', 'http://localhost:4010/1'],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('the web address "%s" opens as %s', (address, opened) => expect(toSecureUrl(address)).toBe(opened));

const createOrder = (orderId: number): OrderListEntry => ({
  orderId: String(orderId),
  guid: `g${orderId}`,
  status: 'CREATED',
  channel: 'Online',
  purchaseDate: placedAt,
  currencyIso: 'USD',
  Total: 1,
  totalNoOfItems: 1,
});
const pageSize = 20;
/** Returns a page of the order list. The newest order comes first, as on the back end. */
const createOrderListPage = (total: number, { currentPage = 0 } = {}): OrderList => ({
  orders: Array.from({ length: pageSize }, (_, at) => createOrder(total - currentPage * pageSize - at)),
  pagination: { currentPage, pageSize, totalPages: total / pageSize, totalResults: total },
});
const memberReduxState = { user: { data: { uid: 'sam@example.com' } } };
const failingStoreHistory = { fetchRetailOrderHistory: new Error('Out of order') };

test('reopening the purchase history without a connection hides the old orders, shows the error and offers a retry', async () => {
  const answers = [createAndLogVellsError({ errorType: 'NetworkError' }), { orders: [] }];
  const replies = { order: { ...failingStoreHistory, fetchOrderHistory: () => answers.shift() } };
  const state = { ...memberReduxState, orderHistory: { data: { orders: [createOrder(7)] } } };
  await renderScreen('OrderHistoryScreen', {}, { replies, state });
  await fireEvent.press(await screen.findByTestId(automation.id.NetworkErrorPopup.NetworkErrorButton));
  const retry = await screen.findByRole('button', { name: /again/i });
  expect(screen.queryByText('Order #7')).toBeNull();
  expect(screen.queryByText('You do not have any purchases')).toBeNull();
  await fireEvent.press(retry);
  expect(await screen.findByText('You do not have any purchases')).toBeOnTheScreen();
});

test("India's orders are loaded page by page, and each page only once", async () => {
  enterEnvironment('merak_local');
  const pages = [{}, { FromOrderHeaderKey: 'b' }];
  const first = { orders: [{ code: '1' }], pagination: { currentPage: 0, totalPages: 2, pages } };
  const answers = [first, { orders: [{ code: '2' }] }];
  const fetchPurchaseHistory = jest
    .spyOn(merakDataSource.orderHistory, 'fetchPurchaseHistory')
    .mockImplementation(async () => answers.shift() as PurchaseList);
  await renderScreen('OrderHistoryScreen', {}, { state: memberReduxState });
  // The height of the list changes when its spinner appears and disappears, and each time the list calls `onEndReached`
  // again.
  for (const distanceFromEnd of [20, 100, 20])
    await fireEvent(await screen.findByTestId('purchases'), 'endReached', { distanceFromEnd });
  expect(await screen.findByText('Order #2')).toBeOnTheScreen();
  expect(fetchPurchaseHistory.mock.calls.map(([query]) => query?.FromOrderHeaderKey)).toEqual([undefined, 'b']);
});

test.each([
  ['POS-0412-1', 'fetchRetailOrderDetails', { orderId: 'POS-0412-1' }],
  ['12-SCO-1', 'fetchOrderDetails', { email: 'sam@example.com', orderNumber: '12-SCO-1' }],
] as const)('the receipt %s is loaded with %s', async (id, operation, args) => {
  const detailReplies = { fetchRetailOrderDetails: {}, fetchOrderDetails: {} };
  const fetchRetailOrderHistory = { purchase_history: [{ unique_transaction_id: id }] } as object;
  const replies = { order: { ...detailReplies, fetchRetailOrderHistory, fetchOrderHistory: { orders: [] } } };
  await renderScreen('OrderHistoryScreen', {}, { replies, state: memberReduxState });
  await fireEvent.press(await screen.findByText('In-Store'));
  await fireEvent.press(await screen.findByText('Order Details'));
  await waitFor(() => expect(vellsDataSource.order[operation]).toHaveBeenCalledWith(args));
});

test('a link opens an order that is not on the first page of the list', async () => {
  const fetchOrderDetails = async ({ orderNumber }: { orderNumber: string }) =>
    ({ code: orderNumber, shippingGroup: shippedGroup }) as unknown as OrderDetails;
  const replies = {
    order: { ...failingStoreHistory, fetchOrderHistory: () => createOrderListPage(40), fetchOrderDetails },
  };
  await renderScreen('OrderHistoryScreen', { deeplink: { orderNumber: '7' } }, { replies, state: memberReduxState });
  expect(await screen.findByText('Order #7')).toBeOnTheScreen();
  expect(await screen.findByText('SHIPPED ON MARCH 05')).toBeOnTheScreen();
});

test('if the details of an order are missing, its page loads them again, and shows no total until then', async () => {
  const answers = [new Error('Down'), { code: '7', shippingGroup: shippedGroup }];
  const fetchOrderDetails = () => answers.shift();
  const order = { orderHistoryDetails: { orderHistory: { orderId: '7' } }, email: 'sam@example.com' };
  await renderScreen('OrderHistoryOnlineDetailsScreen', order, { replies: { order: { fetchOrderDetails } } });
  const retry = await screen.findByRole('button', { name: /again/i });
  expect(screen.queryByText('TOTAL')).toBeNull();
  await fireEvent.press(retry);
  expect(await screen.findByText('SHIPPED ON MARCH 05')).toBeOnTheScreen();
  expect(vellsDataSource.order.fetchOrderDetails).toHaveBeenCalledWith({ email: 'sam@example.com', orderNumber: '7' });
});

test.each([
  ['if the member has no such order', {}, 'showOverlay', 'Order not found'],
  [
    'without a connection',
    createAndLogVellsError({ errorType: 'NetworkError' }),
    'showModal',
    'check your Internet connection',
  ],
  [
    'if the answer takes too long',
    createAndLogVellsError({ errorType: 'RequestTimeout' }),
    'showModal',
    'check your Internet connection',
  ],
] as const)('a link to an order shows an error %s', async (_what, fetchOrderDetails, method, message) => {
  const show = jest.spyOn(navigation, method);
  const replies = { order: { ...failingStoreHistory, fetchOrderHistory: { orders: [] }, fetchOrderDetails } };
  await renderScreen('OrderHistoryScreen', { deeplink: { orderNumber: '7' } }, { replies, state: memberReduxState });
  await waitFor(() => expect(JSON.stringify(show.mock.calls)).toContain(message));
  expect(screen.queryByText('Order #7')).toBeNull();
});

test.each<[string, string, object, string[]]>([
  ['OrderHistoryOnlineDetailsScreen', 'vka_local', { orderHistoryDetails: { orderHistory: {} } }, ['TOTAL']],
  [
    'OrderHistoryOnlineDetailsScreen',
    'vke_local',
    {
      orderHistoryDetails: {
        orderHistory: {},
        orderDetails: { shippingGroup: { x: [{ orderLineDetails: [{}] }, {}] } },
      },
    },
    ['SHIPPED ON ', 'TOTAL'],
  ],
  ['OrderHistoryOnlineDetailsMERAKScreen', 'merak_local', { orderHistoryDetails: { orderHistory: {} } }, ['REFUND']],
  [
    'OrderHistoryOnlineDetailsMERAKScreen',
    'merak_local',
    {
      orderHistoryDetails: {
        orderHistory: {},
        orderDetails: { returnGroup: { x: [{ pendingReturn: true, orderLineDetails: [{ status: 'Picked up' }] }] } },
      },
    },
    ['Return in Progress', 'Return Status', 'Picked up'],
  ],
  ['OrderHistoryRetailDetailsScreen', 'vke_local', { orderHistoryDetails: { orderHistory: {} } }, ['STORE INFO']],
  ['OrderHistoryDetailsInStoreScreen', 'vka_local', {}, ['PURCHASE INFO']],
  ['OrderHistoryBarcodeScreen', 'vka_local', {}, ['Order #']],
  ['ExchangeReturnsScreen', 'vka_local', {}, ['FIND A RETURN BAR']],
  ['ReturnsExchangeScreen', 'vke_local', {}, ['Start Your Exchange']],
])('%s in %s works with almost no data', async (name, edition, props, texts) => {
  enterEnvironment(edition);
  await renderScreen(name, props);
  for (const text of texts) expect(await screen.findAllByText(text, { exact: false })).not.toHaveLength(0);
});

test.each([
  ['that was cancelled', OrderStatus.CANCELLED, 'Order Cancelled'],
  ['that was already returned', OrderStatus.RETURNED, 'Order #7'],
])('an order %s cannot be returned', async (_which, status, text) => {
  enterEnvironment('merak_local');
  const orderHistory = { code: '7', ExtnShippedDate: new Date().toISOString() };
  const orderHistoryDetails = { orderHistory, orderDetails: { code: '7', processingGroup: unshippedGroup }, status };
  await renderScreen('OrderHistoryOnlineDetailsMERAKScreen', { orderHistoryDetails });
  expect(await screen.findByText(text)).toBeOnTheScreen();
  expect(screen.queryByText('Returns available online')).toBeNull();
});

test.each<[string, Details, number]>([
  ['is being prepared', { processingGroup: unshippedGroup }, 1],
  ['is ready for pickup', { readyForPickupGroup: { readyForPickupData: [{ orderLineDetails: [tee] }] } }, 2],
  ['has no pickup person', { pickupInfo: undefined }, 0],
  ['is cancelled', { orderStatus: 'Canceled', cancelledGroup: unshippedGroup }, 0],
])('the page has the right number of buttons for the pickup code if an order %s', async (_state, more, codes) => {
  const people = { pickupInfo: { name: 'Sam' }, alternatePickupInfo: { name: ' ' } };
  const orderDetails = { code: '7', storeAddress: { displayName: 'Soho' }, ...people, ...more };
  const orderHistoryDetails = { orderHistory: { orderId: '7' }, orderDetails, status: getOrderStatus(orderDetails) };
  await renderScreen('OrderHistoryOnlineDetailsScreen', { orderHistoryDetails });
  expect(await screen.findByText('PICKUP STORE')).toBeOnTheScreen();
  expect(screen.queryByText('ALTERNATE PICKUP PERSON')).toBeNull();
  expect(screen.queryAllByTestId(automation.id.OrderHistoryDetailsOnline.TapAndScan)).toHaveLength(codes);
});

test.each([
  ['that the shop can still cancel', 1, true],
  ['that the shop can no longer cancel', 0, false],
])('the page of an order %s has %i links to cancel it', async (_which, links, enableCancellation) => {
  const orderHistory = { orderId: '7', purchaseDate: new Date().toISOString() };
  const orderHistoryDetails = { orderHistory, orderDetails: { code: '7', enableCancellation } };
  const features = [{ feature: 'app_cancel_order', enabled: true }];
  const state = { baseStore: { data: { features } } };
  await renderScreen('OrderHistoryOnlineDetailsScreen', { orderHistoryDetails }, { state });
  expect(await screen.findByText('TOTAL')).toBeOnTheScreen();
  expect(screen.queryAllByTestId(automation.id.PurchaseHistory.CancelBtn)).toHaveLength(links);
});

const returnedGroup = { orderLineDetails: [tee], groupDate: '3/05/24 02:07 PDT' };
test.each<[string, object, string[], string[]]>([
  [
    'on its way',
    { pendingReturn: true, orderReturnType: 'Online Return' },
    ['RETURN IN PROGRESS', 'TRACK RETURN', 'When can I expect my refund?'],
    [],
  ],
  ['refunded', { orderReturnType: 'Store Return' }, ['RETURNED ON MARCH 05'], []],
  [
    'exchanged',
    { pendingReturn: true, orderReturnType: 'Exchange' },
    ['EXCHANGED ON MARCH 05'],
    ['When can I expect my refund?'],
  ],
])('the page shows the right texts for a return that is %s', async (_state, more, texts, others) => {
  enterEnvironment('vke_local');
  const orderDetails = { currencyIso: 'GBP', returnGroup: { returnGroupData: [{ ...returnedGroup, ...more }] } };
  const features = [{ feature: 'app_return_exchange_enhancement', enabled: true }];
  const tooltips = { entries: [{ uid: '1', title: '', narvar_return_message: { copy: 'Soon' } }] };
  const state = { baseStore: { data: { features } }, cms: { data: { refundToopTipDetails: tooltips } } };
  await renderScreen(
    'OrderHistoryOnlineDetailsScreen',
    { orderHistoryDetails: { orderHistory: { orderId: '7' }, orderDetails } },
    { state },
  );
  for (const text of texts) expect(await screen.findByText(text)).toBeOnTheScreen();
  for (const text of others) expect(screen.queryByText(new RegExp(text))).toBeNull();
});

const countDetailsClicks = () =>
  stage.calls('analytics', 'track').filter(({ args: [event] }) => event === 'CR Order Details Click').length;

test('a press on "Order Details" is reported to analytics, but opening an order from a link is not', async () => {
  const fetchOrderDetails = async ({ orderNumber }: { orderNumber: string }) =>
    ({ code: orderNumber, shippingGroup: shippedGroup }) as unknown as OrderDetails;
  const replies = {
    order: { ...failingStoreHistory, fetchOrderHistory: () => createOrderListPage(20), fetchOrderDetails },
  };
  await renderScreen('OrderHistoryScreen', { deeplink: { orderNumber: '20' } }, { replies, state: memberReduxState });
  expect(await screen.findByText('SHIPPED ON MARCH 05')).toBeOnTheScreen();
  expect(countDetailsClicks()).toBe(0);
  await renderScreen('OrderHistoryScreen', {}, { replies, state: memberReduxState });
  await fireEvent.press((await screen.findAllByText('Order Details'))[0] as never);
  expect(await screen.findByText('SHIPPED ON MARCH 05')).toBeOnTheScreen();
  expect(countDetailsClicks()).toBe(1);
});

test.each([
  ['a shirt', 1, 'Linen Shirt'],
  ['an e-gift card', 0, 'EGC'],
])('a parcel with %s has %i tracking buttons', async (_what, buttons, styleName) => {
  const line = { ...shirt, styleName };
  const group = { orderLineDetails: [line], trackingUrl: 'https://track.example.com/1' };
  const row = {
    orderHistory: { orderId: '7' },
    orderDetails: { shippingGroup: { x: [group] } },
    orderLineItems: [line],
  };
  await renderScreen('OrderHistoryOnlineDetailsScreen', { orderHistoryDetails: row });
  expect(await screen.findByText('TOTAL')).toBeOnTheScreen();
  expect(screen.queryAllByText('TRACK SHIPMENT')).toHaveLength(buttons);
});

const createIndianLineGroup = (name: string) => ({ orderLineDetails: [{ product: { name } }] });

test('in India, headings such as "Shipment 1 of 2" count parcels without products, but not empty returns', async () => {
  enterEnvironment('merak_local');
  const orderDetails = {
    shippingGroup: { shippingGroupData: [createIndianLineGroup('Jeans'), { groupDate: placedAt }] },
    returnGroup: { returnGroupData: [{}, { pendingReturn: true, ...createIndianLineGroup('Tee') }] },
    HeaderCharges: ['SPRING', 'CLUB'].map((ExtnCouponID) => ({ ChargeCategory: 'OrderDiscount', ExtnCouponID })),
  };
  const orderHistoryDetails = { orderHistory: { code: '7' }, orderDetails };
  await renderScreen('OrderHistoryOnlineDetailsMERAKScreen', { orderHistoryDetails });
  expect(await screen.findByText('Shipment 2 of 2')).toBeOnTheScreen();
  expect(screen.queryByText(/^Return \d/)).toBeNull();
  expect(screen.getByText(/SPRING CLUB/)).toBeOnTheScreen();

  await fireEvent.press(screen.getByText('When can I expect my refund?'));
  expect(await screen.findByText('REFUND PROCESS')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByText('REFUND PROCESS')).toBeNull();
});

test('in India, a product without a picture can still be opened from its order', async () => {
  enterEnvironment('merak_local');
  const showModal = jest.spyOn(navigation, 'showModal');
  const orderDetails = {
    shippingGroup: {
      shippingGroupData: [{ orderLineDetails: [{ product: { name: 'Jeans', code: '0050500010001' } }] }],
    },
  };
  await renderScreen('OrderHistoryOnlineDetailsMERAKScreen', {
    orderHistoryDetails: { orderHistory: {}, orderDetails },
  });
  await fireEvent.press(await screen.findByRole('button', { name: 'Jeans' }));
  expect(JSON.stringify(showModal.mock.lastCall)).toContain('005050001');
  showModal.mockRestore();
});

test('a receipt from a till shows the last digits of a card, and the e-mail address of other payment methods', async () => {
  const billingAddress = { email: 'sam@example.com' };
  const orderDetails = {
    billingInfo: [
      { cardCardType: 'VISA', cardAccountNumber: '4111111111111234', billingAddress },
      { paymentOption: 'PAYPAL', billingAddress },
    ],
    returnGroup: { x: [{ orderLineDetails: [{ ...shirt, skuSize: 'M' }, tee] }] },
  };
  const features = [{ feature: 'app_return_exchange_enhancement', enabled: true }];
  const state = { baseStore: { data: { features } } };
  await renderScreen('OrderHistoryDetailsInStoreScreen', { orderDetails, refundText: 'Soon' }, { state });
  for (const text of ['1234', 'sam@example.com', 'M', 'QTY: 1', 'QTY: 2'])
    expect(await screen.findByText(text)).toBeOnTheScreen();
  expect(screen.getAllByText('When can I expect my refund?')).toHaveLength(2);
});

test('a store purchase that is recorded in the account shows the number of each product', async () => {
  const entries = [{ productCode: '00505-1', skuCode: '100000001', productName: 'Jeans' }];
  await renderScreen('OrderHistoryRetailDetailsScreen', { orderHistoryDetails: { orderHistory: { entries } } });
  expect(await screen.findByText('ID: 00505-1')).toBeOnTheScreen();
});
