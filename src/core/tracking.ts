import { env } from '@/env';
import { geofencing } from '@/platform/geofencing';
import type { User } from '@/records/user';
import { hashedId, segmentClient } from './analytics';
import { appStorage } from './storage';

export const isGranted = (status: string) => status === 'GRANTED_FOREGROUND' || status === 'GRANTED_BACKGROUND';

/** Where a developer has put the phone, if anywhere. */
export async function overriddenPosition() {
  const position = env.app.appEnv === 'store' ? undefined : await appStorage.location.getLocationOverride();
  return position && { latitude: Number(position.latitude), longitude: Number(position.longitude) };
}

let justTracked = false;

/** As far as the person allows it; the single request goes out once a second at most. */
export async function trackLocation(status?: string) {
  const allowed = status ?? (await geofencing.permission());
  if (allowed === 'GRANTED_BACKGROUND') geofencing.startTracking('responsive');
  if (!isGranted(allowed) || justTracked) return;
  justTracked = true;
  setTimeout(() => {
    justTracked = false;
  }, 1000);
  geofencing.trackOnce(await overriddenPosition()).catch(() => {});
}

export function identifyRadarUser(user?: Partial<User>) {
  if (!user?.uid) return;
  const id = hashedId(user.uid);
  geofencing.setLogLevel('info');
  geofencing.setUserId(id);
  geofencing.setMetadata({
    brazeExternalId: id,
    segmentAnonymousId: segmentClient.userInfo.get().anonymousId,
    segmentUserId: id,
  });
  trackLocation().catch(() => {});
}
