import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { CheckoutStyles } from '@/ui/styles';
import { totalText } from '../model/totals';

type Props = { onGoToSummary: () => unknown; disabled?: boolean };

/** The row of the checkout that leads to the summary, with what is left to pay. */
export function SummaryOverviewContainer({ onGoToSummary, disabled }: Props) {
  const tr = useTr();
  const cart = useAppSelector((state) => state.cart.data);
  return (
    <Touchable
      role="button"
      disabled={disabled}
      aria-disabled={disabled}
      testID={automation.id.Checkout.PurchaseSummaryContainer}
      style={disabled ? CheckoutStyles.sectionRowDisabled : CheckoutStyles.sectionRow}
      onPress={onGoToSummary}
    >
      <Text style={CheckoutStyles.textPrimary}>{tr.string(trKeys.Checkout.PURCHASE_SUMMARY)}</Text>
      <View style={CheckoutStyles.sectionRight}>
        <Text style={CheckoutStyles.sectionRightText}>
          {cart.totalPriceWithTaxMinusGiftCard?.formattedValue || totalText(cart)}
        </Text>
        <SvgRes.Add aria-hidden />
      </View>
    </Touchable>
  );
}
