import { getRadarData } from '../storeMode';
import { getGlobalProperties, trackWithEvent } from '.';

export const ScanTracking = {
  AppInteraction: 'Allow Camera Services Impression',
  AllowCamera: 'Allow Camera Services Click',
} as const;

/** Sends the event only if the shopper is in a store, because the event must contain the store's name. */
async function trackIfInStore(eventName: string, eventProperties: Record<string, unknown>) {
  const batch = await getRadarData();
  const store = batch ? batch.events[0]?.geofence : undefined;
  if (!store) return;
  const { description: store_name, externalId: store_number } = store;
  await trackWithEvent(eventName, { store_name, store_number, ...getGlobalProperties(), ...eventProperties }).catch(
    () => {},
  );
}

export const trackScan = ({ eventName, actionDetail }: { eventName: string; actionDetail?: string }) =>
  trackIfInStore(eventName, { action_detail: actionDetail });

export const trackOnCameraPermission = (event: { eventName: string; interactionType?: string }) =>
  trackIfInStore(event.eventName, { interaction_type: event.interactionType });

export const trackInstoreAvailability = ({ eventName, inventory }: { eventName: string; inventory?: unknown }) =>
  trackIfInStore(eventName, { inventory });
