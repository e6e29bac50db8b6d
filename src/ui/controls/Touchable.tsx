import { type ComponentProps, useEffect, useRef } from 'react';
import { isSecondTap, keyboardPressProps, Pressable, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { usePress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
  /**
   * For buttons that cost money or cannot be undone. For one second after the button has appeared, it ignores repeated
   * taps in the same place, because they were meant for what was there before.
   */
  ignoresStrayTaps?: boolean;
};

/**
 * The base of all controls. Several quick taps count as one, even if the control is redrawn or replaced by another one
 * in between.
 */
export function Touchable({ onPress, style, ignoresStrayTaps = false, ...props }: Props) {
  const press = usePress(onPress);
  // A busy button shows no title, so the time to read it starts afterwards.
  const isBusy = props['aria-busy'];
  const since = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    if (ignoresStrayTaps && !isBusy) since.current = performance.now();
  }, [ignoresStrayTaps, isBusy]);
  const needsKeys = !props.disabled && props.role !== 'button';
  return (
    <Pressable
      {...props}
      // A button that grows or moves may end up under the finger, so the time starts again.
      {...(ignoresStrayTaps && {
        onLayout() {
          since.current = performance.now();
        },
      })}
      {...(needsKeys && keyboardPressProps(() => press(), props.role === 'link' ? ['Enter'] : undefined))}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // `press` gets no event: only the position of the tap matters, and only here.
      onPress={(event) => isSecondTap(event, since.current) || press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
