import { use } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { KeyboardBar, keyboard, StyleSheet, Text, View } from '@/platform/ui';
import { Icon, Touchable } from '@/ui/controls';
import { FormNavContext } from './navigation';

/**
 * A toolbar above the keyboard of an iPhone. That keyboard has no key for the previous field, and its number pad has no
 * return key at all.
 */
export function TopOfKeyboard({ inputAccessoryViewID }: { inputAccessoryViewID?: string }) {
  const tr = useTr();
  const { focusedFieldIndex, fieldCount, prev, next } = use(FormNavContext);
  if (device.os !== 'ios') return null;
  const arrows = [
    { label: trKeys.ImageAltText.PREVIOUS_FIELD, turn: styles.up, isOff: focusedFieldIndex === 0, press: prev },
    {
      label: trKeys.ImageAltText.NEXT_FIELD,
      turn: styles.down,
      isOff: focusedFieldIndex === fieldCount - 1,
      press: next,
    },
  ];
  return (
    <KeyboardBar>
      <View id={inputAccessoryViewID} style={styles.bar}>
        {arrows.map(({ label, turn, isOff, press }) => (
          <Icon
            key={label}
            SvgIcon={SvgRes.Arrow}
            accessibilityLabel={tr.string(label)}
            style={[turn, isOff && styles.off]}
            onDebouncedPress={isOff ? undefined : press}
          />
        ))}
        <Touchable
          role="button"
          accessibilityHint={tr.string(trKeys.ImageAltText.DISMISS_KEYBOARD)}
          style={styles.done}
          onPress={keyboard.dismiss}
        >
          <Text style={typography.metaBold}>{tr.string(trKeys.Common.DONE)}</Text>
        </Touchable>
      </View>
    </KeyboardBar>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: 40,
    paddingRight: 28,
    backgroundColor: palette.lightGrey,
  },
  up: { transform: [{ rotate: '-90deg' }] },
  down: { transform: [{ rotate: '90deg' }] },
  off: { opacity: 0.4 },
  done: { position: 'absolute', right: 28, height: 40, justifyContent: 'center' },
});
