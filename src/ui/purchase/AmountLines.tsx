import { palette, typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';

export type Amount = {
  label: string;
  /** The amount, formatted with its currency. Empty while it is not known yet. */
  value?: string;
  /** Shown in brackets after the label. */
  textInBrackets?: string;
  /**
   * Shown below the label. The total's note is about tax. The other notes name what reduces the price, such as a
   * promotion code.
   */
  note?: string;
  isTotal?: boolean;
  automationId?: string;
  labelId?: string;
  valueId?: string;
  noteId?: string;
};

/** The costs of a bag or an order, line by line. Screen readers announce each line as a whole. */
export const AmountLines = ({ amounts }: { amounts: readonly Amount[] }) =>
  amounts.map((amount) => (
    <View
      key={amount.label}
      accessible
      aria-label={[amount.label, amount.textInBrackets, amount.note, amount.value].filter(Boolean).join(' ')}
      testID={amount.automationId}
      style={styles.line}
    >
      <Text testID={amount.labelId} style={[styles.label, amount.isTotal && styles.total]}>
        {amount.label}
        {Boolean(amount.textInBrackets) && (
          <Text style={styles.note} testID={amount.noteId}>{` (${amount.textInBrackets})`}</Text>
        )}
        {Boolean(amount.note) && (
          <Text style={amount.isTotal ? styles.note : styles.reduction} testID={amount.noteId}>
            {`\n${amount.note}`}
          </Text>
        )}
      </Text>
      <Text testID={amount.valueId} style={[styles.value, amount.isTotal && styles.total]}>
        {amount.value}
      </Text>
    </View>
  ));

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 16, paddingVertical: 6 },
  label: { ...typography.meta, flexShrink: 1 },
  // Moves below the label if a large font leaves no space beside it.
  value: { ...typography.meta, flexGrow: 1, flexShrink: 1, flexBasis: 100, textAlign: 'right' },
  total: typography.header3,
  note: typography.info,
  reduction: { ...typography.meta, color: palette.darkGreen },
});
