import { type ComponentProps, useEffect, useRef } from 'react';
import {
  isRepeatedTap,
  keyboardPressProps,
  Pressable,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from '@/platform/ui';
import { useDebouncedPress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
  /**
   * For buttons whose action costs money or cannot be undone. On phones, for one second after such a button has
   * appeared, it ignores repeated taps in the same place, because they were meant for the previous button.
   */
  ignoresStrayTaps?: boolean;
};

/**
 * The base of all controls. Several quick taps count as one, even if the control is redrawn or replaced by another one
 * in between.
 */
export function Touchable({ onPress, style, ignoresStrayTaps = false, ...props }: Props) {
  const press = useDebouncedPress(onPress);
  // A busy button shows no title. So the second in which repeated taps are ignored begins only when the title appears.
  const isBusy = props['aria-busy'];
  const since = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    if (ignoresStrayTaps && !isBusy) since.current = performance.now();
  }, [ignoresStrayTaps, isBusy]);
  const needsKeys = !props.disabled && props.role !== 'button';
  return (
    <Pressable
      {...props}
      // A button that grows or moves may end up under the finger, so repeated taps are ignored for one second again.
      {...(ignoresStrayTaps && {
        onLayout() {
          since.current = performance.now();
        },
      })}
      {...(needsKeys && keyboardPressProps(() => press(), props.role === 'link' ? ['Enter'] : undefined))}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // `isRepeatedTap` reads the position of the tap from the event.
      onPress={(event) => isRepeatedTap(event, since.current) || press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
