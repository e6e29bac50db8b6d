import { ignore } from '@/core/ignore';
import { RadarEventType, removeRadarData, setRadarData } from '@/core/storeMode';
import { type GeofenceEvents, geofencing } from '@/platform/geofencing';
import { actionCreators } from '@/store';
import { dispatch } from './dispatch';

const storeGeofenceTags = ['us-store', 'eu-store'];

/**
 * Remembers that the shopper is in a store, until they leave it. Ignores all events of a batch except the first one.
 */
function handleGeofenceEvents(batch: GeofenceEvents) {
  const [event] = batch.events;
  if (event?.type === RadarEventType.ENTERED_GEOFENCE && storeGeofenceTags.includes(event.geofence?.tag ?? '')) {
    actionCreators.appGlobal.storeMode(dispatch, batch);
    setRadarData(batch).catch(ignore);
  } else if (event?.type === RadarEventType.EXITED_GEOFENCE) {
    actionCreators.appGlobal.storeMode(dispatch, undefined);
    removeRadarData().catch(ignore);
  }
}

export const watchStoreGeofences = () => geofencing.on('events', handleGeofenceEvents);
