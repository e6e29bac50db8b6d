import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { stage } from '@/platform/stage';
import { chainActionCreators } from '../chains';
import { ApiRequestStatus } from '../scheme/record';
import { requestResult } from '../selectors';
import { withStore } from '../testing';

const { dispatch, getState, next } = withStore();
const flows = chainActionCreators();

test('the base store is loaded before its feature flags are used', () => {
  expect(getState().baseStore.data.country?.isocode).toBe('US');
  expect(stage.calls('afterpay', 'setConfiguration').map(({ args }) => args)).toEqual([
    [{ minimumAmount: expect.any(String), maximumAmount: expect.any(String), currencyCode: 'USD' }],
  ]);
});

test('an unreadable marketing profile counts as empty', async () => {
  await next({ route: 'GET *', status: 500 });
  await expect(flows.user.fetchBrazeProfile(dispatch, 'a1')).resolves.toEqual({});
  expect(requestResult(getState(), 'user', 'fetchBrazeProfile')).toMatchObject({ status: ApiRequestStatus.Error });
});

test("after a sign-in, the member's cart contains the product from the guest's cart", async () => {
  const { auth, cart } = vellsDataSource;
  await cart.addCartItem({ variantCode: '10037000602830', quantity: 1 });
  expect(getState().cart.data.guid).toBe((await cart.fetchCart())?.guid);
  await auth.login(member);
  const merged = await cart.fetchCart();
  expect(merged?.entries).toEqual([expect.objectContaining({ quantity: 1 })]);
  expect(requestResult(getState(), 'cart', 'mergeCart')).toMatchObject({ status: ApiRequestStatus.Success });
});

test('the base store of another country keeps no settings of the last one', async () => {
  await next({ route: 'GET *basestores/*', body: { brand: 'vell' } });
  await flows.baseStore.fetchBaseStore(dispatch, 'CA');
  expect(getState().baseStore.data).toEqual({ brand: 'vell', features: [] });
});
