import { Platform } from 'react-native';
import { brightness } from './index';

/** As an Android phone keeps it for the app; without one it goes by the light around. */
let mockOwn: number | undefined;
jest.mock('expo-brightness', () => ({
  isUsingSystemBrightnessAsync: async () => mockOwn === undefined,
  getBrightnessAsync: async () => mockOwn ?? Promise.reject(new Error('screen_auto_brightness_adj')),
  setBrightnessAsync: async (level: number) => {
    mockOwn = level;
  },
  restoreSystemBrightnessAsync: async () => {
    mockOwn = undefined;
  },
}));

test('an Android phone that was made bright goes by the light around again', async () => {
  Platform.OS = 'android';
  const before = await brightness.get();
  brightness.set(1);
  expect(await brightness.get()).toBe(1);
  brightness.set(before);
  expect(mockOwn).toBeUndefined();
});
