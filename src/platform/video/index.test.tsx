import { act, render } from '@testing-library/react-native';
import { useState } from 'react';
import { stage } from '@/platform/stage';
import { InFrontContext } from '@/platform/ui/inFront';
import { Video, type VideoProps } from './index';

const mockPlayer = {
  keepScreenOnWhilePlaying: true,
  playingListeners: [] as ((change: { isPlaying: boolean }) => void)[],
  addListener(event: string, listener: (change: { isPlaying: boolean }) => void) {
    if (event === 'playingChange') mockPlayer.playingListeners.push(listener);
    return { remove() {} };
  },
  play: jest.fn(),
  pause: jest.fn(),
};
jest.mock('expo-video', () => ({
  useVideoPlayer(_source: unknown, setUp: (player: unknown) => void) {
    setUp(mockPlayer);
    return mockPlayer;
  },
  VideoView: () => null,
}));

afterEach(() => jest.restoreAllMocks());

const filmProps = { source: { uri: 'https://films.example/1.mp4' } };
const reportPlaying = (isPlaying: boolean) =>
  act(async () => {
    for (const listener of mockPlayer.playingListeners) listener({ isPlaying });
  });
const leaveAndReturn = () =>
  act(async () => {
    for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
  });

test.each([
  ['is watched', { muted: false }, true],
  ['decorates a page', { repeat: true, muted: true }, false],
])('whether the screen stays on while a film %s', async (_what, props, staysOn) => {
  mockPlayer.keepScreenOnWhilePlaying = true;
  await render(<Video {...filmProps} {...props} />);
  expect(mockPlayer.keepScreenOnWhilePlaying).toBe(staysOn);
});

/** Like the feed's videos, remembers when the player stops, in order to show the right button. */
function VideoWithButton(props: VideoProps) {
  const [isPaused, setIsPaused] = useState(false);
  return (
    <Video {...props} paused={isPaused} onPlaybackRateChange={({ playbackRate }) => setIsPaused(playbackRate === 0)} />
  );
}

test.each([
  ['continues', { muted: true }, 0, 1],
  ['stays paused if it was paused before', { muted: true }, 60_000, 0],
  ['stays paused if it has sound', { muted: false }, 0, 0],
])('after a return to the app, a film %s', async (_what, props, before, times) => {
  await render(<VideoWithButton {...filmProps} {...props} />);
  await reportPlaying(true);
  await reportPlaying(false);
  const now = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(now + before);
  mockPlayer.play.mockClear();
  await leaveAndReturn();
  expect(mockPlayer.play).toHaveBeenCalledTimes(times);
});

test('a film that decorates a page pauses while another screen covers the page', async () => {
  const page = (isInFront: boolean) => (
    <InFrontContext value={isInFront}>
      <Video {...filmProps} repeat muted />
    </InFrontContext>
  );
  const view = await render(page(true));
  mockPlayer.pause.mockClear();
  await view.rerender(page(false));
  expect(mockPlayer.pause).toHaveBeenCalledTimes(1);
  mockPlayer.play.mockClear();
  await view.rerender(page(true));
  expect(mockPlayer.play).toHaveBeenCalledTimes(1);

  await reportPlaying(true);
  await act(async () => stage.emit('device', 'appState', 'background'));
  await view.rerender(page(false));
  mockPlayer.play.mockClear();
  await act(async () => stage.emit('device', 'appState', 'active'));
  expect(mockPlayer.play).not.toHaveBeenCalled();
});
