import { getShopperMessage } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { requestBackInStockEmail } from './backInStock';
import { chainActionCreators } from './chains';
import { withStore } from './testing';

const { dispatch, getState, next } = withStore();
const soldOutProduct = '10037000602830';

test('without a connection, requesting a back-in-stock e-mail fails with a message about the connection, and a retry succeeds', async () => {
  await vellsDataSource.auth.login(member);
  await chainActionCreators().user.fetchUser(dispatch);
  await next({ route: '* *notify*', drop: true, times: 2 });
  const failure: unknown = await requestBackInStockEmail(dispatch, soldOutProduct).catch((error: unknown) => error);
  expect(getShopperMessage(failure)).toMatch(/connection/);
  await requestBackInStockEmail(dispatch, soldOutProduct);
  expect(getState().notify?.data.notifyList).toContain(soldOutProduct);
});
