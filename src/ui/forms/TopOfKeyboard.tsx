import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { InputAccessoryView, keyboard, StyleSheet, Text, View } from '@/platform/ui';
import { Icon, Touchable } from '@/ui/controls';

type Props = {
  inputAccessoryViewID: string;
  focusedEle: number;
  lastEleIndex: number;
  prevClick: () => void;
  nextClick: () => void;
};

/** The bar on the keyboard of iPhones, which have no key for the way back. */
export function TopOfKeyboard({ inputAccessoryViewID, focusedEle, lastEleIndex, prevClick, nextClick }: Props) {
  const tr = useTr();
  if (device.os !== 'ios') return null;
  const arrows = [
    { label: trKeys.ImageAltText.PREVIOUS_FIELD, turn: styles.up, isOff: focusedEle === 0, press: prevClick },
    { label: trKeys.ImageAltText.NEXT_FIELD, turn: styles.down, isOff: focusedEle === lastEleIndex, press: nextClick },
  ];
  return (
    <InputAccessoryView nativeID={inputAccessoryViewID} backgroundColor={palette.lightGrey}>
      <View style={styles.bar}>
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
    </InputAccessoryView>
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
