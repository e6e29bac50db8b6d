import type { GeofenceEvents } from '@/platform/geofencing';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { credentialStore } from './credentialStore';
import { getLocalDevToolsSettings } from './flagOverrides';
import { appStorage, forgetGiftDecisions, getGWPStoredFlag, setGWPStoredFlag, storageKeys } from './storage';
import { getRadarData, getStoreModeStatus, setRadarData } from './storeMode';

beforeEach(async () => {
  stage.reset();
  await keyValueStore.clear();
});

const { country, appTrackingTransparency, scanToLearnMode, location } = appStorage;
const getFlagOverrides = async () => (await getLocalDevToolsSettings()).featureFlagOverrides;

test.each<[string, string, () => Promise<unknown>, unknown]>([
  ['country', 'CA', country.getCountry, 'CA'],
  ['scan_to_learn_mode', 'TRUE', scanToLearnMode.getScanToLearnMode, false],
  ['scan_to_learn_mode', 'true', scanToLearnMode.getScanToLearnMode, true],
  ['@app_tracking_transparency', 'false', appTrackingTransparency.getAppTrackingTransparency, false],
  ['@app_tracking_transparency', 'maybe', appTrackingTransparency.getAppTrackingTransparency, undefined],
  ['@app_tracking_transparency', 'false', appTrackingTransparency.isAppTrackingTransparencySet, true],
  [
    'LOCATION_OVERRIDE',
    '{"latitude":"1","longitude":"2"}',
    location.getLocationOverride,
    { latitude: '1', longitude: '2' },
  ],
  ['LOCATION_OVERRIDE', '{"latitude":"1"', location.getLocationOverride, undefined],
  ['LOCATION_OVERRIDE', 'null', location.getLocationOverride, undefined],
  ['RADAR_DATA', 'broken', getRadarData, false],
  ['DEV_TOOLS_FEATURE_FLAG_OVERRIDES', '{}', getFlagOverrides, []],
])('reads the value of the key "%s" from the stored text "%s"', async (key, text, getValue, value) => {
  await keyValueStore.set(key, text);
  expect(await getValue()).toEqual(value);
});

test('if the storage cannot be read, values count as missing, but the tracking question counts as answered', async () => {
  const refusal = jest.spyOn(keyValueStore, 'get').mockRejectedValue(new Error('locked'));
  expect(await Promise.all([country.getCountry(), scanToLearnMode.getScanToLearnMode(), getRadarData()])).toEqual([
    '',
    false,
    false,
  ]);
  expect(await appTrackingTransparency.isAppTrackingTransparencySet()).toBe(true);
  refusal.mockRestore();
});

test('if the phone cannot store a change, the app keeps it in memory, and a log-out still removes decisions about gifts', async () => {
  await country.setCountry('US');
  await setGWPStoredFlag(storageKeys.Checkbox, 'A1', true);
  const refusals = [keyValueStore, keyValueStore].map((store, at) =>
    jest.spyOn(store, at ? 'remove' : 'set').mockRejectedValue(new Error('full')),
  );
  await country.setCountry('CA');
  await setGWPStoredFlag(storageKeys.Dismissed, 'A1', true);
  await appTrackingTransparency.setAppTrackingTransparency(false);
  expect(await country.getCountry()).toBe('CA');
  expect(await appTrackingTransparency.isAppTrackingTransparencySet()).toBe(true);
  await forgetGiftDecisions();
  expect(await Promise.all(Object.values(storageKeys).map(getGWPStoredFlag))).toEqual([undefined, undefined]);
  for (const refusal of refusals) refusal.mockRestore();
  await country.setCountry('GB');
  expect(await keyValueStore.get('country')).toBe('GB');
});

test('the time of an abandoned bag includes the offset from UTC', async () => {
  await appStorage.cart.setCartAbandonmentTimestamp();
  const text = (await appStorage.cart.getCartAbandonmentTimestamp()) ?? '';
  expect(text).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d[+-]\d\d:\d\d$/);
  expect(Math.abs(Date.parse(text) - Date.now())).toBeLessThan(2000);
});

test('the shopper’s decision about a free gift is stored as JSON', async () => {
  await setGWPStoredFlag(storageKeys.Checkbox, 'A1', true);
  expect(await getGWPStoredFlag(storageKeys.Checkbox)).toBe('{"itemCode":"A1","value":true}');
});

test('a log-out removes the token and the user name, but keeps the customer id and the login e-mail address', async () => {
  await credentialStore.setRefreshToken('R');
  await credentialStore.setUsername('ann@vell.example');
  await credentialStore.setCustomerId('C');
  await credentialStore.setLoginEmail('ann@vell.example');
  await credentialStore.removeOnLogout();
  const { getRefreshToken, getUsername, getCustomerId, getLoginEmail } = credentialStore;
  const left = [getRefreshToken(), getUsername(), getCustomerId(), getLoginEmail()];
  expect(await Promise.all(left)).toEqual([undefined, undefined, 'C', 'ann@vell.example']);
});

const createGeofenceEvents = (type: string, externalId = '1') =>
  ({ events: [{ type, geofence: { externalId } }] }) as GeofenceEvents;
const enterEvent = 'user.entered_geofence';
const exitEvent = 'user.exited_geofence';

test.each([
  ['no events at all', undefined, undefined, false, false],
  ['entered just now', undefined, createGeofenceEvents(enterEvent), true, createGeofenceEvents(enterEvent)],
  [
    'entered again',
    createGeofenceEvents(enterEvent, '2'),
    createGeofenceEvents(enterEvent),
    true,
    createGeofenceEvents(enterEvent, '2'),
  ],
  [
    'entered before the app was restarted',
    createGeofenceEvents(enterEvent),
    undefined,
    true,
    createGeofenceEvents(enterEvent),
  ],
  ['left', createGeofenceEvents(enterEvent), createGeofenceEvents(exitEvent), false, false],
  [
    'an empty list of events',
    createGeofenceEvents(enterEvent),
    { events: [] },
    false,
    createGeofenceEvents(enterEvent),
  ],
])('whether the shopper is in a store after these events: %s', async (_, stored, current, isOn, expectedEvents) => {
  if (stored) await setRadarData(stored);
  expect(await getStoreModeStatus(current)).toBe(isOn);
  expect(await getRadarData()).toEqual(expectedEvents);
});
