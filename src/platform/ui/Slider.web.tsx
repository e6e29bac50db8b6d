import type BaseSlider from '@react-native-community/slider';
import { type ComponentProps, createElement } from 'react';
import type { KeyDownEvent } from 'react-native';

type Props = ComponentProps<typeof BaseSlider>;

/** Loaded with the first one that is drawn: it brings everything that the browser's kit has. */
const loadSlider = () =>
  (require('@react-native-community/slider') as typeof import('@react-native-community/slider')).default;

/** The library's own tells screen readers of a browser no value and doesn't listen to the keyboard. */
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
    // A picture lies on a disc here. On Android its colour would be that of the picture, too.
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
