import { isLoyaltyEnabled } from '@/core/appType';
import { VellsClient } from '@/core/client';
import { navShowModal } from '@/core/navigation';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PlacedOrder } from '@/records/order';
import { useAppSelector } from '@/store';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { joinTexts } from '../../parts/conditionalList';
import { TextParts } from '../../parts/TextParts';
import { getCoinsSpent } from '../model/coins';
import { formatDeliveryDay } from '../model/delivery';
import { Section } from './Section';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

/** The number of products, the total, and a link to the order on the web site. */
export function Overview({ order: { totalItems, totalPriceWithTax } }: { order: PlacedOrder }) {
  const tr = useTr();
  const headerTitle = tr.string(texts.MANAGE_ORDER);
  function manageOrder() {
    const client = VellsClient.getInstance();
    const country = client.getAppCountry().toUpperCase();
    const url = tr.string(texts.MANAGE_ORDER_LINK, { country, languageCode: client.getLanguageCode() });
    return navShowModal({ name: 'WebViewScreen', passProps: { url, headerTitle } }).catch(() => {});
  }
  return (
    <Section title={texts.YOUR_ORDER} titleId={testIds.YourOrder}>
      {totalPriceWithTax && (
        <Text style={typography.meta} testID={testIds.Items}>
          {`${totalItems}${tr.string(totalItems === 1 ? texts.ORDER_SUMMARY_ONE : texts.ORDER_SUMMARY)}${totalPriceWithTax.formattedValue}`}
        </Text>
      )}
      <TextWithVellsUnderline
        label={headerTitle}
        automationId={testIds.ManageOrder}
        style={styles.link}
        onDebouncedPress={manageOrder}
      />
    </Section>
  );
}

/** The delivery mode with its cost and the delivery date. */
export function DeliveryMethod(confirmation: Confirmation) {
  const tr = useTr();
  const day = useAppSelector(() => formatDeliveryDay(confirmation, tr));
  const { deliveryCost, deliveryMode } = confirmation.order;
  if (!deliveryCost || !deliveryMode) return null;
  return (
    <Section title={texts.DELIVERY_METHOD} titleId={testIds.DeliveryMethod}>
      <View style={styles.row}>
        <Text style={typography.metaBold} testID={testIds.DeliveryCost}>
          {deliveryCost.formattedValue}
        </Text>
        <Text style={typography.meta} testID={testIds.DeliveryMode}>
          {deliveryMode.name}
        </Text>
      </View>
      {Boolean(day) && (
        <Text style={typography.meta} testID={testIds.EstDeliveryDateLabel}>
          {tr.string(trKeys.Checkout.EST_DELIVERY_DATE)}
          <Text style={typography.metaBold} testID={testIds.EstDeliveryDate}>
            {day}
          </Text>
        </Text>
      )}
    </Section>
  );
}

export function CoinsSpent(confirmation: Confirmation) {
  const tr = useTr();
  const spent = isLoyaltyEnabled() ? getCoinsSpent(confirmation) : undefined;
  if (!spent) return null;
  const parts = [
    { text: String(spent.coins), id: testIds.VocharPoints, isBold: true },
    { text: tr.string(texts.COINS_SPENT_ON), id: testIds.CoinsSpentOn },
    { text: spent.amount, id: testIds.Amount },
    { text: tr.string(texts.VOUCHER_DISCOUNT), id: testIds.VocherDiscount },
  ];
  return (
    <Text style={styles.coins} testID={testIds.MemberShipDetails}>
      <TextParts {...joinTexts(parts, '')} />
    </Text>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start' },
  row: { flexDirection: 'row', gap: 12 },
  coins: { ...typography.meta, textAlign: 'center' },
});
