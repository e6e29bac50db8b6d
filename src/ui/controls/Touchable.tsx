import type { ComponentProps } from 'react';
import { Pressable, pressKeys, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { usePress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
};

/** What every control is made of. A burst of taps counts once, however often the control is redrawn meanwhile. */
export function Touchable({ onPress, style, ...props }: Props) {
  const press = usePress(onPress);
  const needsKeys = !props.disabled && props.role !== 'button';
  return (
    <Pressable
      {...props}
      {...(needsKeys && pressKeys(() => press(), props.role === 'link' ? ['Enter'] : undefined))}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // The event is nobody's business.
      onPress={() => press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
