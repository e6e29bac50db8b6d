import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, ErrorLabel, type ShownError } from '@/ui/controls';
import { getPaymentErrorText } from '../refusals';

/** Replaces a page that cannot be shown, or that has ended without a payment. */
export function PaymentError({ error, onBack }: { error?: ShownError; onBack: () => void }) {
  const tr = useTr();
  return (
    <View style={styles.page}>
      <ErrorLabel error={{ uiMessage: getPaymentErrorText(error?.uiMessage, tr) }} />
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={tr.string(trKeys.Navigation.BACK).toUpperCase()}
        onDebouncedPress={onBack}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { padding: 24, gap: 16 } });
