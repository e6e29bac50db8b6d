import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { chainActionCreators } from '../chains';
import { withStore } from '../testing';
import { leaveBag } from './lastOrder';

const { dispatch, getState } = withStore();

test('what was left over while the same thing was ordered from elsewhere waits in its store again', async () => {
  await vellsDataSource.auth.login(member);
  const { cart } = chainActionCreators();
  const trousers = { variantCode: '110020002012', quantity: 1 };
  const { guid = '', entries } = await cart.addCartItem(dispatch, trousers);
  await cart.addCartItem(dispatch, { ...trousers, quantity: 2, storeId: '1101' });
  // The shop has made its order of the bag as it was before.
  for (const _entry of getState().cart.data.entries ?? []) await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  await leaveBag(dispatch, { guid, bag: 'as it was' }, { code: '1', entries });
  for (let at = 0; at < 100 && !getState().cart.data.entries?.length; at++)
    await new Promise((resolve) => setTimeout(resolve, 10));
  expect(getState().cart.data.entries).toMatchObject([
    { product: { code: trousers.variantCode }, quantity: 2, deliveryPointOfService: { name: '1101' } },
  ]);
});
