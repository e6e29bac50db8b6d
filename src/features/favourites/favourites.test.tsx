import { act, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { chainActionCreators } from '@/store';

test('a list without favourites says so while it is read again', async () => {
  let isSlow = false;
  const fetchFavorites = () => (isSlow ? new Promise(() => {}) : { entries: [] });
  const { dispatch } = await renderScreen('FavoritesScreen', {}, { replies: { favorites: { fetchFavorites } } });
  expect(await screen.findByText('NOTHING SAVED YET')).toBeTruthy();
  isSlow = true;
  await act(async () => void chainActionCreators().favorites.fetchFavorites(dispatch));
  expect(screen.getByText('NOTHING SAVED YET')).toBeTruthy();
});
