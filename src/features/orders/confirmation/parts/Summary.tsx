import { getCouponDiscount, getTotalDiscountMinusVouchers } from '@/commerce/vouchers';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import type { PlacedOrder } from '@/records/order';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { AddressLines, type Amount, AmountLines, PaymentDetailsUI } from '@/ui/purchase';
import { Section } from './Section';

const testIds = automation.id.OrderConfirmationDetails;
const { Bag, OrderConfirmation: texts } = trKeys;

export const ShippingAddress = ({ order: { deliveryAddress } }: { order: PlacedOrder }) =>
  deliveryAddress?.line1 ? (
    <Section title={texts.SHIPPING} titleId={testIds.Shipping}>
      <AddressLines
        address={deliveryAddress}
        lineIds={{
          name: testIds.FullName,
          line1: testIds.AddressLineOne,
          line2: testIds.AddressLineTwo,
          town: testIds.TownCityPostalCode,
        }}
      />
    </Section>
  ) : null;

export function Payment({ order: { paymentInfo, paymentMethod } }: { order: PlacedOrder }) {
  if (!paymentMethod) return null;
  const cardType = paymentInfo?.cardType ?? { code: paymentMethod };
  return (
    <Section title={texts.PAYMENT_INFO} titleId={testIds.PaymentInfo} testID={testIds.PaymentInfo}>
      <PaymentDetailsUI paymentMode={paymentMethod} expressPaymentDetails={{ ...paymentInfo, cardType }} />
    </Section>
  );
}

export function Amounts({ order, availableCoupons }: Pick<Confirmation, 'order' | 'availableCoupons'>) {
  const tr = useTr();
  const { appliedVouchers, deliveryCost, subTotal, totalDiscounts, totalPriceWithTax } = order;
  if (!totalPriceWithTax) return null;
  const discount = getTotalDiscountMinusVouchers(totalDiscounts, appliedVouchers, availableCoupons);
  const voucher = getCouponDiscount(totalDiscounts, appliedVouchers, availableCoupons);
  const createDiscountLine = (label: string, amount: string): Amount => ({
    label,
    value: tr.string(Bag.MINUS) + amount,
    labelId: testIds.DiscountLabel,
    valueId: automation.id.Cart.OrderPriceVoucherDiscount,
  });
  const amounts: Amount[] = [
    {
      label: tr.string(texts.SUBTOTAL),
      value: subTotal?.formattedValue,
      labelId: testIds.SubTotalLabel,
      valueId: testIds.SubTotal,
    },
    ...(discount ? [createDiscountLine(tr.string(Bag.DISCOUNT), discount)] : []),
    ...(voucher ? [createDiscountLine(tr.string(Bag.LOYALTY_VOUCHER).toUpperCase(), voucher)] : []),
    {
      label: tr.string(texts.SHIPPING_SUMMARY),
      value: deliveryCost?.formattedValue,
      labelId: testIds.ShippingSummery,
      valueId: testIds.DeliveryCost,
    },
    {
      label: tr.string(texts.TOTAL),
      note: tr.string(Bag.INCLUDES_VAT),
      value: totalPriceWithTax.formattedValue,
      isTotal: true,
      labelId: testIds.Total,
      noteId: testIds.IncludesVat,
      valueId: testIds.TotalCost,
    },
  ];
  return (
    <View style={styles.amounts}>
      <AmountLines amounts={amounts} />
    </View>
  );
}

const styles = StyleSheet.create({
  amounts: { paddingTop: 16, borderTopWidth: 1, borderColor: palette.rulerGrey },
});
