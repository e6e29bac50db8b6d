import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { chainActionCreators } from '@/store';
import { withStore } from '@/store/testing';
import { showConfirmPopup } from '@/ui/popups';
import { openTestCheckout } from '../../page/testing';
import type { CheckoutPage } from '../../page/types';
import { offerToShipToBillingAddress } from './offerToShipToBillingAddress';

jest.mock('@/ui/popups', () => ({ ...jest.requireActual('@/ui/popups'), showConfirmPopup: jest.fn() }));

const { dispatch, getState } = withStore();

test.each([
  [true, 'changes the delivery address'],
  [false, 'keeps the delivery address'],
])('when asked to ship to the billing address, the answer %s %s', async (answer) => {
  jest.mocked(showConfirmPopup).mockResolvedValue(answer);
  await vellsDataSource.auth.login(member);
  await chainActionCreators().cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const { tools, saveAddress } = await openTestCheckout(dispatch);
  const lineOf = () => getState().cart.data.deliveryAddress?.line1;
  const before = lineOf();
  let saving: Promise<unknown> | undefined;
  const page = { tools, saveAddress: (address) => (saving = saveAddress(address)) } as CheckoutPage;
  await offerToShipToBillingAddress({ ...home, line1: '7 Quay Lane' }, page);
  await saving;
  expect(before).toBeDefined();
  expect(lineOf()).toBe(answer ? '7 Quay Lane' : before);
});
