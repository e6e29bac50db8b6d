import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { actionCreators, vkeFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vke } from './vke';

const { dispatch, getState } = withStore('vke_local');

const leeds = { town: 'Leeds', postalCode: 'LS1 4AP', country: { isocode: 'GB' }, region: undefined };

test('an address is saved, though the bag that it was for has been ordered on another phone', async () => {
  await vellsDataSource.auth.login(member);
  await vkeFlows.cart.fetchCart(dispatch);
  actionCreators.cart.forceUpdate(dispatch, { guid: '5f0c9f6e-0000-4000-8000-000000000000' });
  const address = { ...home, ...leeds, line1: '12 Hill Road', visibleInAddressBook: true, defaultAddress: true };
  await vke.add(dispatch, address, false);
  expect(getState().addresses.data.addresses).toContainEqual(expect.objectContaining({ line1: '12 Hill Road' }));
});

test.each([
  ['stays where it is sent when an address is kept for later', true, false, '7 Quay Street'],
  ['goes where its owner lives from now on', true, true, '8 Moor Lane'],
  ['that goes to a place of its own stays so when its owner moves', false, true, '7 Quay Street'],
])('a bag %s', async (_what, isSentHome, defaultAddress, line1) => {
  await vellsDataSource.auth.login(member);
  await vkeFlows.cart.fetchCart(dispatch);
  const kept = { visibleInAddressBook: isSentHome, defaultAddress: isSentHome };
  await vkeFlows.cart.addAndSetShippingAddress(dispatch, { ...home, ...leeds, line1: '7 Quay Street', ...kept });
  await vkeFlows.addresses.fetchSavedAddresses(dispatch);
  const entered = { ...home, ...leeds, line1: '8 Moor Lane', visibleInAddressBook: true, defaultAddress };
  await vke.add(dispatch, entered, false);
  expect(getState().addresses.data.addresses).toContainEqual(expect.objectContaining({ line1: '8 Moor Lane' }));
  expect((await vkeFlows.cart.fetchCart(dispatch)).deliveryAddress).toMatchObject({ line1 });
});
