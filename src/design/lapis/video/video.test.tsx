import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactElement, useImperativeHandle } from 'react';
import { Text, View } from '@/platform/ui';
import { Video as PlatformVideo, type VideoProps } from '@/platform/video';
import { ThemeProvider } from '../theme/ThemeProvider';
import { type AsyncPlayerProps, loadPlayer, type PlaybackStatus } from './player';
import { Video } from './Video';
import { VideoAsync } from './VideoAsync';
import { VideoBackground } from './VideoBackground';
import { useVideoContext, VideoProvider } from './VideoProvider';
import { reduceVideoState, type VideoAction } from './videoState';
import { formatMilliseconds, formatSeconds } from './videoTime';

jest.mock('@/platform/video', () => ({ Video: jest.fn() }));

const mockedVideo = jest.mocked(PlatformVideo);
const seek = jest.fn();
const getVideoProps = () => mockedVideo.mock.lastCall?.[0] as VideoProps;
const source = { uri: 'https://a/film.mp4' };
const renderWithTheme = (element: ReactElement) => render(<ThemeProvider>{element}</ThemeProvider>);
const getButton = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  // The controls hide by themselves after some seconds.
  jest.useFakeTimers();
  mockedVideo.mockClear().mockImplementation(({ ref }) => {
    useImperativeHandle(ref, () => ({ seek }));
    return <View />;
  });
});

test.each([
  [
    { type: 'SEEK', payload: { currentTime: 30 } },
    { isMuted: true, currentTime: 30 },
  ],
  [{ type: 'LOADED' }, { isMuted: true, isLoaded: true }],
  [
    { type: 'LOADED', payload: { isLoaded: false } },
    { isMuted: true, isLoaded: false },
  ],
] as [VideoAction, object][])('the action %j changes the state of a video', (action, expected) => {
  expect(reduceVideoState({ isMuted: true }, action)).toEqual(expected);
});

test('an unknown action throws an error', () => {
  expect(() => reduceVideoState({}, { type: 'toString' } as unknown as VideoAction)).toThrow(
    'Unhandled action type: toString',
  );
});

test.each([
  [0, '00:00'],
  [59.9, '00:59'],
  [61, '01:01'],
  [600, '10:00'],
  [6000, '100:00'],
])('%d seconds are shown as %s', (seconds, text) => {
  expect(formatSeconds(seconds)).toBe(text);
  expect(formatMilliseconds(seconds * 1000)).toBe(text);
});

test('a video starts muted, and its buttons control it', async () => {
  await renderWithTheme(<Video source={source} controls allowFullscreen enableFullscreen />);
  expect(getVideoProps()).toMatchObject({ source, muted: true, rate: 1, ignoreSilentSwitch: 'obey', controls: false });
  await fireEvent.press(getButton('Show video controls'));
  await fireEvent.press(getButton('Unmute video audio'));
  expect(getVideoProps().muted).toBe(false);
  await fireEvent.press(getButton('Pause video'));
  expect(getVideoProps().paused).toBe(true);
  await fireEvent.press(getButton('Play video'));
  expect(getVideoProps().paused).toBe(false);
  await fireEvent.press(getButton('Exit fullscreen video mode'));
  expect(getButton('Enter fullscreen video mode')).toBeOnTheScreen();
});

test('the controls are disabled after a delay, or at once by a press', async () => {
  const areUsable = () => screen.queryByRole('button', { name: 'Pause video' }) !== null;
  await renderWithTheme(<Video source={source} controls />);
  expect(areUsable()).toBe(false);
  await fireEvent.press(getButton('Show video controls'));
  expect(areUsable()).toBe(true);
  await act(async () => jest.advanceTimersByTime(2999));
  expect(areUsable()).toBe(true);
  await act(async () => jest.advanceTimersByTime(1));
  expect(areUsable()).toBe(false);

  await fireEvent.press(getButton('Show video controls'));
  await fireEvent.press(screen.getByTestId('video-controls'));
  expect(areUsable()).toBe(false);
});

