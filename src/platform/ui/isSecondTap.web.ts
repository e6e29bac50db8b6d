import type { GestureResponderEvent } from 'react-native';

/** The browser counts consecutive clicks in the same place. */
export const isSecondTap = (event?: GestureResponderEvent, _since?: number): boolean =>
  ((event?.nativeEvent as Partial<MouseEvent> | undefined)?.detail ?? 0) > 1;
