import type { KeyDownEvent } from 'react-native';

/** In browsers, only buttons react to keys by themselves. Links, checkboxes and switches need these props. */
export const keyboardPressProps = (press?: () => void, keys = ['Enter', ' ']) =>
  press && {
    onKeyDownCapture(event: KeyDownEvent) {
      const { nativeEvent } = event;
      if (!keys.includes(nativeEvent.key)) return;
      event.preventDefault();
      event.stopPropagation();
      const isHeld = 'repeat' in nativeEvent && nativeEvent.repeat;
      if (!isHeld) press();
    },
  };
