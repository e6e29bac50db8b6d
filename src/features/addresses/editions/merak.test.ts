import { findRegion } from '@/commerce/regions';
import { merakDataSource } from '@/data';
import { actionCreators, merakFlows } from '@/store';
import { withStore } from '@/store/testing';
import { showErrorPopup } from '@/ui/popups';
import { isBagChanging } from '../model/isBagChanging';
import { findSelectedAddress } from '../model/savedAddresses';
import { merakAddressEdition } from './merak';

jest.mock('@/ui/popups', () => ({
  ...jest.requireActual('@/ui/popups'),
  showErrorPopup: jest.fn(async () => {}),
}));

const { dispatch, getState, next, reset } = withStore('merak_local');
beforeEach(async () => {
  await reset();
  actionCreators.cart.init(dispatch);
});

test('a new address in the checkout is selected, even if the shop writes its state differently', async () => {
  await merakDataSource.auth.login({ username: 'asha@example.com', password: 'Cotton-2026' });
  const { address } = await merakAddressEdition.add(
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
      region: findRegion('IN', 'DL'),
    },
    true,
  );
  await merakFlows.user.fetchUser(dispatch);
  const saved = getState().user.data.addresses ?? [];
  expect(saved.length).toBeGreaterThan(1);
  expect(findSelectedAddress(saved, address)).toMatchObject({ line1: '7 Janpath' });
  // Without an id, the address is found by its contents.
  expect(findSelectedAddress(saved, { ...address, id: undefined })).toMatchObject({ line1: '7 Janpath' });
});

/** Logs a member in, and fills a bag that is delivered to the member's home address. */
async function fillBagForHome() {
  await merakDataSource.auth.login({ username: 'asha@example.com', password: 'Cotton-2026' });
  const { addresses: [home] = [] } = await merakFlows.user.fetchUser(dispatch);
  if (!home) throw new Error('The member has an address');
  await merakFlows.cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  await merakFlows.cart.setBillingAddress(dispatch, home);
  return home;
}

test('correcting an address shows an error if the bag keeps the old one', async () => {
  const home = await fillBagForHome();
  await next({ route: 'POST */addresses/delivery', status: 503, times: 9 });
  await merakAddressEdition.change(dispatch, { ...home, line1: '3 Lotus Lane' }, false);
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: home.line1 });
  expect(showErrorPopup).toHaveBeenCalledTimes(1);
});

test('correcting the home address does not change a bag that is delivered to another address', async () => {
  const home = await fillBagForHome();
  await merakFlows.cart.setBillingAddress(dispatch, { ...home, addressName: 'Parents', line1: '7 Temple Street' });
  await merakAddressEdition.change(dispatch, { ...home, line1: '3 Lotus Lane' }, false);
  expect((await merakFlows.cart.fetchCart(dispatch)).deliveryAddress).toMatchObject({ line1: '7 Temple Street' });
});

test('correcting an address shows no error if the bag was already ordered on another phone', async () => {
  jest.mocked(showErrorPopup).mockClear();
  const home = await fillBagForHome();
  actionCreators.cart.forceUpdate(dispatch, { guid: '5f0c9f6e-0000-4000-8000-000000000000' });
  await merakAddressEdition.change(dispatch, { ...home, line1: '3 Lotus Lane' }, false);
  expect(showErrorPopup).not.toHaveBeenCalled();
});

test.each(['change', 'remove'] as const)(
  'after "%s" of a saved address, the shopper cannot order until the address of the bag is updated, too',
  async (action) => {
    const home = await fillBagForHome();
    await next({ route: '* */addresses/*', delay: 200, times: 2 });
    const corrected = { ...home, line1: '3 Lotus Lane' };
    let isUnderWay = true;
    const under = merakAddressEdition[action](dispatch, action === 'change' ? corrected : home, false).finally(() => {
      isUnderWay = false;
    });
    while (isUnderWay) {
      expect(isBagChanging(getState())).toBe(true);
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    await under;
    // If the old address stayed in the Redux store, the app would save it in the bag again.
    if (action === 'change') expect(getState().user.data.addresses).toMatchObject([corrected]);
    expect(getState().cart.data.deliveryAddress?.line1).toBe(action === 'change' ? corrected.line1 : undefined);
    expect(isBagChanging(getState())).toBe(false);
  },
);

test('a removed address is removed from the bag, too', async () => {
  const home = await fillBagForHome();
  expect(getState().cart.data.deliveryAddress).toMatchObject({ line1: home.line1 });
  await merakAddressEdition.remove(dispatch, home);
  expect(getState().cart.data).toMatchObject({ entries: [{ quantity: 1 }] });
  expect(getState().cart.data.deliveryAddress).toBeUndefined();
});
