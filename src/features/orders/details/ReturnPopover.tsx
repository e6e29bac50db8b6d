import { useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Icon, Touchable } from '@/ui/controls';
import type { Question } from './purchasePage';

/** A question whose answer opens as a card below it, and moves the rest of the page down. */
export function ReturnPopover({ answer, ids, text, title }: Question) {
  const tr = useTr();
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      <Touchable
        role="button"
        aria-expanded={isShown}
        style={styles.question}
        testID={ids.row}
        onPress={() => setIsShown(true)}
      >
        <Text style={typography.paragraph} testID={ids.text}>
          {text}
        </Text>
        <SvgRes.Question aria-hidden width={20} height={20} testID={ids.icon} />
      </Touchable>
      {isShown && (
        <View style={styles.card}>
          <View style={styles.bar}>
            <Icon
              SvgIcon={SvgRes.CloseDark}
              accessibilityLabel={tr.string(trKeys.Common.CLOSE)}
              onDebouncedPress={() => setIsShown(false)}
            />
          </View>
          <Text role="heading" style={styles.title} testID={ids.title}>
            {title}
          </Text>
          <Text style={styles.answer} testID={ids.answer}>
            {answer}
          </Text>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  question: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  card: { borderRadius: 8, backgroundColor: palette.white, boxShadow: '3px 3px 5px rgba(0, 0, 0, 0.2)' },
  bar: { alignItems: 'flex-end' },
  title: { ...typography.header3, fontSize: 16, minHeight: 25, marginHorizontal: 32 },
  answer: { ...typography.paragraph, marginLeft: 32, marginRight: 60, marginBottom: 30 },
});
