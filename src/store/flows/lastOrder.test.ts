import { getReservedItemsFromStorage, setReservedItemsToStorage } from '@/commerce/reservations';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { chainActionCreators } from '../chains';
import { cartActionCreators } from '../slices/cart';
import { withStore } from '../testing';
import { clearOrderedBag } from './lastOrder';

const { dispatch, getState } = withStore();

test('products for pickup that were not ordered stay in the bag, even if the order ships the same product', async () => {
  await vellsDataSource.auth.login(member);
  const { cart } = chainActionCreators();
  const trousers = { variantCode: '110020002012', quantity: 1 };
  const { guid = '', entries } = await cart.addCartItem(dispatch, trousers);
  await cart.addCartItem(dispatch, { ...trousers, quantity: 2, storeId: '1101' });
  // Simulates an order for the bag as it was before the second product was added: the shop's bag is now empty.
  for (const _entry of getState().cart.data.entries ?? []) await vellsDataSource.cart.removeCartItem({ cartIndex: 0 });
  await clearOrderedBag(dispatch, { guid, bag: 'as it was' }, { code: '1', entries });
  for (let at = 0; at < 100 && !getState().cart.data.entries?.length; at++)
    await new Promise((resolve) => setTimeout(resolve, 10));
  expect(getState().cart.data.entries).toMatchObject([
    { product: { code: trousers.variantCode }, quantity: 2, deliveryPointOfService: { name: '1101' } },
  ]);
});

test('the reservation of an order is forgotten, so that the next reservation does not cancel it', async () => {
  const items = [{ id: '1', isAllocated: true }] as never;
  await setReservedItemsToStorage(items);
  cartActionCreators.setReservationDetails(dispatch, { reservationItems: items } as never);
  await clearOrderedBag(dispatch, { guid: 'an earlier bag' }, { code: '1' });
  expect(getState().cart.reservationDetails).toBeUndefined();
  expect(await getReservedItemsFromStorage()).toBeUndefined();
});
