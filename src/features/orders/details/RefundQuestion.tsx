import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { Popover, PopoverPlacement, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import type { Question } from './page';

const ids = automation.id.OrderHistoryDetailsOnline;

/** The question is the button: a press shows the answer below it. */
export const RefundQuestion = ({ answer, onOpen, text, title }: Question) => (
  <Popover
    placement={PopoverPlacement.BOTTOM}
    from={
      <Touchable role="button" style={styles.question} testID={ids.RefundTitle} onPress={onOpen}>
        <Text style={styles.text}>{text}</Text>
        <SvgRes.InfoIcon aria-hidden width={20} height={20} />
      </Touchable>
    }
  >
    <View style={styles.answer}>
      <Text role="heading" style={typography.header4}>
        {title}
      </Text>
      <Text style={typography.meta} testID={ids.RefundText}>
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
