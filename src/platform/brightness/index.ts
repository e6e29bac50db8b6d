import {
  getBrightnessAsync,
  isUsingSystemBrightnessAsync,
  restoreSystemBrightnessAsync,
  setBrightnessAsync,
} from 'expo-brightness';
import { Platform } from 'react-native';

/**
 * On Android, `get` returns this level while the brightness is automatic, because many phones cannot report the real
 * level then. `set` with this level switches automatic brightness on.
 */
const automaticLevel = -1;

/** Levels from 0 to 1. `set` changes only the brightness of this app, so it needs no permission. */
export const brightness = {
  async get(): Promise<number> {
    const isAutomatic = Platform.OS === 'android' && (await isUsingSystemBrightnessAsync());
    return isAutomatic ? automaticLevel : getBrightnessAsync();
  },
  set(level: number): void {
    const done = level === automaticLevel ? restoreSystemBrightnessAsync() : setBrightnessAsync(level);
    done.catch((error: unknown) => console.warn('Brightness not set', error));
  },
};
