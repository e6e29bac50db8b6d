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
import { reduceVideo, type VideoAction } from './videoState';
import { formatMilliseconds, formatSeconds } from './videoTime';

jest.mock('@/platform/video', () => ({ Video: jest.fn() }));

const film = jest.mocked(PlatformVideo);
const seek = jest.fn();
const shown = () => film.mock.lastCall?.[0] as VideoProps;
const source = { uri: 'https://a/film.mp4' };
const draw = (element: ReactElement) => render(<ThemeProvider>{element}</ThemeProvider>);
const button = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  film.mockClear().mockImplementation(({ ref }) => {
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
] as [VideoAction, object][])('the state of a film after %j', (action, expected) => {
  expect(reduceVideo({ isMuted: true }, action)).toEqual(expected);
});

test('an action that nobody knows is a fault', () => {
  expect(() => reduceVideo({}, { type: 'toString' } as unknown as VideoAction)).toThrow(
    'Unhandled action type: toString',
  );
});

test.each([
  [0, '00:00'],
  [59.9, '00:59'],
  [61, '01:01'],
  [600, '10:00'],
  [6000, '100:00'],
])('%d seconds are %s', (seconds, text) => {
  expect(formatSeconds(seconds)).toBe(text);
  expect(formatMilliseconds(seconds * 1000)).toBe(text);
});

test('a film starts without sound and obeys its buttons', async () => {
  await draw(<Video source={source} controls allowFullscreen enableFullscreen />);
  expect(shown()).toMatchObject({ source, muted: true, rate: 1, ignoreSilentSwitch: 'obey', controls: false });
  await fireEvent.press(button('Show video controls'));
  await fireEvent.press(button('Unmute video audio'));
  expect(shown().muted).toBe(false);
  await fireEvent.press(button('Pause video'));
  expect(shown().paused).toBe(true);
  await fireEvent.press(button('Play video'));
  expect(shown().paused).toBe(false);
  await fireEvent.press(button('Exit fullscreen video mode'));
  expect(button('Enter fullscreen video mode')).toBeOnTheScreen();
});

test('controls go by themselves, or are disabled at once by a touch', async () => {
  jest.useFakeTimers();
  const areUsable = () => screen.queryByRole('button', { name: 'Pause video' }) !== null;
  await draw(<Video source={source} controls />);
  expect(areUsable()).toBe(false);
  await fireEvent.press(button('Show video controls'));
  expect(areUsable()).toBe(true);
  await act(async () => jest.advanceTimersByTime(2999));
  expect(areUsable()).toBe(true);
  await act(async () => jest.advanceTimersByTime(1));
  expect(areUsable()).toBe(false);

  await fireEvent.press(button('Show video controls'));
  await fireEvent.press(screen.getByTestId('video-controls'));
  expect(areUsable()).toBe(false);
  jest.useRealTimers();
});

test('the progress bar leads through a film that is long enough', async () => {
  const ownSeek = jest.fn();
  await draw(<Video source={source} controls enableProgressBar onSeek={ownSeek} />);
  await fireEvent.press(button('Show video controls'));
  await act(async () => shown().onLoad?.({ duration: 10 }));
  expect(screen.queryByLabelText('Current time of video')).toBeNull();
  await act(async () => shown().onLoad?.({ duration: 75 }));
  await act(async () => shown().onProgress?.({ currentTime: 12.3, playableDuration: 75 }));
  expect(screen.getByText('00:12')).toBeOnTheScreen();
  expect(screen.getByText('01:15')).toBeOnTheScreen();
  await fireEvent(screen.getByLabelText('Current time of video'), 'valueChange', 61);
  expect(seek).toHaveBeenCalledWith(61);
  expect(ownSeek).not.toHaveBeenCalled();
  expect(screen.getByText('01:01')).toBeOnTheScreen();
});

test('a film begins where it is told, the next one in its place at its beginning', async () => {
  const start = async () => act(async () => shown().onLoad?.({ duration: 75 }));
  const { rerender } = await draw(<Video source={source} currentTime={12} />);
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
  ['a picture over it', source, <View key="over" />, false],
  ['text alone, which cannot stand over it', source, 'Text', true],
  ['nothing over it', source, undefined, true],
])('a film in the background with %s', async (_, given, children, hasControls) => {
  await draw(
    <VideoBackground source={given} muted={false}>
      {children}
    </VideoBackground>,
  );
  expect(shown()).toMatchObject({ repeat: true, muted: false });
  expect(screen.queryByRole('button') !== null).toBe(hasControls);
});

test('what lies over a missing film is still there', async () => {
  await draw(
    <VideoBackground source={{ uri: '' }}>
      <Text>Over it</Text>
    </VideoBackground>,
  );
  expect(film).not.toHaveBeenCalled();
  expect(screen.getByText('Over it')).toBeOnTheScreen();
});

const Asynchronous = (_: AsyncPlayerProps) => null;
const broken = () => {
  throw new Error('no player');
};

test.each([
  ['of the direct kind', () => ({ default: PlatformVideo }), { isAsync: false, Component: PlatformVideo }, 0],
  ['of the other kind', () => ({ Video: Asynchronous }), { isAsync: true, Component: Asynchronous }, 0],
  ['that cannot be had', () => ({ default: new Error('no player') }), { isAsync: false }, 1],
  ['that breaks', broken, { isAsync: false }, 1],
])('a player %s', (_, load, expected, warnings) => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  expect(loadPlayer(load)).toEqual(expected);
  expect(warn).toHaveBeenCalledTimes(warnings);
  warn.mockRestore();
});

const calls: string[] = [];
let report = (_: PlaybackStatus) => {};

function ToldPlayer({ ref, isMuted, resizeMode }: AsyncPlayerProps) {
  useImperativeHandle(ref, () => ({
    start: async () => calls.push('start'),
    stop: async () => calls.push('stop'),
    setStatusInterval: (time) => calls.push(`every ${time}`),
    onStatus: (listener) => {
      report = listener;
    },
  }));
  return <Text>{`${isMuted} ${resizeMode} ${useVideoContext().state.currentTime}`}</Text>;
}

test('a player that has to be told', async () => {
  const { unmount } = await render(
    <VideoProvider isLooping isMuted>
      <VideoAsync source={source} controls>
        <ToldPlayer source={source} />
      </VideoAsync>
    </VideoProvider>,
  );
  expect(calls).toEqual(['start', 'every 300']);
  await act(async () => report({ isLoaded: true, duration: 4000, position: 1000 }));
  expect(screen.getByText('true cover 0.25')).toBeOnTheScreen();
  await unmount();
  expect(calls).toEqual(['start', 'every 300', 'stop']);
});
