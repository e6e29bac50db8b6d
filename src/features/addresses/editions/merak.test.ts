import { merakDataSource } from '@/data';
import { merakFlows } from '@/store';
import { withStore } from '@/store/testing';
import { chosenOf } from '../model/saved';
import { merak } from './merak';

const { dispatch, getState } = withStore('merak_local');

test('a new address of the checkout stands chosen, whatever the shop makes of its state', async () => {
  await merakDataSource.auth.login({ username: 'asha@example.com', password: 'Cotton-2026' });
  const { address } = await merak.add(
    dispatch,
    {
      firstName: 'Asha',
      lastName: 'Rao',
      line1: '7 Janpath',
      town: 'New Delhi',
      postalCode: '110001',
      phone: '9876543210',
      addressName: 'Office',
      country: { isocode: 'IN' },
      region: { isocode: 'IN-DL', name: 'Delhi' },
    },
    true,
  );
  await merakFlows.user.fetchUser(dispatch);
  const saved = getState().user.data.addresses ?? [];
  expect(saved.length).toBeGreaterThan(1);
  expect(chosenOf(saved, address)).toMatchObject({ line1: '7 Janpath' });
  // Also where the answer was lost, and with it the id.
  expect(chosenOf(saved, { ...address, id: undefined })).toMatchObject({ line1: '7 Janpath' });
});

test('a parcel goes to no address that was removed', async () => {
  await merakDataSource.auth.login({ username: 'asha@example.com', password: 'Cotton-2026' });
  const { addresses: [home] = [] } = await merakFlows.user.fetchUser(dispatch);
  if (!home) throw new Error('The member has an address');
  await merakFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await merakFlows.cart.setBillingAddress(dispatch, home);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: home.line1 });
  await merak.remove(dispatch, home, true);
  expect(getState().cart.data).toMatchObject({ entries: [{ quantity: 1 }] });
  expect(getState().cart.data.deliveryAddress).toBeUndefined();
});
