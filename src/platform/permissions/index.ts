import { Camera } from 'expo-camera';
import { getPermissionsAsync, IosAuthorizationStatus, requestPermissionsAsync } from 'expo-notifications';
import {
  getTrackingPermissionsAsync,
  isAvailable as isTrackingAvailable,
  requestTrackingPermissionsAsync,
} from 'expo-tracking-transparency';
import { Platform } from 'react-native';
import type { PermissionKind, PermissionStatus, Permissions } from './core';

export type * from './core';

type PhonePermission = { granted: boolean; canAskAgain: boolean; ios?: { status: IosAuthorizationStatus } };

const phonePermissions: Record<
  PermissionKind,
  { check(): Promise<PhonePermission>; request(): Promise<PhonePermission> }
> = {
  camera: { check: Camera.getCameraPermissionsAsync, request: Camera.requestCameraPermissionsAsync },
  tracking: { check: getTrackingPermissionsAsync, request: requestTrackingPermissionsAsync },
  notifications: {
    check: getPermissionsAsync,
    request: () => requestPermissionsAsync({ ios: { allowAlert: true, allowBadge: true, allowSound: true } }),
  },
};

function statusOf({ granted, canAskAgain, ios }: PhonePermission): PermissionStatus {
  // With this status, iOS delivers notifications without sound until the shopper allows or forbids them.
  if (ios?.status === IosAuthorizationStatus.PROVISIONAL) return 'limited';
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}

const createPermissionCall =
  (call: 'check' | 'request') =>
  async (kind: PermissionKind): Promise<PermissionStatus> => {
    // Android and old versions of iOS have no permission for tracking, and the package would return "granted" there.
    if (kind === 'tracking' && (Platform.OS !== 'ios' || !isTrackingAvailable())) return 'unavailable';
    return statusOf(await phonePermissions[kind][call]());
  };

export const permissions: Permissions = {
  check: createPermissionCall('check'),
  request: createPermissionCall('request'),
};
