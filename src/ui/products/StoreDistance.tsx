import { useEffect, useState } from 'react';
import { formatMeasuredDistance } from '@/commerce/stores/labels';
import { getStoreDistanceFromCurrentLocation } from '@/commerce/stores/nearby';
import { typography } from '@/design/theme';
import { useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Place = { latitude?: number; longitude?: number };

/**
 * Returns the distance from the phone to the store in kilometres, as soon as it is known. Does not ask for the location
 * permission: without it, the distance stays unknown.
 */
export function useStoreDistance({ latitude, longitude }: Place = {}): number | undefined {
  const [distance, setDistance] = useState<Place & { kilometres: number }>();
  useEffect(() => {
    let isCurrent = true;
    getStoreDistanceFromCurrentLocation(latitude, longitude).then(
      (kilometres) => isCurrent && setDistance({ latitude, longitude, kilometres: Number(kilometres) }),
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [latitude, longitude]);
  // The last measured distance may belong to another store. Then it is not returned.
  const isSameStore = distance?.latitude === latitude && distance?.longitude === longitude;
  return (isSameStore && distance?.kilometres) || undefined;
}

export function StoreDistance({ kilometres }: { kilometres?: number }) {
  const tr = useTr();
  if (kilometres === undefined) return null;
  return (
    <Text style={styles.distance} testID={automation.id.ProductDisplay.StoreMeasures}>
      {formatMeasuredDistance(tr, kilometres)}
    </Text>
  );
}

const styles = StyleSheet.create({ distance: { ...typography.info, marginTop: 4 } });
