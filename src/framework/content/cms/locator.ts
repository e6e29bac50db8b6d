import { getCurrentLocation, getRadarLocation } from '@/core/location';
import { requestLocationPermission } from '@/core/permissions';
import type { Coordinates } from '@/platform/geofencing';

/** Tells where the phone is, for content that is meant for a place. */
export class Locator {
  /** Else only those who have agreed before are located. */
  shouldPromptForGelolocationPermission = false;
  /** Takes what the location service knows where the phone itself cannot tell. */
  shouldFallbackToGeoIP = false;

  async getCurrentLocation(): Promise<Coordinates> {
    if (this.shouldPromptForGelolocationPermission) await requestLocationPermission();
    const found =
      (await getCurrentLocation())?.coords ?? (this.shouldFallbackToGeoIP ? await getRadarLocation() : undefined);
    if (!found) throw new Error('The phone does not tell where it is');
    return found;
  }
}
