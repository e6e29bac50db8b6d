import type { ReactNode } from 'react';
import {
  keyboardPressProps,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { palette } from '../palette';

type Props = {
  text: string;
  active?: boolean;
  /** Shown before the radio button's circle. */
  label?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  activeOpacity?: number;
  styleContainer?: StyleProp<ViewStyle>;
  styleText?: StyleProp<TextStyle>;
  styleTextActive?: StyleProp<TextStyle>;
};

export const RadioButtonLine = ({ text, active = false, activeOpacity = 0, ...props }: Props) => (
  <TouchableOpacity
    role="radio"
    aria-checked={active}
    activeOpacity={activeOpacity}
    disabled={props.disabled}
    onPress={props.onPress}
    {...keyboardPressProps(props.disabled ? undefined : props.onPress)}
    style={[styles.row, props.styleContainer]}
  >
    <Text style={[styles.text, props.styleText, active && props.styleTextActive]}>{text}</Text>
    <View style={styles.end}>
      {props.label}
      <View style={styles.ring}>{active && <View style={styles.dot} />}</View>
    </View>
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 20,
    paddingRight: 18,
    paddingVertical: 25,
    borderBottomWidth: 1,
    borderBottomColor: palette.secondary,
  },
  text: {
    flexShrink: 1,
    fontSize: 15,
    lineHeight: 30,
    letterSpacing: 0.5,
    color: palette.secondary,
    textTransform: 'capitalize',
  },
  end: { flexDirection: 'row', alignItems: 'center' },
  ring: {
    width: 30,
    height: 30,
    marginLeft: 15,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 15,
    borderColor: palette.secondary,
    backgroundColor: palette.background,
  },
  dot: { width: 13, height: 13, borderRadius: 6.5, backgroundColor: palette.secondary },
});
