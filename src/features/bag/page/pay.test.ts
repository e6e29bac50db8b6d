import merge from 'lodash/merge';
import { enterEnvironment } from '@/env/testing';
import { stage } from '@/platform/stage';
import { chainActionCreators, createReduxStore } from '@/store';
import { bagEdition } from '../editions';
import { type PaymentContext, pay } from './pay';

test.each([
  ['vka_local', { bopis_order_type: 'shipOnly' }],
  ['vke_local', { bopis_order_type: undefined }],
])('%s: only the Americas report pickup details with a wallet’s order', async (edition, pickup) => {
  enterEnvironment(edition);
  const entries = [{ entryNumber: 0, quantity: 1, product: { code: '1' } }];
  const { dispatch } = createReduxStore(
    merge({}, createReduxStore().getState(), { cart: { data: { guid: 'G1', entries } } }),
  );
  jest.spyOn(bagEdition(), 'preparePayment').mockResolvedValue(true);
  const order = { code: 'O1', allocatedOrderNumber: 'O1', reservationDetails: {} };
  jest.spyOn(chainActionCreators().cart, 'placeApplePayOrder').mockResolvedValue(order as never);
  await pay('apple', { dispatch, isInView: () => true } as PaymentContext);
  const [, report] = stage.calls('analytics', 'track').find(({ args }) => args[0] === 'Order Completed')?.args ?? [];
  expect({ bopis_order_type: undefined, ...(report as object) }).toMatchObject({ order_id: 'O1', ...pickup });
  stage.reset();
});
