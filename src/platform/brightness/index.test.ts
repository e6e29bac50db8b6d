import { Platform } from 'react-native';
import { brightness } from './index';

/**
 * The brightness that the app has set on a simulated Android phone. Undefined while the phone uses its own brightness.
 */
let mockAppBrightness: number | undefined;
jest.mock('expo-brightness', () => ({
  isUsingSystemBrightnessAsync: async () => mockAppBrightness === undefined,
  getBrightnessAsync: async () => mockAppBrightness ?? Promise.reject(new Error('screen_auto_brightness_adj')),
  setBrightnessAsync: async (level: number) => {
    mockAppBrightness = level;
  },
  restoreSystemBrightnessAsync: async () => {
    mockAppBrightness = undefined;
  },
}));

test('an Android phone returns to its own brightness after the app has made it brighter', async () => {
  Platform.OS = 'android';
  const before = await brightness.get();
  brightness.set(1);
  expect(await brightness.get()).toBe(1);
  brightness.set(before);
  expect(mockAppBrightness).toBeUndefined();
});
