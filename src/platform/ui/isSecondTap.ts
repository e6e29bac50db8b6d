import type { GestureResponderEvent } from 'react-native';

/** Taps closer than this, in milliseconds and points, are one double tap. */
const doubleTap = { time: 500, distance: 30 };

/** Nobody has read a button sooner, in milliseconds. Impatient people tap about as often. */
const readingTime = 1000;

let last = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };

/**
 * Whether a press belongs to the one before it. What the first tap has brought under the finger meanwhile, such as the
 * next question of a popup, nobody has read yet. `since`: where people tap on without looking, as they do while they
 * wait, when the control has come. Keys and screen readers press without a place.
 */
export function isSecondTap(event?: GestureResponderEvent, since = Number.NEGATIVE_INFINITY): boolean {
  const { pageX: x = 0, pageY: y = 0 } = event?.nativeEvent ?? {};
  if (!x && !y) return false;
  const { x: lastX, y: lastY, at: lastAt } = last;
  const at = performance.now();
  last = { x, y, at };
  const isEarly = at - lastAt < doubleTap.time || at - since < readingTime;
  return isEarly && Math.hypot(x - lastX, y - lastY) < doubleTap.distance;
}
