import {
  getBrightnessAsync,
  isUsingSystemBrightnessAsync,
  restoreSystemBrightnessAsync,
  setBrightnessAsync,
} from 'expo-brightness';
import { Platform } from 'react-native';

/**
 * On Android, `get` returns this level while the phone uses its own brightness, because many phones cannot report an
 * automatic level. `set` with this level returns to the phone's own brightness.
 */
const automaticLevel = -1;

/**
 * Levels from 0 to 1. On Android, `set` changes only the brightness of this app. On iOS, it changes the brightness of
 * all apps until the phone is locked.
 */
export const brightness = {
  async get(): Promise<number> {
    const isAutomatic = Platform.OS === 'android' && (await isUsingSystemBrightnessAsync());
    return isAutomatic ? automaticLevel : getBrightnessAsync();
  },
  set(level: number): void {
    const change = level === automaticLevel ? restoreSystemBrightnessAsync() : setBrightnessAsync(level);
    change.catch((error: unknown) => console.warn('Brightness not set', error));
  },
};
