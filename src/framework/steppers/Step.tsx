import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  selectedProps,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';

export type StepProps = {
  title: string;
  titleStyle?: StyleProp<TextStyle>;
  /** Only a completed step can be pressed. */
  completed?: boolean;
  isCurrent?: boolean;
  completedIcon?: ImageSourcePropType;
  completedIconStyle?: StyleProp<ImageStyle>;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  /** The number of the step, starting at 1. The component accepts it, but does not show it. */
  stepNumber?: number;
};

export function Step({ title, titleStyle, completed, isCurrent = false, completedIcon, ...props }: StepProps) {
  const tr = useTr();
  const text = <Text style={[styles.title, titleStyle]}>{title}</Text>;
  if (!completed)
    return (
      <View {...(isCurrent && selectedProps(true))} style={[styles.step, props.style]}>
        {text}
      </View>
    );
  return (
    <TouchableOpacity
      accessibilityLabel={`${title}, ${tr.string(translationKeys.keel.step.announcements.stepCompleted)}`}
      accessibilityRole="button"
      onPress={props.onPress}
      style={[styles.step, props.style]}
    >
      {text}
      {completedIcon && (
        <Image resizeMode="contain" source={completedIcon} style={[styles.icon, props.completedIconStyle]} />
      )}
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  step: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    borderWidth: 1,
    borderColor: 'black',
    padding: 5,
  },
  title: { flexGrow: 1, flexShrink: 1 },
  icon: { width: 32, height: 32 },
});
