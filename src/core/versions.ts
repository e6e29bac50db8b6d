import { device } from '@/platform/device';
import { versions } from '@/platform/text';

const coerced = (text: string) => versions.coerce(text)?.version ?? '';

/** Versions are compared number by number: 5.10.0 is newer than 5.9.3. Both comparisons throw on a text that is none. */
export const versionUtils = {
  get deviceVersion() {
    return coerced(device.appVersion);
  },
  get systemVersion() {
    return coerced(device.osVersion);
  },
  greaterThanOrEqual: versions.gte,
  lessThan: versions.lt,
  valid: versions.valid,
};

/** Whether the app is at least that version. What is no version is out of reach. */
export const isAppAtLeast = (version: string) => {
  const { deviceVersion } = versionUtils;
  return Boolean(versions.valid(version) && deviceVersion) && versions.gte(deviceVersion, version);
};

/** Only iOS asks people whether they may be tracked, and only since version 14. */
export const isAppTrackingTransparencyAvailable = () =>
  device.os === 'ios' && versionUtils.systemVersion !== '' && versions.gte(versionUtils.systemVersion, '14.0.0');
