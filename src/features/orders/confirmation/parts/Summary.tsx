import { getPaymentValue, PaymentMode } from '@/commerce/payment';
import { palette, typography } from '@/design/theme';
import { amountsToPay } from '@/features/bag';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PlacedOrder } from '@/records/order';
import { useAppSelector } from '@/store';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { AddressLines, AmountLines, PaymentDetailsUI } from '@/ui/purchase';
import { Section } from './Section';

const ids = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

/** Where it is sent, unless it is fetched or comes by e-mail. */
export const ShippingAddress = ({ order: { deliveryAddress } }: { order: PlacedOrder }) =>
  deliveryAddress?.line1 ? (
    <Section title={texts.SHIPPING} titleId={ids.Shipping}>
      <AddressLines address={deliveryAddress} automationId={ids.AddressLineOne} />
    </Section>
  ) : null;

/** How it was paid: with a gift card as well, or with that alone. */
export function Payment({ order }: { order: PlacedOrder }) {
  const methods = useAppSelector(({ paymentInfos }) => paymentInfos.data.applicable_payment_methods);
  const { additionalPaymentInfos = [], deliveryAddress, paymentInfo, paymentMethod, totalPriceWithTax } = order;
  if (!paymentMethod) return null;
  const { code, name: nameInOrder } = paymentInfo?.cardType ?? {};
  // Whoever comes back from his bank to an app that starts anew has no list yet, but the order names its own way.
  const name = getPaymentValue(paymentMethod, methods) || (code === paymentMethod && nameInOrder);
  return (
    <Section title={texts.PAYMENT_INFO} titleId={ids.PaymentInfo}>
      {additionalPaymentInfos.map(({ number }) => (
        <PaymentDetailsUI
          key={number}
          paymentMode={PaymentMode.giftcard}
          expressPaymentDetails={{ cardNumber: number?.slice(-4) }}
        />
      ))}
      {name ? (
        <Text style={typography.meta}>{name}</Text>
      ) : (
        paymentMethod !== PaymentMode.giftcard && (
          <PaymentDetailsUI
            paymentMode={paymentMethod}
            expressPaymentDetails={{ ...paymentInfo, cardType: paymentInfo?.cardType ?? { code: paymentMethod } }}
            orderTotal={totalPriceWithTax?.value}
            deliveryAddress={deliveryAddress}
          />
        )
      )}
    </Section>
  );
}

const lineIds: Readonly<Partial<Record<string, string>>> = {
  subtotal: ids.SubTotal,
  discount: automation.id.Cart.OrderPriceVoucherDiscount,
  loyaltyVoucher: automation.id.Cart.OrderPriceVoucherDiscount,
  giftWrap: automation.id.SelfCheckoutSummaryDetails.GiftWrap,
  shipping: ids.DeliveryCost,
  tax: ids.TaxValue,
  total: ids.TotalCost,
};

/** What it cost, as the checkout has told it. */
export function Amounts({ order, availableCoupons }: Pick<Confirmation, 'order' | 'availableCoupons'>) {
  const tr = useTr();
  const user = useAppSelector((state) => state.user.data);
  if (!order.totalPriceWithTax) return null;
  const amounts = amountsToPay({ cart: order, entries: order.entries ?? [], user }, tr, availableCoupons);
  return (
    <View style={styles.amounts}>
      <AmountLines
        amounts={amounts
          // What is fetched has no delivery to pay for.
          .filter(({ value }) => value)
          .map(({ line, ...amount }) => ({ ...amount, automationId: lineIds[line] }))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  amounts: { paddingTop: 16, borderTopWidth: 1, borderColor: palette.rulerGrey },
});
