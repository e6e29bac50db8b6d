import { getOrderByStoreHours } from '@/commerce/stores/hours';
import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { Touchable } from '@/ui/controls';
import { StoreDistance, useStoreDistance } from '@/ui/products';
import type { Bag } from '../model/bag';

/** The pickup store, and whether the order can still be picked up today. */
export function PickupStore({ bag: { cartStore, shop } }: { bag: Bag }) {
  const tr = useTr();
  const kilometres = useStoreDistance(cartStore?.geoPoint);
  // The text also depends on the current time. The selector creates it again after each change of the app state, even
  // if the bag has not changed.
  const hours = useAppSelector(() => getOrderByStoreHours(tr, cartStore?.weekOpeningHours, shop.orderThreshold));
  if (!cartStore) return null;
  const { displayName, storeId } = cartStore;

  const view = () => {
    const passProps = { storeRef: storeId ?? '', storeDistanceFallback: () => kilometres ?? Number.NaN, cartStore };
    return navShowModal({ name: 'StoreDetailsScreen', passProps }).catch(() => {});
  };

  return (
    <View style={styles.store}>
      <Touchable role="link" style={styles.link} onPress={view}>
        <Text style={styles.name}>{displayName}</Text>
        <StoreDistance kilometres={kilometres} />
      </Touchable>
      <Text style={styles.hours}>{hours}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  store: { gap: 4, paddingHorizontal: 24, paddingBottom: 20 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { ...typography.metaBold, color: palette.grey, textDecorationLine: 'underline' },
  hours: typography.meta,
});
