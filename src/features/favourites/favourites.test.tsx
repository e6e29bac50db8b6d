import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen } from '@/app/testing';
import { VellsException } from '@/core/errors';
import { navigation } from '@/platform/navigation';
import { ApiRequestStatus, chainActionCreators } from '@/store';

test('an empty list stays visible while the favourites are reloaded', async () => {
  let isSlow = false;
  const fetchFavorites = () => (isSlow ? new Promise(() => {}) : { entries: [] });
  const { dispatch } = await renderScreen('FavoritesScreen', {}, { replies: { favorites: { fetchFavorites } } });
  expect(await screen.findByText('NOTHING SAVED YET')).toBeTruthy();
  isSlow = true;
  await act(async () => void chainActionCreators().favorites.fetchFavorites(dispatch));
  expect(screen.getByText('NOTHING SAVED YET')).toBeTruthy();
});

test.each([
  ['Success', 0],
  ['Error', 1],
] as const)(
  'if the last request for the favourites ended with %s, the tab requests them %i times',
  async (end, times) => {
    const fetchFavorites = jest.fn(() => ({ entries: [] }));
    await renderScreen('FavoritesScreen', {}, {
      state: { favorites: { data: { entries: [] }, requests: { fetchFavorites: { status: ApiRequestStatus[end] } } } },
      replies: { favorites: { fetchFavorites } },
    } as never);
    expect(await screen.findByText('NOTHING SAVED YET')).toBeTruthy();
    expect(fetchFavorites).toHaveBeenCalledTimes(times);
  },
);

test.each(['100000001', '1000000010050'])(
  'the e-gift card %s opens the screen that asks for its recipient',
  async (code) => {
    const showModal = jest.spyOn(navigation, 'showModal');
    const addCartItem = jest.fn(async () => ({ quantityAdded: 1 }));
    const stock = { stockLevel: 5, stockLevelStatus: 'inStock' };
    const product = { code, name: 'E-Gift Card', giftCardType: 'ELECTRONIC_GIFTCARD', stock };
    await renderScreen(
      'FavoritesScreen',
      {},
      { replies: { favorites: { fetchFavorites: { entries: [{ product }] } }, cart: { addCartItem } } as never },
    );
    await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
    await waitFor(() => expect(getOpenedScreens(showModal)).toMatchObject([{ name: 'EGiftCardScreen' }]));
    expect(addCartItem).not.toHaveBeenCalled();
    showModal.mockRestore();
  },
);

test('if a favourite cannot be added to the bag, the shopper sees an error', async () => {
  const stock = { stockLevel: 5, stockLevelStatus: 'inStock' };
  const entries = [{ product: { code: '1000000010050', name: 'Shirt', stock } }];
  const addCartItem = () => Promise.reject(new VellsException({ errorType: 'NetworkError' }));
  await renderScreen('FavoritesScreen', {}, {
    replies: { favorites: { fetchFavorites: { entries } }, cart: { addCartItem } },
  } as never);
  await fireEvent.press(await screen.findByRole('button', { name: 'add to bag' }));
  expect(await screen.findByTestId('NetworkErrorPopup.NetworkErrorButton.ID')).toBeOnTheScreen();
});
