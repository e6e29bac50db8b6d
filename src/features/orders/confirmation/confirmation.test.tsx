import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import type { PlacedOrder } from '@/records/order';
import { createReduxStore } from '@/store';
import { type Confirmation, createConfirmation, readConfirmationData } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { getCoinsSpent } from './model/coins';
import { formatDeliveryDay } from './model/delivery';

type Parts<T> = { [Key in keyof T]?: T[Key] extends (infer Item)[] | undefined ? Parts<Item>[] : Parts<T[Key]> };
const toConfirmation = (parts: Parts<Confirmation>) => ({ deliveryModes: [], ...parts }) as unknown as Confirmation;

const euros = (value: number) => ({ value, currencyIso: 'EUR', formattedValue: `${value},00 €` });
const shirt = { entryNumber: 0, quantity: 2, product: { name: 'Linen Shirt' }, totalPrice: euros(90) };

const expressMode = { code: 'x', omsShipCode: 'DHL', estimatedDeliveryDate: '2024-03-18' };
const createReservation = (shipVia: string) => ({
  reservationDetails: {
    reservationItems: [{ shipVia, allocationDetails: [{ committedDeliveryDate: '03/15/24 23:00 -0700' }] }],
  },
});

test.each([
  ['the chosen carrier has promised a date', { ...createReservation('DHL') }, {}, '15/03/2024'],
  [
    'only another carrier has promised a date',
    { ...createReservation('UPS') },
    { estimatedDeliveryDate: '03/20/24 10:00' },
    '20/03/2024',
  ],
  ['only the delivery mode has a date', {}, { estimatedDeliveryDate: 'Monday, March 18th' }, '18/03/2024'],
  ['the order has only a text', { deliveryModes: [] }, { estimatedDeliveryDate: 'In a week' }, 'In a week'],
])('the confirmation shows the right delivery date if %s', (_why, more, order, day) => {
  const confirmation = toConfirmation({
    deliveryModes: [expressMode],
    order: { deliveryMode: { code: 'x' }, ...order },
    ...more,
  });
  expect(formatDeliveryDay(confirmation, tr)).toBe(day);
});

test.each([
  ['DEU', 'EUR', '10€'],
  ['GBR', 'GBP', '£10'],
  ['CHE', 'CHF', '10 CHF'],
])('coins spent in %s are shown with their value in the local currency', (isocode3, currencyIso, amount) => {
  const loyaltyCoupons = [
    { couponId: 'A', value: 10, pointsRequired: 500 },
    { couponId: 'B', value: 5, pointsRequired: 250 },
  ];
  const spent = (voucherCode: string) =>
    getCoinsSpent(
      toConfirmation({
        availableCoupons: { loyaltyCoupons },
        country: { isocode3 },
        order: { appliedVouchers: [{ voucherCode }], totalDiscounts: { currencyIso } },
      }),
    );
  expect(spent('A')).toEqual({ coins: 500, amount });
  expect(spent('SPRING')).toBeUndefined();
});

test('a guest sees the e-mail address that the confirmation is sent to', () => {
  createReduxStore();
  const order = { deliveryAddress: { email: 'ann@example.com' } } as PlacedOrder;
  expect(createConfirmation(readConfirmationData(), order).emailID).toBe('ann@example.com');
});

test('if the shop sends an order without product details, the confirmation shows the products of the bag', () => {
  createReduxStore();
  const order = { code: '77', entries: [{ entryNumber: 0, quantity: 2 }] } as PlacedOrder;
  expect(createConfirmation({ ...readConfirmationData(), entries: [shirt] as never }, order).order.entries).toEqual([
    shirt,
  ]);
  // After a restart, the app has forgotten the products of the bag, so the confirmation shows none.
  expect(createConfirmation(readConfirmationData(order), order).order.entries).toEqual([]);
});

