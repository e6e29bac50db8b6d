import { type StyleProp, Text, type TextStyle, TouchableOpacity, type ViewStyle } from '@/platform/ui';

type Props = {
  label: string;
  text?: string;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
  textStyle: StyleProp<TextStyle>;
};

/** It may show another text than it is read out with. */
export const TextButton = ({ label, text, onPress, style, textStyle }: Props) => (
  <TouchableOpacity accessibilityLabel={label} accessibilityRole="button" onPress={onPress} style={style}>
    <Text style={textStyle}>{text || label}</Text>
  </TouchableOpacity>
);
