import { device } from '@/platform/device';
import { versions } from '@/platform/text';

const toVersion = (text: string) => versions.coerce(text)?.version ?? '';

/**
 * Compares versions by their numbers: 5.10.0 is newer than 5.9.3. Both comparison functions throw if a text is not a
 * version.
 */
export const versionUtils = {
  get deviceVersion() {
    return toVersion(device.appVersion);
  },
  get systemVersion() {
    return toVersion(device.osVersion);
  },
  greaterThanOrEqual: versions.gte,
  lessThan: versions.lt,
  valid: versions.valid,
};

/** True if the app has at least this version. False if the text is not a version. */
export const isAppAtLeast = (version: string) => {
  const { deviceVersion } = versionUtils;
  return Boolean(versions.valid(version) && deviceVersion) && versions.gte(deviceVersion, version);
};

/** True if the phone can ask for permission to track the shopper: iPhones with iOS 14 or newer. */
export const isAppTrackingTransparencyAvailable = () =>
  device.os === 'ios' && versionUtils.systemVersion !== '' && versions.gte(versionUtils.systemVersion, '14.0.0');
