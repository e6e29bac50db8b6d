import type { ComponentProps } from 'react';
import { isSecondTap, Pressable, pressKeys, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { usePress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
};

/**
 * What every control is made of. A burst of taps counts once, however often the control is redrawn meanwhile, and also
 * where another control has taken its place.
 */
export function Touchable({ onPress, style, ...props }: Props) {
  const press = usePress(onPress);
  const needsKeys = !props.disabled && props.role !== 'button';
  return (
    <Pressable
      {...props}
      {...(needsKeys && pressKeys(() => press(), props.role === 'link' ? ['Enter'] : undefined))}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // Where the tap was is all that matters of the event.
      onPress={(event) => isSecondTap(event) || press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
