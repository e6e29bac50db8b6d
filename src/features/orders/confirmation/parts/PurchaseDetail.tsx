import { AnalyticsScreenName, trackOrderHistoryNavigation, trackProfileOpenSubScreen } from '@/core/analytics/account';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { showLoginPopoverModal } from '@/data/loginModal';
import { typography } from '@/design/theme';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

function openHistoryScreen(confirmedOrder: string) {
  const name = AnalyticsScreenName.OrderHistoryScreen;
  return navShowModal({ name, passProps: { confirmedOrder } }).then(() => trackProfileOpenSubScreen(name), ignore);
}

/** Only members have a purchase history, so a guest must log in first. */
function openHistoryOrLogin(order: string) {
  trackOrderHistoryNavigation('Purchase History');
  const isGuest = VellsClient.getInstance().isGuestUser();
  const show = () => openHistoryScreen(order);
  return isGuest ? showLoginPopoverModal(true, undefined, true, show).catch(ignore) : show();
}

/** A text about the order, and a button that opens the purchase history. */
export function PurchaseDetail({ order }: { order: string }) {
  const tr = useTr();
  const { showShippingOnOrderConfirmation: isListedAtOnce } = edition();
  return (
    <View style={styles.block}>
      <Text style={styles.text} testID={testIds.ReviewOrder}>
        {tr.string(isListedAtOnce ? texts.REVIEW_YOUR_ORDER : texts.REVIEW_PENDING_ORDER)}
      </Text>
      <CTAButton
        preset={CTAButtonPreset.outlineLight}
        title={tr.string(texts.PURCHASE_HISTORY)}
        automationId={testIds.PurchaseHistoryCTA}
        style={styles.button}
        onDebouncedPress={() => openHistoryOrLogin(order)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', gap: 24 },
  text: { ...typography.meta, textAlign: 'center' },
  button: { width: 263 },
});
