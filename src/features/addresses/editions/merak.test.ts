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
