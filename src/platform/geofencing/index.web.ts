import { device } from '@/platform/device';
import { towns } from '@/platform/places/towns';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { addStoreButtons, createGeofencing, createPositionReader } from './core';
import type { Coordinates, LocationStatus, Phone } from './types';

export type * from './types';

const permissionKey = 'permission:location';

const londonPosition: Coordinates = { latitude: 51.5117, longitude: -0.1387 };

/**
 * Returns the first position of the simulated phone: in its own country, and outside a store if possible, so that it
 * can enter one. If `towns` has no town in that country, the phone is in London.
 */
function findStartPosition(): Coordinates {
  const country = device.country();
  const localTowns = towns.filter((town) => town.country === country);
  const { latitude, longitude } = localTowns.find(({ store }) => !store) ?? localTowns[0] ?? londonPosition;
  return { latitude, longitude };
}
let phonePosition = findStartPosition();

const isGranted = (status: LocationStatus) => status.startsWith('GRANTED');

const phone: Phone = {
  permission: async () => {
    const storedStatus = stage.isOn ? ((await keyValueStore.get(permissionKey)) as LocationStatus | null) : 'DENIED';
    return stage.answer('geofencing', 'permission', [], storedStatus ?? 'NOT_DETERMINED');
  },

  async requestPermission() {
    const before = await phone.permission();
    if (before !== 'NOT_DETERMINED') return stage.answer('geofencing', 'requestPermission', [], before);
    const answer = await stage.ask<LocationStatus>({
      kind: 'geofencing',
      op: 'requestPermission',
      args: [],
      title: 'May the app know where you are?',
      choices: [
        { label: 'Allow', answer: 'GRANTED_FOREGROUND' },
        { label: 'Don’t allow', answer: 'DENIED' },
      ],
      fallback: 'GRANTED_FOREGROUND',
    });
    await keyValueStore.set(permissionKey, answer);
    return answer;
  },

  async position(options) {
    const result = isGranted(await phone.permission())
      ? { coords: phonePosition }
      : new Error('Location is not allowed');
    return stage.answer('position', 'get', [options], result);
  },

  onMove: (listener) => stage.listen('position', 'move', listener),
};

export const position = createPositionReader(phone);
export const geofencing = createGeofencing(phone);

// Registered first, so that `phonePosition` is up to date when the listeners of `onMove` run.
stage.listen<Coordinates>('position', 'move', (position) => {
  phonePosition = position;
});
addStoreButtons((position) => stage.emit('position', 'move', position));

const statusByParameter: Record<string, LocationStatus> = {
  denied: 'DENIED',
  granted: 'GRANTED_FOREGROUND',
  always: 'GRANTED_BACKGROUND',
};
const requestedStatus = statusByParameter[stage.start.location ?? ''];
if (requestedStatus) keyValueStore.set(permissionKey, requestedStatus);
for (const [name, status] of Object.entries(statusByParameter))
  stage.addButton('permissions', `location: ${name}`, () => void keyValueStore.set(permissionKey, status));
stage.onReset(() => {
  phonePosition = findStartPosition();
  keyValueStore.remove(permissionKey);
});
