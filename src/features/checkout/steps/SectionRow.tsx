import { SvgRes } from '@/design/resources';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { CheckoutStyles } from '@/ui/styles';

type Props = {
  title: string;
  /** The current choice, or a text that asks the shopper to choose. */
  lines: readonly (string | false | undefined)[];
  disabled?: boolean;
  automationId?: string;
  onPress: () => void;
};

/** A row of the overview, which leads to its step. */
export const SectionRow = ({ title, lines, disabled, automationId, onPress }: Props) => (
  <Touchable
    role="button"
    disabled={disabled}
    aria-disabled={disabled}
    testID={automationId}
    style={disabled ? CheckoutStyles.sectionRowDisabled : CheckoutStyles.sectionRow}
    onPress={onPress}
  >
    <Text style={CheckoutStyles.textPrimary}>{title}</Text>
    <View style={CheckoutStyles.sectionRight}>
      <View style={styles.lines}>
        {lines.map(
          (line, index) =>
            line && (
              // biome-ignore lint/suspicious/noArrayIndexKey: two lines of an address can be equal
              <Text key={index} style={CheckoutStyles.sectionRightText}>
                {line}
              </Text>
            ),
        )}
      </View>
      <SvgRes.Add aria-hidden />
    </View>
  </Touchable>
);

const styles = StyleSheet.create({ lines: { flexShrink: 1, gap: 4, marginLeft: 16 } });
