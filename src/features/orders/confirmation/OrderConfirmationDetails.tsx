import { useEffect } from 'react';
import { CART_TYPE, isGiftWrap } from '@/commerce/entries';
import { isSent } from '@/commerce/reservations';
import { VellsClient } from '@/core/client';
import { waitHere } from '@/core/navigation';
import { orderIsTold } from '@/data/ledger';
import { palette, typography } from '@/design/theme';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppDispatch } from '@/store';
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
import { readMemberAgain } from './readMemberAgain';

/** What happens next, as far as the edition's shop tells it. */
function NextSteps(confirmation: Confirmation) {
  const { cartType, order } = confirmation;
  const { showShippingOnOrderConfirmation: tellsDelivery } = edition();
  return (
    <View style={styles.panel}>
      {tellsDelivery && cartType !== CART_TYPE.BOPIS_ONLY && <ShippingInfoDetail order={order} />}
      {tellsDelivery && cartType !== CART_TYPE.SHIP_ONLY && <PickupInfoDetail {...confirmation} />}
      <PurchaseDetail />
    </View>
  );
}

/** Thanks for the order, says what happens next, and shows once more what was ordered. */
export function OrderConfirmationDetails(confirmation: Confirmation) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { availableCoupons, cartType, emailID, order, reservationDetails } = confirmation;
  const { showGeneralOrderConfirmation: isGeneral } = edition();
  const goods = order.entries?.filter(
    (entry) => !isGiftWrap(entry) && isSent(entry, reservationDetails?.reservationItems),
  );
  const isByEmail = Boolean(order.entries?.[0]?.egiftCardExtraInfo);
  useEffect(() => {
    void orderIsTold(VellsClient.getInstance());
    readMemberAgain(dispatch);
    // The thanks is read first. Whoever has gone on by then is asked with his next order.
    const isReading = waitHere();
    const timer = setTimeout(() => isReading() && askForReview(), 2000);
    return () => clearTimeout(timer);
  }, [dispatch]);
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text selectable style={styles.number} testID={automation.id.OrderConfirmationDetails.OrderNumber}>
        {tr.string(trKeys.OrderConfirmation.ORDER_NUMBER)}
        <Text style={styles.copied}>{(isGeneral && order.code) || order.allocatedOrderNumber || order.code}</Text>
      </Text>
      <Ruler />
      <ThankYou order={order} emailID={emailID} />
      {!isGeneral && <Overview order={order} />}
      {isGeneral && !isByEmail && <NextSteps {...confirmation} order={{ ...order, entries: goods }} />}
      <OrderLines entries={goods ?? []} />
      {/* A bag keeps its address when all that is left in it is fetched from a store. */}
      {!isByEmail && cartType !== CART_TYPE.BOPIS_ONLY && <ShippingAddress order={order} />}
      {!isGeneral && <DeliveryMethod {...confirmation} />}
      <Payment order={order} />
      <Amounts order={order} availableCoupons={availableCoupons} />
      {!isGeneral && <CoinsSpent {...confirmation} />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  content: { gap: 24, paddingHorizontal: 32, paddingVertical: 24 },
  number: { ...typography.header4, textAlign: 'center' },
  // All of it at a tap, and nothing else.
  copied: { userSelect: 'all' },
  panel: { gap: 32, marginHorizontal: -32, padding: 32, backgroundColor: palette.rulerGrey },
});
