import { palette, typography } from '@/design/theme';
import { StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';

/** Explains why the last tap had no effect, for example a tap on "Add to bag" without a size. */
export const Remark = ({ text }: { text?: string }) =>
  text ? (
    <Text
      role="alert"
      aria-live="polite"
      style={styles.remark}
      testID={automation.id.ProductDisplay.ProductSelectSizeErrorMessage}
    >
      {text}
    </Text>
  ) : null;

const styles = StyleSheet.create({ remark: { ...typography.meta, color: palette.darkRed, marginTop: 16 } });
