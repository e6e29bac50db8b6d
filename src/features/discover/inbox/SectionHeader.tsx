import { typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = {
  leftText: string;
  /** The text of the link to the full list. */
  rightText?: string;
  onDebouncedPress?: () => void;
  leftAutomationId?: string;
  rightAutomationId?: string;
};

export const SectionHeader = ({ leftText, rightText, onDebouncedPress, ...ids }: Props) => (
  <View style={styles.row}>
    <Text role="heading" testID={ids.leftAutomationId} style={styles.left}>
      {leftText}
    </Text>
    {rightText && (
      <Touchable
        role="link"
        aria-label={rightText}
        hitSlop={14}
        testID={ids.rightAutomationId}
        onPress={onDebouncedPress}
      >
        <Text style={typography.meta}>{rightText}</Text>
      </Touchable>
    )}
  </View>
);

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', marginBottom: 20 },
  left: { ...typography.header4, flexGrow: 1 },
});
