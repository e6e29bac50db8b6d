import type BaseSlider from '@react-native-community/slider';
import { type ComponentProps, createElement } from 'react';
import type { KeyDownEvent } from 'react-native';

type Props = ComponentProps<typeof BaseSlider>;

/** Loads the package when the first slider is shown, because it also loads the whole react-native-web library. */
const loadSlider = () =>
  (require('@react-native-community/slider') as typeof import('@react-native-community/slider')).default;

/**
 * In browsers, the package's slider reports no value to screen readers and does not react to keys. This component adds
 * the value and the keys.
 */
export function Slider(props: Props) {
  const { value = 0, minimumValue = 0, maximumValue = 1, disabled = false } = props;
  const step = props.step || (maximumValue - minimumValue) / 10;
  const steps: Partial<Record<string, number>> = {
    ArrowLeft: -step,
    ArrowDown: -step,
    ArrowRight: step,
    ArrowUp: step,
  };
  const extras: object = {
    tabIndex: disabled ? -1 : 0,
    'aria-disabled': disabled,
    'aria-valuemin': minimumValue,
    'aria-valuemax': maximumValue,
    'aria-valuenow': value,
    // In browsers, the thumb image is on a coloured disc, so the disc is made invisible. Callers cannot set this
    // themselves: on Android, the colour would apply to the image as well.
    ...(props.thumbImage && { thumbTintColor: 'transparent' }),
    onKeyDown(event: KeyDownEvent) {
      const change = steps[event.nativeEvent.key];
      if (!change || disabled) return;
      event.preventDefault();
      const next = Math.min(maximumValue, Math.max(minimumValue, value + change));
      props.onValueChange?.(next);
      props.onSlidingComplete?.(next);
    },
  };
  return createElement(loadSlider(), { ...props, ...extras });
}
