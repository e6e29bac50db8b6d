import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { actionCreators, vkeFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vkeAddressEdition } from './vke';

const { dispatch, getState } = withStore('vke_local');

const addressInLeeds = { town: 'Leeds', postalCode: 'LS1 4AP', country: { isocode: 'GB' }, region: undefined };

test('an address is saved, even if the bag that it was meant for was ordered on another phone', async () => {
  await vellsDataSource.auth.login(member);
  await vkeFlows.cart.fetchCart(dispatch);
  actionCreators.cart.forceUpdate(dispatch, { guid: '5f0c9f6e-0000-4000-8000-000000000000' });
  const address = {
    ...home,
    ...addressInLeeds,
    line1: '12 Hill Road',
    visibleInAddressBook: true,
    defaultAddress: true,
  };
  await vkeAddressEdition.add(dispatch, address, false);
  expect(getState().addresses.data.addresses).toContainEqual(expect.objectContaining({ line1: '12 Hill Road' }));
});

test.each([
  ['keeps its address if another one is added that is not the default', true, false, '7 Quay Street'],
  ['changes from the old default address to the new one', true, true, '8 Moor Lane'],
  ['keeps an address for one order if the member adds a new default address', false, true, '7 Quay Street'],
])('after the member has added an address, a bag %s', async (_what, isSentHome, defaultAddress, line1) => {
  await vellsDataSource.auth.login(member);
  await vkeFlows.cart.fetchCart(dispatch);
  const addressBookFlags = { visibleInAddressBook: isSentHome, defaultAddress: isSentHome };
  await vkeFlows.cart.addAndSetShippingAddress(dispatch, {
    ...home,
    ...addressInLeeds,
    line1: '7 Quay Street',
    ...addressBookFlags,
  });
  await vkeFlows.addresses.fetchSavedAddresses(dispatch);
  const entered = { ...home, ...addressInLeeds, line1: '8 Moor Lane', visibleInAddressBook: true, defaultAddress };
  await vkeAddressEdition.add(dispatch, entered, false);
  expect(getState().addresses.data.addresses).toContainEqual(expect.objectContaining({ line1: '8 Moor Lane' }));
  expect((await vkeFlows.cart.fetchCart(dispatch)).deliveryAddress).toMatchObject({ line1 });
});
