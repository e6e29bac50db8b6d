import {
  getBrightnessAsync,
  isUsingSystemBrightnessAsync,
  restoreSystemBrightnessAsync,
  setBrightnessAsync,
} from 'expo-brightness';
import { Platform } from 'react-native';

/** Android goes by the light around, and many phones cannot even say how bright that makes them. */
const byPhone = -1;

/** From 0 to 1. Setting touches the app's own brightness only, so no permission is needed. */
export const brightness = {
  async get(): Promise<number> {
    const isByPhone = Platform.OS === 'android' && (await isUsingSystemBrightnessAsync());
    return isByPhone ? byPhone : getBrightnessAsync();
  },
  set(level: number): void {
    const done = level === byPhone ? restoreSystemBrightnessAsync() : setBrightnessAsync(level);
    done.catch((error: unknown) => console.warn('Brightness not set', error));
  },
};
