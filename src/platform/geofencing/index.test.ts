import {
  getBackgroundPermissionsAsync,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { type GeofenceEvents, geofencing, position } from '@/platform/geofencing';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { createGeofencing, createPositionReader } from './core';
import { geofencing as ofPhone } from './index';
import type { Phone } from './types';

jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: jest.fn(),
  getBackgroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
  requestBackgroundPermissionsAsync: jest.fn(),
}));

const market = { latitude: 37.7845, longitude: -122.4074 };
const soho = { latitude: 40.7224, longitude: -73.9997 };
const bay = { latitude: 37.8, longitude: -122.5 };

beforeEach(async () => {
  stage.reset();
  await keyValueStore.clear();
});

test('moving from store to store sends an exit event and an entry event', async () => {
  const heard: string[] = [];
  const sub = geofencing.on('events', ({ events: [first] }: GeofenceEvents) =>
    heard.push(`${first?.type} ${first?.geofence.tag} ${first?.geofence.externalId}`),
  );
  for (const place of [bay, market, market, soho, bay]) await geofencing.trackOnce(place);
  sub.remove();
  expect(heard).toEqual([
    'user.entered_geofence us-store 1101',
    'user.exited_geofence us-store 1101',
    'user.entered_geofence us-store 1106',
    'user.exited_geofence us-store 1106',
  ]);
});

test('a phone reports visits to stores only while it is tracked', async () => {
  const heard: GeofenceEvents[] = [];
  const sub = geofencing.on('events', (batch) => heard.push(batch));
  geofencing.startTracking('responsive');
  geofencing.startTracking('responsive');
  stage.emit('position', 'move', market);
  expect(heard).toHaveLength(1);
  stage.emit('position', 'move', bay);
  geofencing.stopTracking();
  stage.emit('position', 'move', market);
  expect(heard).toHaveLength(2);
  sub.remove();
});

test('the location permission is asked for only once, and the answer is kept', async () => {
  expect(await geofencing.permission()).toBe('NOT_DETERMINED');
  stage.scriptNextAnswer('geofencing', 'requestPermission', 'DENIED');
  expect(await geofencing.requestPermission()).toBe('DENIED');
  expect(await geofencing.requestPermission()).toBe('DENIED');
  expect(await geofencing.permission()).toBe('DENIED');
  await expect(position.get()).rejects.toThrow('Location is not allowed');
});

test('reading the position rejects if the phone has not found it before the timeout', async () => {
  const lost = createPositionReader({ position: () => new Promise<never>(() => {}) } as unknown as Phone);
  await expect(lost.get({ timeout: 5 })).rejects.toThrow('The position took too long');
});

test.each([
  ['NOT_DETERMINED', { granted: false, canAskAgain: true }],
  ['DENIED', { granted: false, canAskAgain: false }],
  ['GRANTED_FOREGROUND', { granted: true, canAskAgain: true }],
  ['GRANTED_BACKGROUND', { granted: true, canAskAgain: true }],
])('a phone’s permissions are converted to the status "%s"', async (status, answer) => {
  for (const ask of [getForegroundPermissionsAsync, requestForegroundPermissionsAsync])
    jest.mocked(ask).mockResolvedValue(answer as never);
  jest.mocked(getBackgroundPermissionsAsync).mockResolvedValue({ granted: status === 'GRANTED_BACKGROUND' } as never);
  expect([await ofPhone.permission(), await ofPhone.requestPermission()]).toEqual([status, status]);
});

test('a build without a geofencing service never asks for the location in the background', async () => {
  const isOn = jest.replaceProperty(stage, 'isOn', false);
  const phone = { permission: async () => 'GRANTED_FOREGROUND', requestPermission: jest.fn(async () => 'DENIED') };
  const { requestPermission } = createGeofencing(phone as unknown as Phone);
  expect(await requestPermission(true)).toBe('GRANTED_FOREGROUND');
  expect(phone.requestPermission).not.toHaveBeenCalled();
  expect(await requestPermission()).toBe('DENIED');
  isOn.restore();
});
