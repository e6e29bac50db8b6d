import type { GestureResponderEvent } from 'react-native';

/** `detail` is the number of clicks in the same place that quickly followed each other. */
export const isRepeatedTap = (event?: GestureResponderEvent, _appearedAt?: number): boolean =>
  ((event?.nativeEvent as Partial<MouseEvent> | undefined)?.detail ?? 0) > 1;
