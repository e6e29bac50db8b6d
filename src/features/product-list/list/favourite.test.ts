import { vellsDataSource } from '@/data';
import { stage } from '@/platform/stage';
import { createReduxStore } from '@/store';
import { ToastNotification } from '@/ui/toast';
import type { TileProduct } from '../model/tile';
import { toggleFavourite } from './favourite';

jest.mock('@/ui/toast', () => ({ ToastNotification: jest.fn() }));

test.each<[string, () => unknown]>([
  ['fails', () => new Error('down')],
  ['never answers', () => new Promise(() => {})],
])('a favourite is saved without an error message even if the analytics service %s', async (_, answer) => {
  const addFavorite = jest.spyOn(vellsDataSource.favorites, 'addFavorite').mockResolvedValue({} as never);
  jest.spyOn(vellsDataSource.favorites, 'fetchFavorites').mockResolvedValue({} as never);
  stage.scriptAnswer('analytics', 'track', answer);
  await toggleFavourite(createReduxStore().dispatch, { product: { code: '1' } as TileProduct, isFavorited: false });
  await new Promise((resolve) => setTimeout(resolve));
  expect(addFavorite).toHaveBeenCalled();
  expect(ToastNotification).not.toHaveBeenCalled();
  stage.reset();
});