test('the progress bar changes the position, but is missing in short videos', async () => {
  const ownSeek = jest.fn();
  await renderWithTheme(<Video source={source} controls enableProgressBar onSeek={ownSeek} />);
  await fireEvent.press(getButton('Show video controls'));
  await act(async () => getVideoProps().onLoad?.({ duration: 10 }));
  expect(screen.queryByLabelText('Current time of video')).toBeNull();
  await act(async () => getVideoProps().onLoad?.({ duration: 75 }));
  await act(async () => getVideoProps().onProgress?.({ currentTime: 12.3, playableDuration: 75 }));
  expect(screen.getByText('00:12')).toBeOnTheScreen();
  expect(screen.getByText('01:15')).toBeOnTheScreen();
  await fireEvent(screen.getByLabelText('Current time of video'), 'valueChange', 61);
  expect(seek).toHaveBeenCalledWith(61);
  expect(ownSeek).not.toHaveBeenCalled();
  expect(screen.getByText('01:01')).toBeOnTheScreen();
});

test('a video starts at `currentTime`, but its replacement starts at the beginning', async () => {
  const start = async () => act(async () => getVideoProps().onLoad?.({ duration: 75 }));
  const { rerender } = await renderWithTheme(<Video source={source} currentTime={12} />);
  await start();
  expect(seek).toHaveBeenCalledWith(12);
  seek.mockClear();
  await rerender(
    <ThemeProvider>
      <Video source={{ uri: 'https://a/next.mp4' }} currentTime={12} />
    </ThemeProvider>,
  );
  await start();
  expect(seek).not.toHaveBeenCalled();
});

test.each([
  ['an element on top has no controls', source, <View key="over" />, false],
  ['only a text, which is not drawn, has controls', source, 'Text', true],
  ['no children has controls', source, undefined, true],
])('a background video with %s', async (_, videoSource, children, hasControls) => {
  await renderWithTheme(
    <VideoBackground source={videoSource} muted={false}>
      {children}
    </VideoBackground>,
  );
  expect(getVideoProps()).toMatchObject({ repeat: true, muted: false });
  expect(screen.queryByRole('button') !== null).toBe(hasControls);
});

test('the children are shown even if there is no video', async () => {
  await renderWithTheme(
    <VideoBackground source={{ uri: '' }}>
      <Text>Over it</Text>
    </VideoBackground>,
  );
  expect(mockedVideo).not.toHaveBeenCalled();
  expect(screen.getByText('Over it')).toBeOnTheScreen();
});

const EmptyAsyncPlayer = (_: AsyncPlayerProps) => null;
const throwPlayerError = () => {
  throw new Error('no player');
};

test.each([
  ['gets its state through props', () => ({ default: PlatformVideo }), { isAsync: false, Component: PlatformVideo }, 0],
  [
    'is controlled with function calls',
    () => ({ Video: EmptyAsyncPlayer }),
    { isAsync: true, Component: EmptyAsyncPlayer },
    0,
  ],
  ['is missing', () => ({ default: new Error('no player') }), { isAsync: false }, 1],
  ['throws an error', throwPlayerError, { isAsync: false }, 1],
])('recognizes a player that %s', (_, load, expected, warnings) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  expect(loadPlayer(load)).toEqual(expected);
  expect(warn).toHaveBeenCalledTimes(warnings);
  warn.mockRestore();
});

const playerCalls: string[] = [];
let reportStatus = (_: PlaybackStatus) => {};

function AsyncTestPlayer({ ref, isMuted, resizeMode }: AsyncPlayerProps) {
  useImperativeHandle(ref, () => ({
    start: async () => playerCalls.push('start'),
    stop: async () => playerCalls.push('stop'),
    setStatusInterval: (time) => playerCalls.push(`every ${time}`),
    onStatus: (listener) => {
      reportStatus = listener;
    },
  }));
  return <Text>{`${isMuted} ${resizeMode} ${useVideoContext().state.currentTime}`}</Text>;
}

test('an asynchronous player is started, observed and stopped', async () => {
  const { unmount } = await render(
    <VideoProvider isLooping isMuted>
      <VideoAsync source={source} controls>
        <AsyncTestPlayer source={source} />
      </VideoAsync>
    </VideoProvider>,
  );
  expect(playerCalls).toEqual(['start', 'every 300']);
  await act(async () => reportStatus({ isLoaded: true, duration: 4000, position: 1000 }));
  expect(screen.getByText('true cover 0.25')).toBeOnTheScreen();
  await unmount();
  expect(playerCalls).toEqual(['start', 'every 300', 'stop']);
});
