import { useEffect, useEffectEvent } from 'react';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { AppliedPromotions, getOrderAmounts } from '@/features/bag';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { trackCheckoutPaymentStep } from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import { PopupStep } from '@/ui/popups';
import { type Amount, AmountLines } from '@/ui/purchase';
import { checkoutEdition } from '../../editions';
import type { Checkout } from '../../model/checkout';
import { listPromoCodes } from '../../model/summary';
import type { StepProps } from '../../page/types';
import { OrderButton } from '../OrderButton';
import { Items } from './Items';
import { Payment } from './Payment';
import { Section, TextLines } from './Section';

const testIds = automation.id.SelfCheckoutSummaryDetails;
const buttonTestIds = { apple: testIds.ApplePayButton, googlePay: testIds.GooglePayButton, other: testIds.PlaceOrder };

type AmountLineName = ReturnType<typeof getOrderAmounts>[number]['line'];
const amountTestIds: Record<AmountLineName, Pick<Amount, 'automationId' | 'labelId' | 'valueId' | 'noteId'>> = {
  subtotal: { automationId: testIds.SubTotalContainer, labelId: testIds.SubTotal, valueId: testIds.SubTotalPrice },
  discount: {
    automationId: testIds.DiscountContainer,
    labelId: testIds.SummaryLabel,
    valueId: automation.id.Checkout.OrderPriceVoucherDiscount,
  },
  loyaltyVoucher: { labelId: testIds.SummaryLabel, valueId: automation.id.Cart.OrderPriceVoucherDiscount },
  giftCard: { automationId: testIds.GiftCardContainer, labelId: testIds.GiftCard },
  shipping: {
    automationId: testIds.ShippingSummaryContainer,
    labelId: testIds.Shipping,
    valueId: testIds.ShippingPrice,
  },
  giftWrap: { automationId: testIds.GiftWrapContainer, labelId: testIds.GiftWrap },
  tax: { automationId: testIds.TaxMetricsContainer, labelId: testIds.EstimatedTax, valueId: testIds.TaxPrice },
  total: {
    automationId: testIds.TotalContainer,
    labelId: testIds.TotalText,
    valueId: testIds.TotalPrice,
    noteId: testIds.IncludesVat,
  },
};

function Promotions({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const hasPromotionCards = isPromoV2Enabled(checkout.shop.features);
  const codes = hasPromotionCards || checkoutEdition().hasShortSummary ? [] : listPromoCodes(checkout);
  if (codes.length === 0) return null;
  return (
    <Section label={tr.string(trKeys.OrderConfirmation.PROMO_CODE)} automationId={testIds.PromoCodeContainer}>
      <TextLines lines={codes.map((code) => [code, testIds.PromoCode])} />
    </Section>
  );
}

/** The step that shows the whole order before it is placed. */
export function SummaryDetailsContainer({ page }: StepProps<'summary'>) {
  const tr = useTr();
  const { checkout, goTo, refusal } = page;
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const amounts = getOrderAmounts(checkout, tr, coupons).map((amount) => ({
    ...amount,
    ...amountTestIds[amount.line],
  }));
  const trackStep = useEffectEvent(() => trackCheckoutPaymentStep(checkout.cart));
  useEffect(() => void trackStep(), []);
  return (
    <PopupStep
      title={tr.string(trKeys.Checkout.PURCHASE_SUMMARY)}
      titleId={testIds.PurchaseSummaryTitle}
      onBack={() => goTo({ step: 'overview' })}
      backId={testIds.GoToSummary}
      footer={
        <View style={styles.footer}>
          {refusal && <ErrorLabel error={{ uiMessage: refusal }} />}
          <View>
            <AmountLines amounts={amounts.filter(({ isTotal }) => isTotal)} />
          </View>
          <OrderButton page={page} ids={buttonTestIds} />
        </View>
      }
    >
      <Items page={page} />
      <Payment checkout={checkout} />
      <Promotions checkout={checkout} />
      <View style={styles.amounts}>
        {amounts
          .filter(({ isTotal }) => !isTotal)
          .map(({ line, ...amount }) => (
            <View key={line}>
              <AmountLines amounts={[amount]} />
              {line === 'discount' && isPromoV2Enabled(checkout.shop.features) && (
                <AppliedPromotions {...checkout.cart} />
              )}
            </View>
          ))}
      </View>
    </PopupStep>
  );
}

const styles = StyleSheet.create({
  /** The total stays in view while the shopper scrolls. */
  footer: { gap: 8, paddingHorizontal: 24, paddingVertical: 16, borderTopWidth: 1, borderColor: palette.rulerGrey },
  amounts: { gap: 4, paddingHorizontal: 24, paddingVertical: 12 },
});
