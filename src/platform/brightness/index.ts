import {
  getBrightnessAsync,
  isUsingSystemBrightnessAsync,
  restoreSystemBrightnessAsync,
  setBrightnessAsync,
} from 'expo-brightness';
import { Platform } from 'react-native';

/** Stands for Android's automatic brightness. Many phones cannot report its current level. */
const automatic = -1;

/** Levels from 0 to 1. `set` changes only the brightness of this app, so it needs no permission. */
export const brightness = {
  async get(): Promise<number> {
    const isByPhone = Platform.OS === 'android' && (await isUsingSystemBrightnessAsync());
    return isByPhone ? automatic : getBrightnessAsync();
  },
  set(level: number): void {
    const done = level === automatic ? restoreSystemBrightnessAsync() : setBrightnessAsync(level);
    done.catch((error: unknown) => console.warn('Brightness not set', error));
  },
};
