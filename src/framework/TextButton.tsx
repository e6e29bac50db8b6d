import { type StyleProp, Text, type TextStyle, TouchableOpacity, type ViewStyle } from '@/platform/ui';

type Props = {
  label: string;
  text?: string;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
  textStyle: StyleProp<TextStyle>;
};

/** Screen readers read `label`. The button shows `text` if it is given, otherwise `label`. */
export const TextButton = ({ label, text, onPress, style, textStyle }: Props) => (
  <TouchableOpacity accessibilityLabel={label} accessibilityRole="button" onPress={onPress} style={style}>
    <Text style={textStyle}>{text || label}</Text>
  </TouchableOpacity>
);
