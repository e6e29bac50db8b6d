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
  const [measured, setMeasured] = useState<Place & { kilometres: number }>();
  useEffect(() => {
    let isWanted = true;
    getStoreDistanceFromCurrentLocation(latitude, longitude).then(
      (kilometres) => isWanted && setMeasured({ latitude, longitude, kilometres: Number(kilometres) }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [latitude, longitude]);
  // The last measured distance may belong to another store. Then it is not returned.
  const isOurs = measured?.latitude === latitude && measured?.longitude === longitude;
  return (isOurs && measured?.kilometres) || undefined;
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
