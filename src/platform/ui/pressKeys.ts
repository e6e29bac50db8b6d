import type { KeyDownEvent } from 'react-native';

/** In the browser only buttons answer to the keys of their own accord, but links, boxes and switches must too. */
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
