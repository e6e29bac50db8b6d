import { PaymentMode } from '@/commerce/payment';
import { formatCurrencyValue } from '@/core/money';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../../model/checkout';
import { isTooMuchCash } from '../../model/indianRules';
import { PaymentPrivacyInfo } from '../../steps/PrivacyNotice';

const texts = trKeys.Checkout;
const testIds = automation.id.PaymentDetails;

/** Notes about cash on delivery, and the terms that the shopper accepts. */
export function PaymentNotes({ checkout, mode }: { checkout: Checkout; mode?: string }) {
  const tr = useTr();
  const amount = checkout.shop.sitePreferencesforAMAmarket?.c_codEnableAmount ?? 0;
  return (
    <View style={styles.notes}>
      {isTooMuchCash(checkout) && (
        <Text style={CheckoutStyles.textNotice} testID={testIds.PaymentCODAmount}>
          {tr.string(texts.PAYMENT_COD_NOTICE, { amount: formatCurrencyValue(amount) })}
        </Text>
      )}
      {mode === PaymentMode.cod && (
        <Text style={CheckoutStyles.textNotice} testID={testIds.PaymentCodNote}>
          {tr.string(texts.PAYMENT_COD_NOTE)}
        </Text>
      )}
      <View style={styles.privacy}>
        <PaymentPrivacyInfo />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notes: { gap: 8, paddingTop: 8 },
  /** The notice has its own margins, so this cancels those of the step. */
  privacy: { marginHorizontal: -24 },
});
