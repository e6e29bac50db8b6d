import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useImperativeHandle, useLayoutEffect } from 'react';
import { backKey } from '@/platform/events';
import { NavigationHost, navigation, type ScreenProps } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { View } from '@/platform/ui';
import * as platform from '@/platform/video';
import { ExtendedFlatList, Video } from '.';
import { findActiveVideo } from './ExtendedFlatList';
import { FullScreenVideoPlayerScreen } from './FullScreenVideoPlayerScreen';
import { getVisibleFraction } from './visibleFraction';

const view = { y: 100, height: 100 };

test.each([
  ['wholly seen', { y: 120, height: 50 }, 1],
  ['above', { y: 0, height: 100 }, 0],
  ['cut at the top', { y: 60, height: 100 }, 0.6],
  ['cut at the bottom', { y: 150, height: 100 }, 0.5],
  ['higher than the view', { y: 50, height: 400 }, 1],
  ['empty', { y: 150, height: 0 }, 0],
])('returns the visible fraction of an element that is %s', (_what, part, fraction) => {
  expect(getVisibleFraction(part, view)).toBeCloseTo(fraction);
});

test.each([
  [[2, 3], undefined, 2],
  [[2, 3], 3, 3],
  [[4], 3, 4],
  [[], 3, undefined],
])('with %j visible and %s playing, the next video is %s', (viewable, active, next) => {
  expect(findActiveVideo(viewable, active)).toBe(next);
});

const videos = ['a', 'b'].map((id) => ({ id, format: 'Video' }));

const VideoFeed = ({ componentId }: ScreenProps) => (
  <ExtendedFlatList
    testID="list"
    componentId={componentId}
    data={videos}
    keyExtractor={({ id }) => id}
    renderItem={({ item: { id }, index }) => (
      <Video componentId={componentId} videoIndex={index} testID={id} source={{ uri: id }} paused={false} />
    )}
  />
);

test('one video plays at a time, and none behind another screen', async () => {
  const playing = new Set<string>();
  jest.spyOn(platform, 'Video').mockImplementation(({ paused, testID = '' }: platform.VideoProps) => {
    if (paused) playing.delete(testID);
    else playing.add(testID);
    return <View />;
  });
  navigation.register('Feed', () => ({ component: VideoFeed }));
  await render(<NavigationHost />);
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'Feed' } }] } }));
  expect([...playing]).toEqual([]);

  const viewableItems = videos.map((item, index) => ({ item, index, key: item.id, isViewable: true }));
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

const VideoPage = ({ componentId }: ScreenProps) => (
  <ExtendedFlatList
    testID="list"
    componentId={componentId}
    data={videos.slice(0, 1)}
    renderItem={() => (
      <Video componentId={componentId} source={{ uri: 'a' }} resizeMode="cover" paused={false} controls />
    )}
  />
);

test('a video opens in the full screen and returns to the position where it stopped', async () => {
  const shownProps = new Map<string, platform.VideoProps>();
  const seek = jest.fn();
  jest.spyOn(platform, 'Video').mockImplementation(({ ref, ...props }: platform.VideoProps) => {
    const isFull = props.resizeMode !== 'cover';
    useImperativeHandle(ref, () => ({ seek: (seconds) => seek(isFull ? 'full' : 'inline', seconds) }));
    useLayoutEffect(() => {
      shownProps.set(isFull ? 'full' : 'inline', props);
    });
    return <View />;
  });
  navigation.register('Page', () => ({ component: VideoPage }));
  navigation.register('FullScreenVideoPlayerScreen', () => ({ component: FullScreenVideoPlayerScreen }));
  await render(<NavigationHost />);
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'Page' } }] } }));
  const viewableItems = [{ item: videos[0], index: 0, key: 'a', isViewable: true }];
  await act(async () => screen.getByTestId('list').props.onViewableItemsChanged({ viewableItems, changed: [] }));
  await act(async () => shownProps.get('inline')?.onProgress?.({ currentTime: 7, playableDuration: 30 }));
  expect(shownProps.get('inline')?.paused).toBe(false);

  await fireEvent.press(screen.getByRole('button', { name: 'Full screen' }));
  await act(async () => shownProps.get('full')?.onLoad?.({ duration: 30 }));
  expect(seek.mock.calls).toEqual([['full', 7]]);
  expect([shownProps.get('inline')?.paused, shownProps.get('full')?.paused]).toEqual([true, false]);

  await act(async () => shownProps.get('full')?.onProgress?.({ currentTime: 12, playableDuration: 30 }));
  await fireEvent.press(screen.getByRole('button', { name: 'volume on' }));
  await act(async () => void backKey.press());
  expect(navigation.tree().modals).toEqual([]);
  expect(seek).toHaveBeenLastCalledWith('inline', 12);
  expect(shownProps.get('inline')).toMatchObject({ paused: true, muted: false });
});

test('the buttons of a video disappear after a while, but stay for screen reader users', async () => {
  jest.useFakeTimers();
  jest.spyOn(platform, 'Video').mockImplementation(() => <View />);
  const film = <Video componentId="film" source={{ uri: 'a' }} controls isFullScreenVideo />;
  const close = () => screen.queryByRole('button', { name: 'Close current screen' });
  const buttonsAfterAWhile = async () => {
    const { unmount } = await render(film);
    await act(() => jest.advanceTimersByTimeAsync(5000));
    const isThere = Boolean(close());
    await unmount();
    return isThere;
  };
  expect(await buttonsAfterAWhile()).toBe(false);
  stage.scriptNextAnswer('device', 'isScreenReaderOn', true);
  expect(await buttonsAfterAWhile()).toBe(true);
  jest.useRealTimers();
});
