import type { ReactNode } from 'react';
import {
  type AccessibilityRole,
  type StyleProp,
  StyleSheet,
  selectedProps,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';

export type SelectableRowProps = {
  title?: string;
  selected?: boolean;
  onPress?: () => void;
  accessibilityLabel?: string;
  accessibilityRole?: AccessibilityRole;
  renderCheckMark?: () => ReactNode;
  renderUncheckMark?: () => ReactNode;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  selectedTextStyle?: StyleProp<TextStyle>;
  markerIconStyle?: StyleProp<ViewStyle>;
};

export function SelectableRow({ title, selected = false, accessibilityRole = 'button', ...props }: SelectableRowProps) {
  const tick = () => (
    <View style={styles.holder}>
      <View style={[styles.tick, props.markerIconStyle]} />
    </View>
  );
  return (
    <TouchableOpacity
      accessibilityLabel={props.accessibilityLabel ?? title}
      accessibilityRole={accessibilityRole}
      {...selectedProps(selected)}
      onPress={props.onPress}
      style={[styles.row, props.style]}
    >
      <Text style={[styles.text, props.textStyle, selected && props.selectedTextStyle]}>{title}</Text>
      {selected ? (props.renderCheckMark ?? tick)() : props.renderUncheckMark?.()}
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 50, paddingLeft: 10, justifyContent: 'center', borderBottomWidth: 1, borderBottomColor: '#eee' },
  text: { fontSize: 16 },
  holder: { position: 'absolute', right: 15, top: 0, bottom: 0, justifyContent: 'center' },
  tick: {
    width: 17,
    height: 10,
    borderLeftWidth: 2,
    borderBottomWidth: 2,
    borderColor: 'black',
    transform: [{ rotate: '-45deg' }],
  },
});
