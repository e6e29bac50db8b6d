import { trackScan } from '@/core/analytics/scan';
import { searchInteraction } from '@/core/analytics/search';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CloseButton, CTAButton, CTAButtonPreset } from '@/ui/controls';
import type { Dismiss } from './contents';

type Props = { dismiss: Dismiss<boolean> };

/** The popup's result is true if the shopper wants to scan, and false if they press the close button. */
export function ScanToLearnPopup({ dismiss }: Props) {
  const tr = useTr();
  const answer = (value: boolean, actionDetail: string) => () => {
    void trackScan({ eventName: 'Scan Interstitial Closed', actionDetail });
    dismiss({ completed: true, value });
  };
  const scan = tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_CTA);
  return (
    <View style={styles.notice}>
      <View style={styles.close}>
        <CloseButton SvgIcon={SvgRes.Close} onDebouncedPress={answer(false, 'X')} />
      </View>
      <SvgRes.BarcodeScanner style={styles.picture} />
      <Text role="heading" style={styles.title}>
        {tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_TITLE)}
      </Text>
      <Text style={[styles.text, styles.spaced]}>{tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_CONTENT)}</Text>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={scan}
        style={styles.first}
        onDebouncedPress={answer(true, 'Scan')}
      />
    </View>
  );
}

/** The popup's result is true if the shopper wants to type the number, and false if they want to scan again. */
export function ScanToLearnErrorPopup({ dismiss }: Props) {
  const tr = useTr();
  return (
    <View style={styles.notice}>
      <View style={styles.texts}>
        <Text role="heading" style={styles.title}>
          {tr.string(trKeys.ScanToLearn.BARCODE_NOT_RECOGNIZED)}
        </Text>
        <Text style={styles.text}>{tr.string(trKeys.ScanToLearn.SCAN_ERROR_MESSAGE)}</Text>
      </View>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(trKeys.ScanToLearn.SCAN_ANOTHER_ITEM)}
        style={styles.again}
        onDebouncedPress={() => {
          void trackScan({ eventName: 'Scan Again' });
          dismiss({ completed: true, value: false });
        }}
      />
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={tr.string(trKeys.ScanToLearn.ENTER_ITEM_MANUALLY)}
        onDebouncedPress={() => {
          void trackScan({ eventName: 'Manual Barcode' });
          void searchInteraction();
          dismiss({ completed: true, value: true });
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 24, paddingBottom: 24 },
  close: { alignItems: 'flex-end', marginTop: 12, marginRight: -12 },
  picture: { alignSelf: 'center', marginBottom: 16 },
  title: { ...typography.header3, fontWeight: '800', textAlign: 'center' },
  text: { ...typography.paragraph, textAlign: 'center' },
  spaced: { marginTop: 25 },
  first: { marginTop: 24 },
  texts: { gap: 12, paddingTop: 30, paddingHorizontal: 34 },
  again: { marginTop: 10, marginBottom: 20 },
});
