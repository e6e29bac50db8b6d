import { type ComponentProps, useEffect, useRef } from 'react';
import { isSecondTap, keyboardPressProps, Pressable, type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { usePress } from './press';

type Props = Omit<ComponentProps<typeof Pressable>, 'onPress' | 'style'> & {
  onPress?: () => unknown;
  style?: StyleProp<ViewStyle>;
  /**
   * It costs money or can't be undone: a tap that was meant for what stood there before does nothing, however long ago
   * it began.
   */
  hasToBeRead?: boolean;
};

/**
 * What every control is made of. A burst of taps counts once, however often the control is redrawn meanwhile, and also
 * where another control has taken its place.
 */
export function Touchable({ onPress, style, hasToBeRead = false, ...props }: Props) {
  const press = usePress(onPress);
  // As long as it is busy nobody can read what it does.
  const isBusy = props['aria-busy'];
  const since = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    if (hasToBeRead && !isBusy) since.current = performance.now();
  }, [hasToBeRead, isBusy]);
  const needsKeys = !props.disabled && props.role !== 'button';
  return (
    <Pressable
      {...props}
      // What grows or moves comes under the finger, too.
      {...(hasToBeRead && {
        onLayout() {
          since.current = performance.now();
        },
      })}
      {...(needsKeys && keyboardPressProps(() => press(), props.role === 'link' ? ['Enter'] : undefined))}
      style={({ pressed }) => [style, pressed && styles.pressed]}
      // Where the tap was is all that matters of the event.
      onPress={(event) => isSecondTap(event, since.current) || press()}
    />
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
