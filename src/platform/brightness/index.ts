import { getBrightnessAsync, setBrightnessAsync } from 'expo-brightness';

/** From 0 to 1. Setting touches the app's own brightness only, so no permission is needed. */
export const brightness = {
  get: (): Promise<number> => getBrightnessAsync(),
  set(level: number): void {
    setBrightnessAsync(level).catch((error: unknown) => console.warn('Brightness not set', error));
  },
};
