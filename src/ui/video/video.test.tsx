import { act, render, screen } from '@testing-library/react-native';
import { NavigationHost, navigation, type ScreenProps } from '@/platform/navigation';
import { View } from '@/platform/ui';
import * as platform from '@/platform/video';
import { ExtendedFlatList, Video } from '.';
import { nextActive } from './ExtendedFlatList';
import { visibleFraction } from './visibleFraction';

const view = { y: 100, height: 100 };

test.each([
  ['wholly seen', { y: 120, height: 50 }, 1],
  ['above', { y: 0, height: 100 }, 0],
  ['cut at the top', { y: 60, height: 100 }, 0.6],
  ['cut at the bottom', { y: 150, height: 100 }, 0.5],
  ['higher than the view', { y: 50, height: 400 }, 1],
  ['empty', { y: 150, height: 0 }, 0],
])('a part that is %s', (_what, part, fraction) => {
  expect(visibleFraction(part, view)).toBeCloseTo(fraction);
});

test.each([
  [[2, 3], undefined, 2],
  [[2, 3], 3, 3],
  [[4], 3, 4],
  [[], 3, undefined],
])('of %j after %s plays %s', (viewable, active, next) => {
  expect(nextActive(viewable, active)).toBe(next);
});

const films = ['a', 'b'].map((id) => ({ id, format: 'Video' }));

const Feed = ({ componentId }: ScreenProps) => (
  <ExtendedFlatList
    testID="list"
    componentId={componentId}
    data={films}
    keyExtractor={({ id }) => id}
    renderItem={({ item: { id }, index }) => (
      <Video componentId={componentId} videoIndex={index} testID={id} source={{ uri: id }} paused={false} />
    )}
  />
);

test('one film plays at a time, and none behind another screen', async () => {
  const playing = new Set<string>();
  jest.spyOn(platform, 'Video').mockImplementation(({ paused, testID = '' }: platform.VideoProps) => {
    if (paused) playing.delete(testID);
    else playing.add(testID);
    return <View />;
  });
  navigation.register('Feed', () => ({ component: Feed }));
  await render(<NavigationHost />);
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'Feed' } }] } }));
  expect([...playing]).toEqual([]);

  const viewableItems = films.map((item, index) => ({ item, index, key: item.id, isViewable: true }));
  await act(async () => screen.getByTestId('list').props.onViewableItemsChanged({ viewableItems, changed: [] }));
  expect([...playing]).toEqual(['a']);

  let cover = '';
  await act(async () => {
    cover = await navigation.showModal({ component: { name: 'Feed' } });
  });
  expect([...playing]).toEqual([]);
  await act(async () => {
    await navigation.dismissModal(cover);
  });
  expect([...playing]).toEqual(['a']);
});
