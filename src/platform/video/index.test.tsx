import { render } from '@testing-library/react-native';
import type { VideoPlayer } from 'expo-video';
import { Video } from './index';

const mockCreated: Partial<VideoPlayer>[] = [];
jest.mock('expo-video', () => ({
  useVideoPlayer: (_source: unknown, setUp: (player: unknown) => void) => {
    const player = { keepScreenOnWhilePlaying: true, addListener: () => ({ remove() {} }), play() {}, pause() {} };
    setUp(player);
    mockCreated.push(player);
    return player;
  },
  VideoView: () => null,
}));

test.each([
  ['adorns a page', { repeat: true, muted: true }, false],
  ['is watched', { muted: false }, true],
])('whether a phone stays on for a film that %s', async (_what, film, staysOn) => {
  await render(<Video source={{ uri: 'https://films.example/1.mp4' }} {...film} />);
  expect(mockCreated.at(-1)?.keepScreenOnWhilePlaying).toBe(staysOn);
});
