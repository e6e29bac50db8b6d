import { useEffect } from 'react';
import { CART_TYPE, isPreOrderBackOrderCart } from '@/commerce/entries';
import { markOrderAsSeen } from '@/data/openPayment';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { Ruler } from '@/ui/controls';
import { askForReview } from './askForReview';
import { CoinsSpent, DeliveryMethod, Overview } from './parts/EuropeanDetails';
import { OrderLines } from './parts/OrderLines';
import { PickupInfoDetail } from './parts/PickupInfo';
import { PurchaseDetail } from './parts/PurchaseDetail';
import { ShippingInfoDetail } from './parts/ShippingInfo';
import { Amounts, Payment, ShippingAddress } from './parts/Summary';
import { ThankYou } from './parts/ThankYou';

/** Thanks the shopper for the order. Some editions also show delivery and pickup details here. */
function Thanks(confirmation: Confirmation) {
  const { cartType, emailID, order } = confirmation;
  const { showShippingOnOrderConfirmation: tellsDelivery } = edition();
  const isByEmail = Boolean(order.entries?.[0]?.egiftCardExtraInfo);
  // If the app could not load the order, the delivery date is unknown and not shown.
  const hasDay = Boolean(order.estimatedDeliveryDate) || isPreOrderBackOrderCart(order.entries);
  return (
    <>
      <Ruler />
      <ThankYou order={order} emailID={emailID} />
      {!isByEmail && (
        <View style={styles.panel}>
          {tellsDelivery && hasDay && cartType !== CART_TYPE.BOPIS_ONLY && (
            <>
              <ShippingInfoDetail order={order} />
              <Ruler style={styles.rule} />
            </>
          )}
          {tellsDelivery && cartType !== CART_TYPE.SHIP_ONLY && (
            <>
              <PickupInfoDetail {...confirmation} />
              <Ruler style={styles.rule} />
            </>
          )}
          <PurchaseDetail order={order.code} />
        </View>
      )}
    </>
  );
}

/** The full summary of the order: products, address, payment and amounts. */
function Summary(confirmation: Confirmation) {
  const { availableCoupons, order } = confirmation;
  return (
    <>
      <Overview order={order} />
      <OrderLines entries={order.entries ?? []} />
      <ShippingAddress order={order} />
      <DeliveryMethod {...confirmation} />
      <Payment order={order} />
      <Amounts order={order} availableCoupons={availableCoupons} />
      <CoinsSpent {...confirmation} />
    </>
  );
}

export function OrderConfirmationDetails(confirmation: Confirmation) {
  const tr = useTr();
  const { allocatedOrderNumber, code } = confirmation.order;
  const { showGeneralOrderConfirmation: isGeneral } = edition();
  useEffect(() => {
    void markOrderAsSeen();
    void askForReview();
  }, []);
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text style={styles.number} testID={automation.id.OrderConfirmationDetails.OrderNumber}>
        {tr.string(trKeys.OrderConfirmation.ORDER_NUMBER) + ((isGeneral && code) || allocatedOrderNumber || code)}
      </Text>
      {isGeneral ? <Thanks {...confirmation} /> : <Summary {...confirmation} />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  content: { gap: 24, paddingHorizontal: 32, paddingVertical: 24 },
  number: { ...typography.header4, textAlign: 'center' },
  rule: { backgroundColor: palette.black, opacity: 0.4 },
  panel: { gap: 32, marginHorizontal: -32, padding: 32, backgroundColor: palette.rulerGrey },
});
