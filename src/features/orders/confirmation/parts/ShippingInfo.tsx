import { isPreOrderBackOrderCart } from '@/commerce/entries';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PlacedOrder } from '@/records/order';
import { automation } from '@/ui/automation';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

/** The delivery date. For pre-orders and back-orders, a general text is shown instead. */
export function ShippingInfoDetail({ order: { entries = [], estimatedDeliveryDate } }: { order: PlacedOrder }) {
  const tr = useTr();
  if (isPreOrderBackOrderCart(entries))
    return (
      <Text style={styles.text} testID={testIds.PreBackOrderInfo}>
        {tr.string(entries.length > 1 ? texts.PRE_BACK_SHIPPING_INFO_PLURAL : texts.PRE_BACK_SHIPPING_INFO_SINGULAR)}
      </Text>
    );
  return (
    <View style={styles.date}>
      <Text style={styles.text} testID={testIds.ShippingInfoText}>
        {tr.string(texts.SHIPPING_INFO)}
      </Text>
      <Text style={styles.day} testID={testIds.Date}>
        {estimatedDeliveryDate}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  date: { gap: 8 },
  text: { ...typography.meta, textAlign: 'center' },
  day: { ...typography.metaBold, textAlign: 'center' },
});
