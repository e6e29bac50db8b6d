import { makePhoneCallToStore, navigateToLocation } from '@/commerce/stores/externalApps';
import { formatStoreAddress, formatStorePhone } from '@/commerce/stores/labels';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { trackStoreDetails } from '../analytics';

const testIds = automation.id.StoreDetails;
const texts = trKeys.StoreDetails;

/** The address and the phone number of the store. The links open the phone's own apps for directions and calls. */
export function StoreDetailRowsWithCTA({ store }: { store: Partial<FoundStore> }) {
  const tr = useTr();
  const { phone, storeName } = store;
  const goThere = () => {
    trackStoreDetails({ cta: 'get directions', store: storeName });
    navigateToLocation(store);
  };
  const call = () => {
    if (!phone) return;
    trackStoreDetails({ cta: 'call store', store: storeName });
    makePhoneCallToStore(phone);
  };
  return (
    <View style={styles.section} testID={testIds.StoreDetails}>
      <StoreDetailRow
        value={formatStoreAddress(store)}
        valueId={testIds.StoreName}
        label={tr.string(texts.GET_DIRECTIONS)}
        labelId={testIds.GetDirections}
        onPress={goThere}
      />
      <StoreDetailRow
        value={formatStorePhone(phone ?? '')}
        valueId={testIds.PhoneNumber}
        label={tr.string(texts.CALL_STORE)}
        labelId={testIds.CallStore}
        onPress={call}
      />
    </View>
  );
}

type RowProps = { value: string; valueId: string; label: string; labelId: string; onPress: () => void };

const StoreDetailRow = ({ value, valueId, label, labelId, onPress }: RowProps) => (
  <View style={styles.row} testID={format(testIds.StoreDetailsRow, { index: value })}>
    <Text style={styles.value} testID={valueId}>
      {value}
    </Text>
    <Touchable role="button" aria-label={label} hitSlop={12} testID={labelId} style={styles.action} onPress={onPress}>
      <Text style={styles.link}>{label}</Text>
    </Touchable>
  </View>
);

const styles = StyleSheet.create({
  section: { gap: 16 },
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  value: { ...typography.meta, width: '65%', lineHeight: 20 },
  action: { width: '35%', alignItems: 'flex-end' },
  link: { ...typography.meta, lineHeight: 20, textAlign: 'right', textDecorationLine: 'underline' },
});
