import { palette, typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

type Props = {
  label: string;
  items: { key: string; value: string; label: string }[];
  value?: string;
  onChange: (value: string) => void;
};

export const SimpleRadioGroup = ({ label, items, value, onChange }: Props) => (
  <View role="radiogroup" aria-label={label}>
    {items.map((item) => (
      <Touchable
        key={item.key}
        role="radio"
        aria-label={item.label}
        aria-checked={item.value === value}
        hitSlop={10}
        testID={automation.id.CheckRadioGroup.RadioButton}
        style={styles.row}
        onPress={() => onChange(item.value)}
      >
        <View style={styles.ring}>{item.value === value && <View style={styles.dot} />}</View>
        <Text testID={automation.id.CheckRadioGroup.RadioLabel} style={typography.paragraph}>
          {item.label}
        </Text>
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 24 },
  ring: {
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: palette.black,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: palette.black },
});
