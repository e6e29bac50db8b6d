import type { ComponentProps } from 'react';
import { type KeyDownEvent, Pressable, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { usePress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
};

/** What every control is made of. A burst of taps counts once, however often the control is redrawn meanwhile. */
export function Touchable({ onPress, style, ...props }: Props) {
  const press = usePress(onPress);
  const isPressedBy = (key: string) => key === 'Enter' || (key === ' ' && props.role !== 'link');
  // In the browser only buttons answer to the keys of their own accord, but links, boxes and switches must too.
  const keys = {
    onKeyDownCapture(event: KeyDownEvent) {
      if (props.disabled || props.role === 'button' || !isPressedBy(event.nativeEvent.key)) return;
      event.preventDefault();
      event.stopPropagation();
      press();
    },
  };
  return (
    <Pressable
      {...props}
      {...keys}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // The event is nobody's business.
      onPress={() => press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
