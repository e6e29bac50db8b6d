import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { actionCreators, vkeFlows } from '@/store';
import { withStore } from '@/store/testing';
import { vke } from './vke';

const { dispatch, getState } = withStore('vke_local');

test('an address is saved, though the bag that it was for has been ordered on another phone', async () => {
  await vellsDataSource.auth.login(member);
  await vkeFlows.cart.fetchCart(dispatch);
  actionCreators.cart.forceUpdate(dispatch, { guid: '5f0c9f6e-0000-4000-8000-000000000000' });
  const address = { ...home, line1: '12 Hill Road', town: 'Leeds', postalCode: 'LS1 4AP', country: { isocode: 'GB' } };
  await vke.add(dispatch, { ...address, region: undefined, visibleInAddressBook: true }, false);
  expect(getState().addresses.data.addresses).toContainEqual(expect.objectContaining({ line1: '12 Hill Road' }));
});
