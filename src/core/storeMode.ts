import type { GeofenceEvents } from '@/platform/geofencing';
import { isRecord } from './isRecord';
import { createStoredData } from './storage';

export const RadarEventType = {
  ENTERED_GEOFENCE: 'user.entered_geofence',
  EXITED_GEOFENCE: 'user.exited_geofence',
  GEO_FENCE_ENTER: 'user.entered_geofence',
  GEO_FENCE_EXIT: 'user.exited_geofence',
} as const;

const isGeofenceEvents = (data: unknown): data is GeofenceEvents => isRecord(data) && Array.isArray(data.events);
const storedEvents = createStoredData('RADAR_DATA', isGeofenceEvents);

export const setRadarData = storedEvents.set;
export const removeRadarData = storedEvents.remove;
export const getRadarData = async () => (await storedEvents.get()) ?? false;

/**
 * True if the shopper is in a store, according to the first event in `batch`, or else in the stored events. Stores the
 * events when a visit begins, and removes them when it ends.
 */
export async function getStoreModeStatus(batch?: GeofenceEvents) {
  const savedEvents = await getRadarData();
  const [event] = (batch ?? (savedEvents || undefined))?.events ?? [];
  if (!event) return false;
  if (event.type !== RadarEventType.ENTERED_GEOFENCE) {
    await removeRadarData().catch(() => {});
    return false;
  }
  if (!savedEvents && batch) setRadarData(batch).catch(() => {});
  return true;
}
