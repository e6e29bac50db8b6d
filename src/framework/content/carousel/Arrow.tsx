import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from '@/platform/ui';

type Props = {
  to: 'previous' | 'next';
  label: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  chevronStyle?: StyleProp<ViewStyle>;
};

/** A button that goes to the previous or next page. */
export const Arrow = ({ to, label, onPress, style, chevronStyle }: Props) => (
  <TouchableOpacity
    accessibilityLabel={label}
    accessibilityRole="button"
    onPress={onPress}
    style={[styles.arrow, sides[to], style]}
  >
    <View style={[styles.chevron, chevrons[to], chevronStyle]} />
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  arrow: { position: 'absolute', zIndex: 100, padding: 10 },
  chevron: { width: 25, height: 25, borderColor: 'black', borderTopWidth: 2 },
});
const sides = StyleSheet.create({ previous: { left: 0 }, next: { right: 0 } });
const chevrons = StyleSheet.create({
  previous: { borderLeftWidth: 2, transform: [{ rotate: '-45deg' }] },
  next: { borderRightWidth: 2, transform: [{ rotate: '45deg' }] },
});
