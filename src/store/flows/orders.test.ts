import { setCurrentMember } from '@/core/person';
import { merakDataSource, vellsDataSource } from '@/data';
import type { PurchaseList } from '@/records/india';
import type { OrderDetails, OrderList, OrderListEntry } from '@/records/order';
import { createReduxStore } from '../runtime';
import { getState } from '../state';
import { fetchPurchaseHistoryChainActionCreator } from './merakShopping';
import { cancelOrderChainActionCreator, fetchOrderHistoryChainActionCreator } from './orders';

const samsEmail = 'sam@example.com';

async function logOutAndFail(): Promise<never> {
  setCurrentMember();
  throw new Error('Sam has gone');
}

test.each([
  [
    'the West',
    () => {
      const orders = [{ orderId: '1', channel: 'Online' }];
      jest.spyOn(vellsDataSource.order, 'fetchOrderHistory').mockResolvedValue({ orders } as OrderList);
      jest.spyOn(vellsDataSource.order, 'fetchOrderDetails').mockImplementation(logOutAndFail);
      return fetchOrderHistoryChainActionCreator(createReduxStore().dispatch, samsEmail);
    },
  ],
  [
    'India',
    () => {
      const orders = [{ code: '1' }];
      const { orderHistory } = merakDataSource;
      jest.spyOn(orderHistory, 'fetchPurchaseHistory').mockResolvedValue({ orders } as PurchaseList);
      jest.spyOn(orderHistory, 'fetchPurchaseDetails').mockImplementation(logOutAndFail);
      return fetchPurchaseHistoryChainActionCreator(createReduxStore().dispatch, samsEmail, '', { currentPage: 0 });
    },
  ],
])('in %s the next person does not see the previous member’s orders', async (_where, fetchOrders) => {
  setCurrentMember(samsEmail);
  await expect(fetchOrders()).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(getState().orderHistory.data).toEqual({});
});

test.each([
  [true, ['Processing: processingGroup', 'Canceled: cancelledGroup']],
  [false, ['Processing: processingGroup', 'Processing: processingGroup']],
])(
  'a cancelled order is shown as cancelled at once, even if the shop’s lists are out of date (cancelled by the shop: %s)',
  async (canceled, expected) => {
    const { order } = vellsDataSource;
    jest.spyOn(order, 'cancelOrder').mockResolvedValue({ canceled });
    const { dispatch } = createReduxStore();
    const orders = [1, 2].map(
      (number) => ({ orderId: String(number), guid: `g${number}`, channel: 'Online' }) as OrderListEntry,
    );
    const processingGroup = { processingGroupData: [] };
    const createDetails = (code: string) =>
      ({ code, orderStatus: 'Processing', processingGroup }) as unknown as OrderDetails;
    jest.spyOn(order, 'fetchOrderHistory').mockResolvedValue({ orders } as OrderList);
    jest.spyOn(order, 'fetchOrderDetails').mockImplementation(async ({ orderNumber }) => createDetails(orderNumber));
    const states = () =>
      getState().orderHistory.data.orderDetails?.map(
        (details) => `${details.orderStatus}: ${Object.keys(details).filter((name) => name.endsWith('Group'))}`,
      );
    await fetchOrderHistoryChainActionCreator(dispatch, samsEmail);
    await cancelOrderChainActionCreator(dispatch, { orderId: 'g2', cancelReason: 'Changed My Mind' });
    expect(states()).toEqual(expected);
    await fetchOrderHistoryChainActionCreator(dispatch, samsEmail);
    expect(states()).toEqual(expected);
  },
);
