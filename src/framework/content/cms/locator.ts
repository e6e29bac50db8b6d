import { getCurrentLocation, getRadarLocation } from '@/core/location';
import { requestLocationPermission } from '@/core/permissions';
import type { Coordinates } from '@/platform/geofencing';

/** Finds the phone's location, for content that is targeted at a location. */
export class Locator {
  /** If false, only shoppers who have already given permission are located. */
  shouldPromptForGelolocationPermission = false;
  /** If true, asks the location service when the phone cannot determine its location. */
  shouldFallbackToGeoIP = false;

  async getCurrentLocation(): Promise<Coordinates> {
    if (this.shouldPromptForGelolocationPermission) await requestLocationPermission();
    const coordinates =
      (await getCurrentLocation())?.coords ?? (this.shouldFallbackToGeoIP ? await getRadarLocation() : undefined);
    if (!coordinates) throw new Error('The phone does not tell where it is');
    return coordinates;
  }
}