test.each([
  ['vke_local', '03/20/24 10:00'],
  ['vka_local', 'Monday, March 18th'],
])('in %s, the confirmation page gets the delivery date as %s', (edition, day) => {
  enterEnvironment(edition);
  createReduxStore();
  const order = { deliveryMode: { code: 'x' }, estimatedDeliveryDate: '03/20/24 10:00' } as PlacedOrder;
  const purchase = { ...readConfirmationData(), deliveryModes: [expressMode] } as unknown as ReturnType<
    typeof readConfirmationData
  >;
  expect(createConfirmation(purchase, order).order.estimatedDeliveryDate).toBe(day);
});

test('if the bag had no address before a payment with a wallet, the delivery date comes from the order', () => {
  createReduxStore();
  const entries = [{ ...shirt, deliveryMode: { code: 'x', estimatedDeliveryDate: '2024-03-18' } }];
  const order = { deliveryMode: { code: 'x', name: 'Standard' }, entries } as unknown as PlacedOrder;
  expect(formatDeliveryDay(createConfirmation(readConfirmationData(), order), tr)).toBe('18/03/2024');
});

const pickupStore = {
  storeId: '12',
  displayName: 'Vell’s Soho',
  address: { phone: '555' },
  geoPoint: { latitude: 40 },
};
const giftDetails = { fromName: 'Sam', recipientEmail: 'ann@example.com' };

const showConfirmation = (parts: Parts<Confirmation>) =>
  renderScreen('OrderConfirmationDetailsScreen', toConfirmation({ emailID: 'sam@example.com', ...parts }), {
    platform: { permissions: { check: 'denied' } },
  });

test.each<[string, string, Parts<Confirmation>, string[], string[]]>([
  [
    'an order that is shipped',
    'vka_local',
    {
      cartType: 'shipOnly',
      order: { code: '77', entries: [shirt], estimatedDeliveryDate: 'Friday, May 3rd' },
    },
    ['Order#: 77', 'THANK YOU FOR YOUR ORDER!', 'sam@example.com', 'Friday, May 3rd', 'PURCHASE HISTORY'],
    ['PICKUP DETAILS', 'Linen Shirt'],
  ],
  [
    'a pre-order of one product',
    'vka_local',
    {
      cartType: 'shipOnly',
      order: { entries: [{ ...shirt, product: { name: 'Linen Shirt', preOrder: true } }] },
    },
    ['Hooray! Your item is shipping soon. See your order confirmation email for more details.'],
    [],
  ],
  [
    'an order that is picked up',
    'vka_local',
    {
      cartType: 'bopisOnly',
      preferredStoreData: pickupStore,
      order: { code: '77', estimatedDeliveryDate: 'Friday', deliveryAddress: { line1: '1 Home Street' } },
    },
    ['Vell’s Soho', 'PICKUP DETAILS', 'CALL STORE'],
    ['Friday', '1 Home Street'],
  ],
  [
    'an e-gift card',
    'vka_local',
    { cartType: 'shipOnly', order: { code: '77', entries: [{ ...shirt, egiftCardExtraInfo: giftDetails }] } },
    ['THANK YOU FOR YOUR ORDER, \nSam', 'ann@example.com'],
    ['ALLOW NOTIFICATION', 'PURCHASE HISTORY'],
  ],
  ['an order that cannot be read yet', 'vke_local', { order: { code: '77' } }, ['Order#: 77', 'Manage Order'], []],
  [
    'an order without a delivery date',
    'vka_local',
    { cartType: 'shipOnly', order: { code: '77' } },
    ['PURCHASE HISTORY'],
    ['Your shipped items are estimated for delivery on'],
  ],
  [
    'an order that was found later',
    'vke_local',
    { order: { code: '77', deliveryCost: euros(5), deliveryMode: { name: 'Standard' } } },
    ['DELIVERY METHOD', 'Standard'],
    ['Estimated Delivery Date '],
  ],
  [
    'an order in Europe',
    'vke_local',
    {
      availableCoupons: { loyaltyCoupons: [{ couponId: 'A', value: 10 }] },
      order: {
        code: '1',
        allocatedOrderNumber: '77',
        entries: [shirt],
        totalItems: 2,
        subTotal: euros(90),
        deliveryCost: euros(0),
        totalDiscounts: euros(15),
        appliedVouchers: [{ voucherCode: 'A', voucherType: 'LOYALTY' }],
        totalPriceWithTax: euros(75),
      },
    },
    [
      'Order#: 77',
      '2 Items (Total + Delivery & Tax): 75,00 €',
      'Linen Shirt',
      '-€5.00',
      '-€10.00',
      '0,00 €',
      '75,00 €',
    ],
    ['PURCHASE HISTORY', 'THANK YOU FOR YOUR ORDER!'],
  ],
  [
    'an order with a pending payment',
    'merak_local',
    {
      cartType: 'shipOnly',
      order: {
        code: '77',
        paymentMethod: 'NETBANKING',
        paymentResponse: 'Pending',
      },
    },
    ['YOUR ORDER IS PENDING!', 'PURCHASE HISTORY'],
    ['THANK YOU FOR YOUR ORDER!'],
  ],
])('the confirmation shows the right texts for %s', async (_what, edition, parts, visibleTexts, hiddenTexts) => {
  enterEnvironment(edition);
  await showConfirmation(parts);
  for (const text of visibleTexts) expect(await screen.findByText(text)).toBeVisible();
  for (const text of hiddenTexts) expect(screen.queryByText(text)).toBeNull();
});

