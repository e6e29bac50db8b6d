import { User } from '@/core/user';
import { vellsDataSource } from '.';
import { member, withBackEnd } from './testing';

const { next, log, reset } = withBackEnd();
const { auth, order, user } = vellsDataSource;
const email = member.username;

beforeEach(async () => {
  await reset();
  await auth.login(member);
  User.setUser(await user.fetchUser());
});

test('an order from the history can be fetched', async () => {
  const { orders } = await order.fetchOrderHistory({ currentPage: 0 });
  const { orderId } = orders.find(({ channel }) => channel === 'Online') ?? { orderId: '' };
  expect(await order.fetchOrder({ code: orderId })).toMatchObject({ code: orderId });
  expect(await order.fetchOrderDetails({ email, orderNumber: orderId })).toMatchObject({ code: orderId });
});

test('order details drop null values and turn numeric codes into strings', async () => {
  const lines = { orderLineDetails: [null, { skuCode: 100000001, quantity: 2, imageUrl: null }] };
  await next({
    route: 'POST *orderDetails',
    body: {
      code: 1,
      pickedupGroup: null,
      shippingGroup: { a: [lines, null] },
      billingInfo: [{ cardAccountNumber: 1111 }],
      shippingAddress: { addressLine2: 5 },
    },
  });
  expect(await order.fetchOrderDetails({ email, orderNumber: '1' })).toEqual({
    code: '1',
    shippingGroup: { a: [{ orderLineDetails: [{ skuCode: '100000001', quantity: 2 }] }] },
    billingInfo: [{ cardAccountNumber: '1111' }],
    shippingAddress: { addressLine2: '5' },
  });
});

test('a history without orders is an empty list, even if the service sends null', async () => {
  await next({ route: 'GET *omniOrderList', body: { orders: null } });
  expect(await order.fetchOrderHistory()).toEqual({ orders: [] });
});

test('reads purchases made in stores', async () => {
  const { purchase_history } = await order.fetchRetailOrderHistory({ email });
  const orderId = purchase_history[0]?.unique_transaction_id ?? '';
  expect(await order.fetchRetailOrderDetails({ orderId })).toEqual(purchase_history[0]);
});

test.each([
  ['Resource NOT Found', { email_id: email, purchase_history: [] }],
  ['Out of order', 'Unexpected'],
])('only the error "not found" means that a member has no store purchases: %s', async (message, expected) => {
  await next({ route: 'POST *history', status: 404, body: { message } });
  const history = order.fetchRetailOrderHistory({ email });
  await expect(history.catch(({ errorType }) => errorType)).resolves.toEqual(expected);
});

test('cancelling an order sends the reason with its special characters', async () => {
  const { orders } = await order.fetchOrderHistory();
  const { guid = '' } = orders.find(({ channel }) => channel === 'Online') ?? {};
  const reason = { cancelReason: 'Need to Add/Remove Items', cancelReasonOther: 'a & b = c' };
  expect(await order.cancelOrder({ orderId: guid, ...reason })).toEqual({
    canceled: false,
    errorCode: 'REMORSE_PERIOD_OVER',
  });
  expect(await log('/cancel')).toMatchObject([{ body: reason }]);
});
