import { env, setEnvironment } from '@/env';
import { enterEnvironment } from '@/env/testing';
import { device } from '@/platform/device';
import { geofencing } from '@/platform/geofencing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { calculateDistance, getAddressSuggestions, getRadarLocationId } from './location';
import {
  checkPermissionStatus,
  getRequiredPermission,
  requestAppTrackingTransparency,
  requestCameraPermission,
  requestLocationPermission,
} from './permissions';
import { fillRuntime, runtime } from './runtime';
import { appStorage } from './storage';
import { identifyRadarUser, trackLocation } from './tracking';

const getFirstArguments = (kind: string, op: string) => stage.calls(kind, op).map(({ args }) => args[0]);

beforeEach(async () => {
  jest.useFakeTimers({ advanceTimers: true });
  stage.reset();
  await keyValueStore.clear();
  enterEnvironment('vka_local');
});
afterEach(() => {
  jest.runOnlyPendingTimers();
  jest.useRealTimers();
});

test.each([
  ['GRANTED_BACKGROUND', '', true, []],
  ['NOT_DETERMINED', 'DENIED', false, [[]]],
  ['NOT_DETERMINED', 'GRANTED_FOREGROUND', true, [[], [true]]],
])(
  'requesting the location permission with the status %s and the answer "%s" returns %s',
  async (status, answer, isGranted, questions) => {
    stage.scriptAnswer('geofencing', 'permission', status);
    stage.scriptAnswer('geofencing', 'requestPermission', answer);
    const ask = jest.spyOn(geofencing, 'requestPermission').mockClear();
    expect(await requestLocationPermission()).toBe(isGranted);
    expect(ask.mock.calls).toEqual(questions);
  },
);

test.each([
  ['granted', true, 0],
  ['denied', true, 1],
  ['limited', false, 0],
])('requesting the camera permission with the status "%s" returns %s', async (status, isGranted, questions) => {
  stage.scriptAnswer('permissions', 'check', status);
  stage.scriptAnswer('permissions', 'request', 'granted');
  expect(await requestCameraPermission()).toBe(isGranted);
  expect(getFirstArguments('permissions', 'request')).toHaveLength(questions);
});

test('a failed permission check counts as refused and is sent to the crash reports', async () => {
  stage.scriptAnswer('permissions', 'check', new Error('gone'));
  expect(await getRequiredPermission({ checkType: 'camera' })).toBe(false);
  expect(getFirstArguments('crash', 'record')).toEqual([
    expect.objectContaining({ devNote: 'platform permission request error' }),
  ]);
});

test('only iOS asks for the permission to track', async () => {
  stage.scriptAnswer('permissions', 'check', 'granted');
  expect([device.os, await requestAppTrackingTransparency()]).toEqual(['ios', true]);
  stage.emit('device', 'change', { os: 'android' });
  expect([device.os, await requestAppTrackingTransparency()]).toEqual(['android', false]);
});

test('sends one position per second at most, and tracks in the background only if that is allowed', async () => {
  await trackLocation('DENIED');
  await trackLocation('GRANTED_FOREGROUND');
  await trackLocation('GRANTED_BACKGROUND');
  expect([
    getFirstArguments('geofencing', 'trackOnce').length,
    getFirstArguments('geofencing', 'startTracking'),
  ]).toEqual([1, ['responsive']]);
  jest.advanceTimersByTime(1000);
  await appStorage.location.setLocationOverride({ latitude: '1.5', longitude: '2' });
  await trackLocation('GRANTED_FOREGROUND');
  jest.advanceTimersByTime(1000);
  setEnvironment({ app: { ...env.app, appEnv: 'store' } });
  await trackLocation('GRANTED_FOREGROUND');
  expect(getFirstArguments('geofencing', 'trackOnce')).toEqual([undefined, { latitude: 1.5, longitude: 2 }, undefined]);
});

test('the location service identifies members by a hash of their login id', () => {
  identifyRadarUser({});
  expect(getFirstArguments('geofencing', 'setUserId')).toEqual([]);
  identifyRadarUser({ uid: 'ann@vell.example' });
  expect(getFirstArguments('geofencing', 'setUserId')).toEqual(['7c04698d2eaa99b1c6a247f5dd0d79ac']);
});

test('finds the store that the shopper is in', async () => {
  stage.scriptAnswer('geofencing', 'permission', 'GRANTED_FOREGROUND');
  stage.scriptAnswer('geofencing', 'search', [{ externalId: '4321' }]);
  expect(await getRadarLocationId()).toBe('4321');
});

test('suggests only complete addresses', async () => {
  const address = { addressLabel: '12 Main St', city: 'Reno', postalCode: '89501', country: 'US', stateCode: 'NV' };
  const doubled = { ...address, addressLabel: '12 12 Main St' };
  stage.scriptAnswer('geofencing', 'autocomplete', { addresses: [doubled, { ...address, city: '' }, address] });
  expect(await getAddressSuggestions('12 Main', {}, 'US', true)).toEqual([address]);
  expect(await getAddressSuggestions('', {}, 'US', true)).toEqual([]);
});

test('calculates distances on the globe', () => {
  expect(calculateDistance(10, 20, 10, 20)).toBe(0);
  expect(calculateDistance(0, 0, 1, 0)).toBeCloseTo(111.19, 1);
  expect(calculateDistance(0, 0, 0, 180)).toBeCloseTo(20015, 0);
});

test('opens the welcome screen again until all consent questions are answered, but never twice at once', async () => {
  let close = (_event: { componentId: string; componentName: string; uncoveredId: string }) => {};
  jest.spyOn(navigation, 'on').mockImplementation((_event, handler) => {
    close = handler as typeof close;
    return { remove() {} };
  });
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('1');
  const state = runtime.getState();
  await checkPermissionStatus();
  fillRuntime({ getState: () => ({ ...state, appGlobal: { ...state.appGlobal, isAppReady: true } }) });
  await appStorage.appTrackingTransparency.setAppTrackingTransparency(false);
  await appStorage.pushNotificationPermission.setPushPermission('false');
  await Promise.all([checkPermissionStatus(), checkPermissionStatus()]);
  await checkPermissionStatus();
  expect(showModal).toHaveBeenCalledTimes(1);
  close({ componentId: '1', componentName: 'WelcomeOnboardingScreen', uncoveredId: '' });
  await checkPermissionStatus();
  expect(showModal).toHaveBeenCalledTimes(2);
  close({ componentId: '1', componentName: 'WelcomeOnboardingScreen', uncoveredId: '' });
  await appStorage.locationPermissions.setLocationPermission('false');
  await checkPermissionStatus();
  expect(showModal).toHaveBeenCalledTimes(2);
});
