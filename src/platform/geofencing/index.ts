import {
  Accuracy,
  getBackgroundPermissionsAsync,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  requestBackgroundPermissionsAsync,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from 'expo-location';
import { addStoreButtons, createGeofencing, createPositionReader } from './core';
import type { Phone } from './types';

export type * from './types';

const phone: Phone = {
  async permission() {
    const { granted, canAskAgain } = await getForegroundPermissionsAsync();
    if (!granted) return canAskAgain ? 'NOT_DETERMINED' : 'DENIED';
    // Rejects if the build does not declare the location in the background.
    const background = await getBackgroundPermissionsAsync().catch(() => undefined);
    return background?.granted ? 'GRANTED_BACKGROUND' : 'GRANTED_FOREGROUND';
  },
  async requestPermission(background) {
    await (background ? requestBackgroundPermissionsAsync : requestForegroundPermissionsAsync)();
    return phone.permission();
  },
  position: async ({ enableHighAccuracy, maximumAge }) =>
    (await getLastKnownPositionAsync({ maxAge: maximumAge ?? 0 })) ??
    getCurrentPositionAsync({
      accuracy: enableHighAccuracy ? Accuracy.High : Accuracy.Balanced,
      mayShowUserSettingsDialog: false,
    }),
  onMove(listener) {
    let isOver = false;
    const watching = watchPositionAsync({ accuracy: Accuracy.Balanced, distanceInterval: 50 }, ({ coords }) => {
      if (!isOver) listener(coords);
    });
    watching.catch((error: unknown) => console.warn('Position not followed', error));
    return {
      remove: () => {
        isOver = true;
        watching.then(
          (sub) => sub.remove(),
          () => {},
        );
      },
    };
  },
};

export const position = createPositionReader(phone);
export const geofencing = createGeofencing(phone);
addStoreButtons(() => {});
