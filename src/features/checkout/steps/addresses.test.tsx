import { render, screen, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { chainActionCreators, openStore } from '@/store';
import { withStore } from '@/store/testing';
import type { PlaceAt } from '../model/place';
import type { CheckoutPage } from '../page/types';
import { CheckAddressStep, ShippingStep } from './addresses';

const { dispatch, getState } = withStore();

test('a parcel goes to the address that was entered on the way, unless the shopper chooses another', async () => {
  await vellsDataSource.auth.login(member);
  const { cart, addresses } = chainActionCreators();
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const { addresses: saved } = await addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: saved?.[0] });
  const goTo = jest.fn<void, [PlaceAt<'shipping'>]>();
  const page = { goTo } as unknown as CheckoutPage;
  const store = openStore(getState());
  const show = (step: ReactNode) => render(<Provider store={store}>{step}</Provider>);

  const check = await show(<CheckAddressStep page={page} place={{ step: 'checkAddress', entered: home }} />);
  await waitFor(() => expect(goTo).toHaveBeenCalled(), { timeout: 5000 });
  await check.unmount();
  await show(<ShippingStep page={page} place={goTo.mock.calls[0]?.[0] ?? { step: 'shipping' }} />);
  expect(await screen.findByRole('radio', { checked: true, name: new RegExp(home.line1) })).toBeVisible();
});
