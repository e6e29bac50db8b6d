import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vka } from './vka';

const { dispatch, getState } = withStore();

test('a parcel goes to no address that was removed, and still to any other', async () => {
  await vellsDataSource.auth.login(member);
  const { addresses: [first, second] = [] } = await vkaFlows.addresses.fetchSavedAddresses(dispatch);
  if (!first || !second) throw new Error('The member has two addresses');
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await vkaFlows.cart.setShippingAddress(dispatch, { address: first });
  await vka.remove(dispatch, second, true);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: first.line1 });
  await vka.remove(dispatch, first, true);
  expect(getState().cart.data).toMatchObject({ entries: [{ quantity: 1 }] });
  expect(getState().cart.data.deliveryAddress).toBeUndefined();
});
