import { useEffect, useState } from 'react';
import { formatMeasuredDistance } from '@/commerce/stores/labels';
import { getStoreDistanceFromCurrentLocation } from '@/commerce/stores/nearby';
import { typography } from '@/design/theme';
import { useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';

/** How far the store is from here. Nothing where the phone may not tell; nobody is asked for it. */
export function StoreDistance({ latitude, longitude }: { latitude?: number; longitude?: number }) {
  const tr = useTr();
  const [measured, setMeasured] = useState<{ latitude?: number; longitude?: number; kilometres: string }>();
  useEffect(() => {
    let isWanted = true;
    getStoreDistanceFromCurrentLocation(latitude, longitude).then(
      (kilometres) => isWanted && setMeasured({ latitude, longitude, kilometres }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [latitude, longitude]);
  // What was measured for another store is not shown beside this one.
  if (!measured?.kilometres || measured.latitude !== latitude || measured.longitude !== longitude) return null;
  return (
    <Text style={styles.distance} testID={automation.id.ProductDisplay.StoreMeasures}>
      {formatMeasuredDistance(tr, Number(measured.kilometres))}
    </Text>
  );
}

const styles = StyleSheet.create({ distance: { ...typography.info, marginTop: 4 } });
