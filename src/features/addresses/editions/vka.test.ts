import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { actionCreators, vkaFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vkaAddressEdition } from './vka';

const { dispatch, getState, next, reset } = withStore();

beforeEach(async () => {
  await reset();
  actionCreators.cart.init(dispatch);
  await vellsDataSource.auth.login(member);
});

test('removing an address also removes it from the bag, but only if the bag uses it', async () => {
  const { addresses: [first, second] = [] } = await vkaFlows.addresses.fetchSavedAddresses(dispatch);
  if (!first || !second) throw new Error('The member has two addresses');
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  // Changes the bag on the server only, as another phone would.
  await vellsDataSource.cart.setShippingAddress({ addressId: first.id });
  await vkaAddressEdition.remove(dispatch, second);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: first.line1 });
  await vkaAddressEdition.remove(dispatch, first);
  expect(getState().cart.data).toMatchObject({ entries: [{ quantity: 1 }] });
  expect(getState().cart.data.deliveryAddress).toBeUndefined();
});

test('removing an address succeeds even if the bag cannot be loaded', async () => {
  const { addresses: [first] = [] } = await vkaFlows.addresses.fetchSavedAddresses(dispatch);
  if (!first) throw new Error('The member has an address');
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await vkaFlows.cart.setShippingAddress(dispatch, { address: first });
  await next({ route: 'GET */carts/*', status: 503, times: 9 });
  await expect(vkaAddressEdition.remove(dispatch, first)).resolves.toBeUndefined();
});

test('removing one of two identical addresses does not change the bag', async () => {
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  for (const _time of [1, 2]) await vellsDataSource.user.addSavedAddress({ ...home, line1: '12 Hill Road' });
  const { addresses = [] } = await vkaFlows.addresses.fetchSavedAddresses(dispatch);
  const [original, twin] = addresses.filter(({ line1 }) => line1 === '12 Hill Road');
  if (!original || !twin) throw new Error('There are two');
  await vkaFlows.cart.setShippingAddress(dispatch, { address: original });
  await vkaAddressEdition.remove(dispatch, twin);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: '12 Hill Road' });
});

test('correcting an address also corrects it in the bag, but only if the bag uses it', async () => {
  await vkaFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  // Changes the bag on the server only, as another phone would.
  await vellsDataSource.cart.addAndSetShippingAddress({ ...home, line1: '12 Hill Road', visibleInAddressBook: true });
  const { addresses = [] } = await vkaFlows.addresses.fetchSavedAddresses(dispatch);
  const mistyped = addresses.find(({ line1 }) => line1 === '12 Hill Road');
  const other = addresses.find(({ id }) => id !== mistyped?.id);
  if (!mistyped || !other) throw new Error('The member has both');
  await vkaAddressEdition.change(dispatch, { ...other, line1: '3 Elsewhere' }, false);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: '12 Hill Road' });
  await vkaAddressEdition.change(dispatch, { ...mistyped, line1: '21 Hill Road' }, false);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: '21 Hill Road' });
});