test('a guest must sign in to see the purchase history', async () => {
  enterEnvironment('merak_local');
  const showModal = jest.spyOn(navigation, 'showModal');
  await showConfirmation({ order: { code: '77' } });
  await fireEvent.press(await screen.findByText('PURCHASE HISTORY'));
  await waitFor(() => expect(JSON.stringify(showModal.mock.calls)).toContain('LoginScreen'));
  expect(JSON.stringify(showModal.mock.calls)).not.toContain('OrderHistoryScreen');
});

test.each([
  ['also closes the confirmation if the order was cancelled in the meantime', 'Canceled', 1],
  ['returns to the confirmation if the order was not cancelled', 'Processing', 0],
])('closing the purchase history %s', async (_what, orderStatus, closedAll) => {
  enterEnvironment('vka_local');
  const signedIn = jest.spyOn(VellsClient.getInstance(), 'isGuestUser').mockReturnValue(false);
  const dismissAll = jest.spyOn(navigation, 'dismissAllModals');
  const fetchOrderHistory = { orders: [{ orderId: '77', channel: 'Online' as const }] as never };
  const replies = { order: { fetchOrderHistory, fetchOrderDetails: { code: '77', orderStatus } } };
  await renderScreen('OrderConfirmationDetailsScreen', toConfirmation({ order: { code: '77' } }), { replies });
  await fireEvent.press(await screen.findByText('PURCHASE HISTORY'));
  expect(await screen.findByText(/^Order #77/)).toBeVisible();
  await fireEvent.press(screen.getAllByTestId(automation.id.NavigationBar.CloseButton).at(-1) as never);
  await waitFor(() => expect(screen.queryByText(/^Order #77/)).toBeNull());
  expect(dismissAll).toHaveBeenCalledTimes(closedAll);
  dismissAll.mockRestore();
  signedIn.mockRestore();
});

test('the confirmation offers notifications until the shopper has allowed or refused them, and asks for a review only after the first order', async () => {
  enterEnvironment('vka_local');
  await keyValueStore.remove('APP_REVIEW_HAS_PLACED_ORDER_WITH_APP');
  const order = { order: { code: '77' } };
  await showConfirmation(order);
  await waitFor(() => expect(runtime.showReviewModal).toHaveBeenCalledTimes(1));

  stage.scriptAnswer('permissions', 'request', 'blocked');
  stage.scriptAnswer('permissions', 'check', 'blocked');
  await fireEvent.press(await screen.findByText('ALLOW NOTIFICATION'));
  expect(await screen.findByText(/currently disabled/)).toBeVisible();
  stage.scriptAnswer('permissions', 'check', 'granted');
  await act(() => stage.emit('device', 'appState', 'background'));
  await act(() => stage.emit('device', 'appState', 'active'));
  expect(await screen.findByText(/We’ll send you push notifications/)).toBeVisible();

  await showConfirmation(order);
  await screen.findByText('Order#: 77');
  expect(runtime.showReviewModal).not.toHaveBeenCalled();
});
