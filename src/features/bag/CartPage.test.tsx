import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { runtime } from '@/core/runtime';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import type { CartEntry } from '@/records/cart';
import { getState } from '@/store';
import type { Confirmation } from '@/store/confirmation';
import { type Dismiss, registerPopups } from '@/ui/popups';

const money = (value: number) => ({ value, currencyIso: 'USD', formattedValue: `$${value}` });
const entry = (entryNumber: number, code: string, quantity = 1) =>
  ({
    entryNumber,
    quantity,
    fulfilled: true,
    freeGift: false,
    totalPrice: money(10),
    product: {
      code,
      name: `Shirt ${code}`,
      maxOrderQuantity: 6,
      price: money(10),
      stock: { stockLevel: 9, stockLevelStatus: 'inStock' },
      images: [],
    },
  }) as unknown as CartEntry;
const cartOf = (...entries: CartEntry[]) => ({ guid: 'G1', entries, totalUnitCount: entries.length });

/** The checkout is somebody else's work: here it only hands over how it ended. */
let finish: Dismiss<Confirmation>;
registerPopups({
  CheckoutPopupContainer: () => (props) => {
    finish = props.dismiss;
    return null;
  },
});

const fetchCart = jest.fn(async () => cartOf(entry(0, '1')) as object);
const open = (cart: object = {}, state: object = {}) =>
  renderScreen(
    'CartScreen',
    { navTransitionType: 'showModal' },
    {
      replies: {
        cart: { fetchCart, fetchDeliveryModes: { deliveryModes: [] }, removeCartItem: undefined, ...cart },
        promoCarousel: { promoCarousel: { promotions: [] } },
        user: { fetchSavedAddresses: { addresses: [] } },
      } as never,
      state,
    },
  );

beforeEach(async () => {
  fetchCart.mockClear();
  await VellsClient.getInstance().setHybrisAuthInfo({ accessToken: 'T', guestMode: false });
});
afterEach(() => VellsClient.getInstance().removeHybrisAuthInfo());

test('an order that exists is confirmed, even when the bag cannot close before it', async () => {
  await open();
  await screen.findByText('Shirt 1');
  const button = screen.getByTestId('Cart.OrderCheckOut.ID');
  await waitFor(() => expect(button).not.toBeBusy());
  await fireEvent.press(button);
  await waitFor(() => expect(finish).toBeDefined());
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  // The bag lies over nothing here, so that it can't be closed.
  await expect(navigation.dismissModal('')).rejects.toBeDefined();
  await act(async () => finish({ completed: true, value: { order: { code: 'O1' } } as Confirmation }));
  await waitFor(() => expect(showModal).toHaveBeenCalled());
  expect(JSON.stringify(showModal.mock.calls)).toMatch(/OrderConfirmationDetailsScreen.*O1/);
  showModal.mockRestore();
});

test('a bag that could not be read offers to try again, and is not called empty', async () => {
  fetchCart.mockRejectedValueOnce(new Error('offline'));
  await open();
  await fireEvent.press(await screen.findByLabelText('try again'));
  await screen.findByText('Shirt 1');
  expect(screen.queryByText('YOUR BAG IS EMPTY')).toBeNull();
});

test('the bag is read anew when the app comes back, but not after a dialog of the phone', async () => {
  await open();
  await screen.findByText('Shirt 1');
  await waitFor(() => expect(screen.getByTestId('Cart.OrderCheckOut.ID')).not.toBeBusy());
  const turn = (...states: string[]) =>
    act(async () => {
      for (const status of states) stage.emit('device', 'appState', status);
    });
  const readings = fetchCart.mock.calls.length;
  await turn('inactive', 'active');
  expect(fetchCart).toHaveBeenCalledTimes(readings);
  fetchCart.mockResolvedValueOnce(cartOf(entry(0, '2')));
  await turn('inactive', 'background', 'active');
  await screen.findByText('Shirt 2');
});

test('the last thing that becomes a favourite leads to the favourites', async () => {
  const features = [{ feature: 'Favorites', enabled: true }];
  await open({}, { baseStore: { data: { features } }, favorites: { data: { productCodes: { 1: '1' } } } });
  await screen.findByText('Shirt 1');
  fetchCart.mockResolvedValue(cartOf());
  await fireEvent.press(screen.getByText('Move to Favorites'));
  await waitFor(() => expect(runtime.setActiveTab).toHaveBeenCalledWith('FAVORITES', 'FavoritesScreen'));
  expect(getState().cart.data.entries).toEqual([]);
  fetchCart.mockImplementation(async () => cartOf(entry(0, '1')));
});
