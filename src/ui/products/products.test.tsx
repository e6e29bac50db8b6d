import { act, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { Text } from '@/platform/ui';
import { createReduxStore } from '@/store';
import { isGoldLoopProduct, isMemberExclusive, ProductImage, patchToMobileImages, TwoColumnsGrid } from '.';
import { getRecommendedPrices } from './CarouselComponent';
import { getPrices } from './ProductPrice';

const renderWithStore = (element: ReactElement) => render(<Provider store={createReduxStore()}>{element}</Provider>);

const regularPrice = { regularPriceFormattedValue: '$59.50' };
const softPrice = { softPriceFormattedValue: '$39.99' };
const hardPrice = { hardPriceFormattedValue: '$29.99' };

test.each([
  [regularPrice, ['$59.50']],
  [{ ...regularPrice, ...softPrice }, ['$39.99', '$59.50']],
  [{ ...regularPrice, ...hardPrice }, ['$29.99', '$59.50']],
  [{ ...regularPrice, ...softPrice, ...hardPrice }, ['$29.99', '$39.99', '$59.50']],
  [{ ...softPrice, regularPriceFormattedValue: '' }, []],
])('the current price comes first: %j', (price, expected) => expect(getPrices(price)).toEqual(expected));

test('prices of recommended products are read from the fields of the recommendation service or of the shop', () => {
  expect(getRecommendedPrices({ regular_price: 98, soft_mark_price: 68.6, hard_mark_price: null }, true)).toEqual([
    68.6, 98,
  ]);
  expect(getRecommendedPrices({ data: { price: { regularPrice: 98, hardPrice: 0 } } }, false)).toEqual([98]);
});

test('only members see the programme’s badge, but everybody sees the label "member exclusive"', () => {
  const [forApp, forMembers] = [{ channels: ['APP_EXCLUSIVE'] }, { channels: ['MEMBER_EXCLUSIVE'] }];
  expect([isGoldLoopProduct(forApp, true), isGoldLoopProduct(forApp), isGoldLoopProduct(forMembers, true)]).toEqual([
    true,
    false,
    false,
  ]);
  expect([isMemberExclusive(forMembers), isMemberExclusive(forApp), isMemberExclusive({})]).toEqual([
    true,
    false,
    false,
  ]);
});

test('the address of a picture is changed to another size', () => {
  const [first] = patchToMobileImages({ images: [{ url: 'https://x/1.jpg?$quick$&a=1' }] });
  expect(first).toEqual({ format: 'Grid_Mobile', imageType: 'PRIMARY', url: 'https://x/1.jpg?$grid_mobile_full$&a=1' });
  expect(patchToMobileImages({ images: [{}] })[0]?.url).toBe('');
});

const renderedTiles: string[] = [];
function Tile({ name }: { name: string }) {
  'use no memo';
  renderedTiles.push(name);
  return <Text>{name}</Text>;
}

test('a grid that grows draws only its new rows', async () => {
  // Without fake timers, the timers of the list would keep running after the test.
  jest.useFakeTimers();
  const renderItem = (name: string) => <Tile name={name} />;
  const view = await render(<TwoColumnsGrid data={['a', 'b', 'c']} renderItem={renderItem} />);
  expect(renderedTiles.splice(0)).toEqual(['a', 'b', 'c']);
  await view.rerender(<TwoColumnsGrid data={['a', 'b', 'c', 'd', 'e']} renderItem={renderItem} />);
  expect(renderedTiles).not.toContain('a');
  expect(renderedTiles).toEqual(expect.arrayContaining(['d', 'e']));
  jest.useRealTimers();
});

test('the heart shows a spinner until the favourite is saved or saving has failed, and ignores further presses until then', async () => {
  let finish = () => {};
  const press = jest.fn(() => new Promise<void>((_, reject) => (finish = () => reject(new Error()))));
  const product = { code: '1', name: 'Jeans' };
  await renderWithStore(<ProductImage product={product} showFavorited onFavoritesPress={press} />);
  const heart = screen.getByRole('button', { name: 'Add to favorites, Jeans' });
  await userEvent.setup().press(heart);
  expect(screen.getByTestId('fav_loading')).toBeTruthy();
  await userEvent.setup().press(heart);
  expect(press).toHaveBeenCalledTimes(1);
  await act(async () => finish());
  expect(screen.queryByTestId('fav_loading')).toBeNull();
});
