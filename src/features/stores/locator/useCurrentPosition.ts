import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { getCurrentLocation } from '@/core/location';
import { getRequiredPermission, requestLocationPermission, showLocationOffAlert } from '@/core/permissions';
import { appState } from '@/platform/device';
import type { Coordinate } from '@/platform/map';

/**
 * Returns the position of the phone. If the shopper allows access only later, in the phone's settings, the position is
 * found as soon as the shopper returns to the app.
 */
export function useCurrentPosition() {
  const [coordinates, setCoordinates] = useState<Coordinate>();
  const [isRefused, setIsRefused] = useState(false);
  useEffect(() => {
    let isUnmounted = false;
    const updatePosition = async (isAllowed: boolean) => {
      // The search may take some time, and the page must not ask for access meanwhile.
      if (isAllowed) setIsRefused(false);
      const position = isAllowed ? await getCurrentLocation() : undefined;
      if (isUnmounted) return;
      setIsRefused(!position);
      if (position) setCoordinates({ latitude: position.coords.latitude, longitude: position.coords.longitude });
    };
    requestLocationPermission().then((isAllowed) => {
      if (!isAllowed && !isUnmounted) showLocationOffAlert().catch(ignore);
      return updatePosition(isAllowed);
    }, ignore);
    const sub = appState.onChange((state) => {
      if (state === 'active') getRequiredPermission({ checkType: 'location' }).then(updatePosition, ignore);
    });
    return () => {
      isUnmounted = true;
      sub.remove();
    };
  }, []);
  return { coordinates, isRefused };
}
