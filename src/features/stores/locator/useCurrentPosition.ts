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
  const [here, setHere] = useState<Coordinate>();
  const [isRefused, setIsRefused] = useState(false);
  useEffect(() => {
    let isGone = false;
    const look = async (isAllowed: boolean) => {
      const position = isAllowed ? await getCurrentLocation() : undefined;
      if (isGone) return;
      setIsRefused(!position);
      if (position) setHere({ latitude: position.coords.latitude, longitude: position.coords.longitude });
    };
    requestLocationPermission().then((isAllowed) => {
      if (!isAllowed && !isGone) showLocationOffAlert().catch(ignore);
      return look(isAllowed);
    }, ignore);
    const sub = appState.onChange((state) => {
      if (state === 'active') getRequiredPermission({ checkType: 'location' }).then(look, ignore);
    });
    return () => {
      isGone = true;
      sub.remove();
    };
  }, []);
  return { here, isRefused };
}
