import { act, render } from '@testing-library/react-native';
import { stage } from '@/platform/stage';
import { Video } from './index';

const mockPlayer = {
  keepScreenOnWhilePlaying: true,
  hear: [] as ((change: { isPlaying: boolean }) => void)[],
  addListener(event: string, listener: (change: { isPlaying: boolean }) => void) {
    if (event === 'playingChange') mockPlayer.hear.push(listener);
    return { remove() {} };
  },
  play: jest.fn(),
  pause() {},
};
jest.mock('expo-video', () => ({
  useVideoPlayer(_source: unknown, setUp: (player: unknown) => void) {
    setUp(mockPlayer);
    return mockPlayer;
  },
  VideoView: () => null,
}));

afterEach(() => jest.restoreAllMocks());

const film = { source: { uri: 'https://films.example/1.mp4' } };
const turn = (isPlaying: boolean) =>
  act(async () => {
    for (const listener of mockPlayer.hear) listener({ isPlaying });
  });
const leaveAndReturn = () =>
  act(async () => {
    for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
  });

test.each([
  ['is watched', { muted: false }, true],
  ['adorns a page', { repeat: true, muted: true }, false],
])('whether a phone stays on for a film that %s', async (_what, props, staysOn) => {
  mockPlayer.keepScreenOnWhilePlaying = true;
  await render(<Video {...film} {...props} />);
  expect(mockPlayer.keepScreenOnWhilePlaying).toBe(staysOn);
});

test.each([
  ['goes on', { muted: true }, 0, 1],
  ['stands if it did so before', { muted: true }, 60_000, 0],
  ['stands if it has a sound', { muted: false }, 0, 0],
])('a film that the phone has stopped meanwhile %s', async (_what, props, before, times) => {
  await render(<Video {...film} {...props} />);
  await turn(true);
  await turn(false);
  const now = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(now + before);
  mockPlayer.play.mockClear();
  await leaveAndReturn();
  expect(mockPlayer.play).toHaveBeenCalledTimes(times);
});
