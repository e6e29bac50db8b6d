import { env } from '@/env';
import { geofencing } from '@/platform/geofencing';
import type { User } from '@/records/user';
import { hashMemberId, segmentClient } from './analytics';
import { appStorage } from './storage';

export const isLocationAllowed = (status: string) => status === 'GRANTED_FOREGROUND' || status === 'GRANTED_BACKGROUND';

/** Resolves to the position that a developer has set for tests, if any. */
export async function getPositionOverride() {
  const position = env.app.appEnv === 'store' ? undefined : await appStorage.location.getLocationOverride();
  return position && { latitude: Number(position.latitude), longitude: Number(position.longitude) };
}

let wasJustTracked = false;

/**
 * Sends the position to the location service, at most once a second. If the shopper allows it, also starts continuous
 * tracking in the background.
 */
export async function trackLocation(status?: string) {
  const allowed = status ?? (await geofencing.permission());
  if (allowed === 'GRANTED_BACKGROUND') geofencing.startTracking('responsive');
  if (!isLocationAllowed(allowed) || wasJustTracked) return;
  wasJustTracked = true;
  setTimeout(() => {
    wasJustTracked = false;
  }, 1000);
  geofencing.trackOnce(await getPositionOverride()).catch(() => {});
}

export function identifyRadarUser(user?: Partial<User>) {
  if (!user?.uid) return;
  const id = hashMemberId(user.uid);
  geofencing.setLogLevel('info');
  geofencing.setUserId(id);
  geofencing.setMetadata({
    brazeExternalId: id,
    segmentAnonymousId: segmentClient.userInfo.get().anonymousId,
    segmentUserId: id,
  });
  trackLocation().catch(() => {});
}
