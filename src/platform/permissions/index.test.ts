import { Camera } from 'expo-camera';
import { getPermissionsAsync } from 'expo-notifications';
import { permissions } from '@/platform/permissions';
import { stage } from '@/platform/stage';
import { permissions as ofPhone } from './index';

jest.mock('expo-camera', () => ({ Camera: { getCameraPermissionsAsync: jest.fn() } }));
jest.mock('expo-notifications', () => ({
  getPermissionsAsync: jest.fn(),
  IosAuthorizationStatus: { PROVISIONAL: 3 },
}));
jest.mock('expo-tracking-transparency', () => ({ isAvailable: () => false }));

test('in the browser, the shopper’s choice is remembered, and after "blocked" the app does not ask again', async () => {
  expect(await permissions.check('camera')).toBe('denied');
  stage.scriptNextAnswer('permissions', 'request', 'blocked');
  expect(await permissions.request('camera')).toBe('blocked');
  expect(await permissions.request('camera')).toBe('blocked');
  expect(await permissions.check('camera')).toBe('blocked');
  expect(await permissions.check('notifications')).toBe('denied');
});

test.each([
  ['granted', { granted: true, canAskAgain: true }],
  ['denied', { granted: false, canAskAgain: true }],
  ['blocked', { granted: false, canAskAgain: false }],
])('a phone’s camera permission is converted to "%s"', async (status, answer) => {
  jest.mocked(Camera.getCameraPermissionsAsync).mockResolvedValue(answer as never);
  expect(await ofPhone.check('camera')).toBe(status);
});

test('the status is "limited" for quiet notifications, and "unavailable" on phones without a permission for tracking', async () => {
  jest.mocked(getPermissionsAsync).mockResolvedValue({ granted: true, ios: { status: 3 } } as never);
  expect(await ofPhone.check('notifications')).toBe('limited');
  expect(await ofPhone.request('tracking')).toBe('unavailable');
});
