import type { KeyDownEvent } from 'react-native';

/**
 * In browsers, buttons react to Enter and to the space bar by themselves. Links, checkboxes and switches need these
 * props.
 */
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
