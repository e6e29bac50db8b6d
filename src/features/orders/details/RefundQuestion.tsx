import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { Popover, PopoverPlacement, StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import type { Question } from './purchasePage';

/** A question about a refund. A press on it shows the answer in a bubble below. */
export const RefundQuestion = ({ answer, ids, onOpen, text, title }: Question) => (
  <Popover
    placement={PopoverPlacement.BOTTOM}
    from={
      <Touchable role="button" style={styles.question} testID={ids.row} onPress={onOpen}>
        <Text style={styles.text} testID={ids.text}>
          {text}
        </Text>
        <SvgRes.InfoIcon aria-hidden width={20} height={20} testID={ids.icon} />
      </Touchable>
    }
  >
    <View style={styles.answer}>
      <Text role="heading" style={typography.header4} testID={ids.title}>
        {title}
      </Text>
      <Text style={typography.meta} testID={ids.answer}>
        {answer}
      </Text>
    </View>
  </Popover>
);

const styles = StyleSheet.create({
  question: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
  text: { ...typography.metaBold, color: palette.denim },
  answer: { gap: 8, padding: 16 },
});
